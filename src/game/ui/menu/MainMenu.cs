using actor;
using core;

namespace userInterface;

/// <summary>The first screen on which she can do something: begin a new game or change the settings. The lane lives behind it.</summary>
public sealed class MainMenu(Kit kit, People people) : Component
{
    private const float ButtonWidth = 560;

    protected override void OnCreate()
    {
        Object.Add(new Opening(kit, people));
        Object.Add(new Canvas { Children = [Buttons(), VersionText()] });
    }

    /// <summary>Asks for the heroine's name. Without one she stays here.</summary>
    private static void StartNewGame() =>
        InputTextRequest.Raise("", MenuTexts.SiapaNamaKaraktermu, GLOBAL.App.PlayNewGame, onClose: null, InputTextRequest.IsValidPlayerName);

    private Column Buttons() => new()
    {
        Anchor = Anchor.Top,
        Y = 520,
        Spacing = 24,
        Children =
        [
            new TextButton(kit, MenuTexts.NewGame, "gardening", isMain: true)
            {
                Name = "newGame",
                Width = ButtonWidth,
                Height = 128,
                Style = kit.Text("button") with { Size = 46 },
                Clicked = StartNewGame,
            },
            new TextButton(kit, MenuTexts.Settings, "settings")
            {
                Name = "settings",
                Width = ButtonWidth,
                Height = 112,
                Type = ButtonType.Push,
                TargetType = typeof(SettingsMenu),
            },
        ],
    };

    /// <summary>For a player who reports a fault.</summary>
    private Label VersionText() =>
        new($"{Stage.Machine.Version}\n{GLOBAL.UserId}", kit.Text("count")) { Name = "version", Anchor = Anchor.BottomLeft, X = 40, Y = -28, IsLiteral = true };
}
