using actor;
using core;

namespace userInterface;

/// <summary>The first screen on which she can do something: a new game, settings, over the living lane.</summary>
public sealed class MainMenu(Kit kit, People people) : Component
{
    private const float ButtonWidth = 560;

    protected override void OnCreate()
    {
        Object.Add(new Opening(kit, people));
        Object.Add(new Canvas { Children = [Buttons(), VersionText()] });
    }

    private Element Buttons() => new()
    {
        Anchor = Anchor.Top,
        Y = 520,
        Width = ButtonWidth,
        Children =
        [
            new TextButton(kit, MenuTexts.NewGame, "gardening", isMain: true) { Name = "newGame", Width = ButtonWidth, Height = 128 },
            new TextButton(kit, MenuTexts.Settings, "settings") { Name = "settings", Y = 152, Width = ButtonWidth, Height = 112 },
        ],
    };

    /// <summary>For a player who reports a fault.</summary>
    private Label VersionText() =>
        new($"{Stage.Machine.Version}\n{SystemRegistry.UserId}", kit.Text("small")) { Anchor = Anchor.BottomLeft, X = 40, Y = -28, IsLiteral = true };
}
