using System.Collections;
using System.Numerics;
using System.Text.Json.Nodes;
using actor;
using core;
using online;
using save;
using tovarine.util;
using userInterface;

namespace screens;

/// <summary>
/// The first screen on which she can do something: begin a new game, go on with a saved one, change the settings. Behind
/// it the lane where she grew up lives on, on a soft morning.
/// </summary>
public sealed class MainMenu(Kit kit, People people) : Component
{
    // The house of her mother at the left, the food stall at the right, and room for the title between them.
    private const float LaneMiddle = 950;

    // A little less than there is of the lane: rounding must not show what lies beyond its edge.
    private const float ViewHeight = 15.8f;

    private const float ButtonWidth = 560;

    private const float StepAsideSeconds = 0.1f;
    private const int LettersOfNumber = 8;

    private TitlePage _page = null!;
    private bool _isAside;

    protected override void OnCreate()
    {
        _page = new TitlePage(kit, Buttons());
        var lane = new Lane(Object.Scene, people);
        if (lane.IsThere) lane.Build(LaneMiddle).Height = ViewHeight;
        Object.Add(Petals());
        Object.Add(new Canvas
        {
            Children =
            [
                lane.IsThere ? new Backdrop(Color.White) : new Fill(kit.Color("paper")),
                kit.Sky(lane.IsThere ? "places/light/morning" : "ui/dawn"),
                _page,
                VersionText(),
            ],
        });
    }

    protected override void OnStart() => Run(LookForNewVersion());

    protected override void OnUpdate()
    {
        // On her way into a game they stay aside, or they would flash up once more before it is dark.
        bool isAside = UISystem.HasOpenWindow || (_isAside && GLOBAL.App.IsInFlow);
        if (_isAside == isAside) return;
        _isAside = isAside;
        StepAside();
    }

    /// <summary>Title and buttons make room for a panel or a pop-up, and come back when it has closed.</summary>
    private void StepAside()
    {
        Stage.Tweens.Stop(this);
        Stage.Tweens.Run(_page.Middle.Opacity, _isAside ? 0 : 1, StepAsideSeconds, opacity => _page.Middle.Opacity = opacity).Named(this);
    }

    /// <summary>She can begin to play meanwhile: then it tells her the next time.</summary>
    private IEnumerator LookForNewVersion()
    {
        WaitTask<ValueRequestResult<JsonNode?>> asking = WebServices.FindOne("Metadata", "App");
        yield return asking;
        if (asking.Result.IsFail)
        {
            Stage.Log.Message($"It is not known whether there is a new version: {asking.Result.message}");
            yield break;
        }

        string own = Stage.Machine.Version, published = asking.Result.value.ValueOrDefault("version", own);
        if (GameVersion.Read(published) is not { } latest || GameVersion.Read(own) is not { } installed)
        {
            Stage.Log.Error($"The published version '{published}' cannot be compared with '{own}'.");
            yield break;
        }

        if (!latest.IsNewerThan(installed)) yield break;
        yield return Wait.Until(static () => !UISystem.HasOpenWindow); // she may be typing a name
        UISystem.GetPopUp<PopUpVersionUpdate>().Set(published, isUpdate: latest.IsBeta);
    }

    /// <summary>Asks for the heroine's name. Without one she stays here.</summary>
    private static void StartNewGame() =>
        InputTextRequest.Raise("", MenuTexts.SiapaNamaKaraktermu, Begin, onClose: null, InputTextRequest.IsValidPlayerName);

    /// <summary>Nobody would know who is meant, if two had the same name.</summary>
    private static void Begin(string name)
    {
        if (FindNeighbour(name) is { } taken) ShowMessageRequest.Raise(MenuTexts.NameOfNeighbour.GetText(taken.Name), StartNewGame);
        else GLOBAL.App.PlayNewGame(name);
    }

    /// <summary>Also if she leaves out the "Bu" before it.</summary>
    private static NPCData? FindNeighbour(string name) => GLOBAL.AllActors.OfType<NPCData>()
        .FirstOrDefault(villager => $" {villager.Name}".EndsWith($" {name.Trim()}", StringComparison.OrdinalIgnoreCase));

    /// <summary>What she most likely came for stands first: her life in the village, once she has one.</summary>
    private Column Buttons()
    {
        bool hasSaves = !UserFileService.AreKnown || UserFileService.Slots.Values.Any(static file => !file.isEmpty);
        var newGame = new TextButton(kit, MenuTexts.NewGame, "gardening", isMain: !hasSaves) { Name = "newGame", Clicked = StartNewGame };
        var loadGame = new TextButton(kit, MenuTexts.LoadGame, "save", isMain: hasSaves)
        {
            Name = "loadGame",
            Clicked = static () => LoadGameRequest.RequestViaSlotPanel(allowDelete: true, canUserClose: true),
        };
        (hasSaves ? loadGame : newGame).Shortcut = Key.Enter;
        var settings = new TextButton(kit, MenuTexts.Settings, "settings")
        {
            Name = "settings",
            Sound = ButtonSound.Open,
            Type = ButtonType.Push,
            TargetType = typeof(SettingsMenu),
        };

        TextButton[] buttons = hasSaves ? [loadGame, newGame, settings] : [newGame, settings];
        foreach (TextButton button in buttons) (button.Width, button.Height) = (ButtonWidth, 112);
        buttons[0].Height = 128;
        buttons[0].Style = kit.Text("button") with { Size = 46 };
        return new Column { Anchor = Anchor.Top, Y = 520, Spacing = 24, Children = buttons };
    }

    /// <summary>
    /// For a player who asks about a fault. Her reports hold all of her number; its beginning is enough to find them.
    /// </summary>
    private Label VersionText() =>
        new($"{Stage.Machine.Version}  {GLOBAL.UserId[..Math.Min(LettersOfNumber, GLOBAL.UserId.Length)]}", kit.Text("onGrass"))
        {
            Name = "version",
            Anchor = Anchor.BottomLeft,
            X = 40,
            Y = -28,
            IsLiteral = true,
        };

    private Particles Petals() => new(Stage.Pictures.Get("weather/petal"))
    {
        FillsView = true,
        PerSecond = 1.5f,
        LifeSeconds = 9,
        Velocity = new Vector2(-0.7f, -0.9f),
        Spread = 0.4f,
        Turning = 70,
    };
}
