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
/// The main menu: new game, saved games, settings. Its background is the lane where the player character grew up, on a quiet
/// morning.
/// </summary>
public sealed class MainMenu(UITheme theme, PersonPictures personPictures) : Component
{
    // X of the camera in units of the drawing: the mother's house is at the left, the food stall at the right, and the title between
    // them.
    private const float CameraX = 950;

    // Slightly less than the height of the lane, so that rounding doesn't show what lies beyond its edge.
    private const float ViewHeight = 15.8f;

    private const float ButtonWidth = 560;

    private const float FadeSeconds = 0.1f;
    private const int ShownIdLength = 8;

    private TitlePage _titlePage = null!;
    private bool _isHidden;

    protected override void OnCreate()
    {
        _titlePage = new TitlePage(theme, CreateButtons());
        var background = new MainMenuBackground(Object.Scene, personPictures);
        if (background.CanBuild) background.Build(CameraX).Height = ViewHeight;
        Object.Add(CreatePetals());
        Object.Add(new Canvas
        {
            Children =
            [
                background.CanBuild ? new Backdrop(Color.White) : new Fill(theme.Color("paper")),
                theme.CreateScreenBackground(background.CanBuild ? "places/light/morning" : "ui/dawn"),
                _titlePage,
                CreateVersionLabel(),
            ],
        });
    }

    protected override void OnStart() => Run(CheckForNewVersion());

    protected override void OnUpdate()
    {
        // Title and buttons stay hidden while a game starts, or they would be visible once more before the screen is black.
        bool isHidden = UISystem.HasOpenView || (_isHidden && GLOBAL.App.IsInFlow);
        if (_isHidden == isHidden) return;

        _isHidden = isHidden;
        FadeContent();
    }

    /// <summary>Fades title and buttons in or out.</summary>
    private void FadeContent()
    {
        Stage.Tweens.Stop(this);
        Stage.Tweens.Run(_titlePage.Content.Opacity, _isHidden ? 0 : 1, FadeSeconds, opacity => _titlePage.Content.Opacity = opacity)
            .Named(this);
    }

    /// <summary>
    /// Checks for a new version in the background. If the player starts a game before the answer, the next visit to the menu
    /// checks again.
    /// </summary>
    private IEnumerator CheckForNewVersion()
    {
        WaitTask<ValueRequestResult<JsonNode?>> request = WebServices.FindOne("Metadata", "App");
        yield return request;
        if (request.Result.IsFail)
        {
            Stage.Log.Message($"The check for a new version has failed: {request.Result.message}");
            yield break;
        }

        string installedVersion = Stage.Platform.Version;
        string publishedVersion = request.Result.value.ValueOrDefault("version", installedVersion);
        if (GameVersion.Parse(publishedVersion) is not { } published || GameVersion.Parse(installedVersion) is not { } installed)
        {
            Stage.Log.Error($"The published version '{publishedVersion}' cannot be compared with '{installedVersion}'.");
            yield break;
        }

        if (!published.IsNewerThan(installed)) yield break;

        yield return Wait.Until(static () => !UISystem.HasOpenView); // the player may be typing a name
        // A new beta is installed as usual. To get a release, players of the beta have to leave it.
        UISystem.GetPopUp<PopUpVersionUpdate>().Set(publishedVersion, isUpdate: published.IsBeta);
    }

    /// <summary>Asks for the player character's name. If the player closes the pop-up, the main menu stays open.</summary>
    private static void StartNewGame() =>
        InputTextRequest.Raise("", MenuTexts.AskPlayerName, OnNameEntered, onClose: null, InputTextRequest.IsValidPlayerName);

    /// <summary>Starts the game, unless a villager has the same name.</summary>
    private static void OnNameEntered(string name)
    {
        if (FindVillagerNamed(name) is { } villager)
        {
            ShowMessageRequest.Raise(MenuTexts.NameTakenByVillager.GetText(villager.Name), onClose: StartNewGame);
        }
        else GLOBAL.App.PlayNewGame(name);
    }

    /// <summary>Finds the villager with this name. A title such as "Bu" can be left out.</summary>
    private static NPCData? FindVillagerNamed(string name) => GLOBAL.AllActors.OfType<NPCData>()
        .FirstOrDefault(villager => $" {villager.Name}".EndsWith($" {name.Trim()}", StringComparison.OrdinalIgnoreCase));

    /// <summary>The button that the player most likely needs comes first: loading a game, once there are saved ones.</summary>
    private Column CreateButtons()
    {
        bool hasSaves = !UserFileService.IsCacheValid || UserFileService.Slots.Values.Any(static file => !file.isEmpty);
        var newGame = new TextButton(theme, MenuTexts.NewGame, "gardening", isMain: !hasSaves) { Name = "newGame", Clicked = StartNewGame };
        var loadGame = new TextButton(theme, MenuTexts.LoadGame, "save", isMain: hasSaves)
        {
            Name = "loadGame",
            Clicked = static () => LoadGameRequest.RequestViaSlotPanel(allowDelete: true, canUserClose: true),
        };
        (hasSaves ? loadGame : newGame).Shortcut = Key.Enter;
        var settings = new TextButton(theme, MenuTexts.Settings, "settings")
        {
            Name = "settings",
            Sound = ButtonSound.Open,
            Type = ButtonType.Push,
            TargetType = typeof(SettingsMenu),
        };

        TextButton[] buttons = hasSaves ? [loadGame, newGame, settings] : [newGame, settings];
        foreach (TextButton button in buttons)
        {
            button.Width = ButtonWidth;
            button.Height = 112;
        }
        buttons[0].Height = 128;
        buttons[0].Style = theme.Style("button") with { Size = 46 };
        return new Column { Anchor = Anchor.Top, Y = 520, Spacing = 24, Children = buttons };
    }

    /// <summary>
    /// Shows the version and the beginning of the user id. If a player asks about a bug, it is enough to find the reports, which
    /// contain the whole id.
    /// </summary>
    private Label CreateVersionLabel() =>
        new($"{Stage.Platform.Version}  {GLOBAL.UserId[..Math.Min(ShownIdLength, GLOBAL.UserId.Length)]}", theme.Style("onGrass"))
        {
            Name = "version",
            Anchor = Anchor.BottomLeft,
            X = 40,
            Y = -28,
            IsLiteral = true,
        };

    private Particles CreatePetals() => new(Stage.Pictures.Get("weather/petal"))
    {
        FillsView = true,
        PerSecond = 1.5f,
        LifeSeconds = 9,
        Velocity = new Vector2(-0.7f, -0.9f),
        Spread = 0.4f,
        MaxRotationSpeed = 70,
    };
}
