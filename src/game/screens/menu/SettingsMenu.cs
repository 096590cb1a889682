/*
 * Builds a panel whose controls start from the current settings and write each change straight
 * back through their callbacks, so there is no step for applying or cancelling. The constructor
 * creates all of it once. Only the full screen switch is read again on each update, because that
 * state can change outside the panel. The exit buttons don't act directly: going to the main menu
 * first raises a question, and quitting is sent to the platform as a request.
 */
using ads;
using audio;
using core;
using localization;
using online;
using userInterface;

namespace screens;

/// <summary>
/// The settings: sound, language, full screen and advertisements; also the buttons for leaving the game. They are stored on this
/// computer, not in saved games.
/// </summary>
public sealed class SettingsMenu : ContentView
{
    /// <summary>
    /// A fixed width lets the controls of all lines begin at the same X.
    /// </summary>
    private const float LabelWidth = 312;
    /// <summary>
    /// Two of these with the spacing of 24 take 776 of the window's 960.
    /// </summary>
    private const float ButtonWidth = 376;
    /// <summary>
    /// Two tabs and their spacing of 16 take 496, which fits beside the label: 312 + 496 = 808.
    /// </summary>
    private const float LanguageWidth = 240;

    // Lines with buttons are higher than those with sliders and switches.
    private const float LineHeight = 88, ButtonLineHeight = 108;

    private readonly UITheme _theme;
    private readonly Toggle _fullScreen;

    public SettingsMenu(UITheme theme)
    {
        // Must come before CreateWindow, since the methods that create the controls read this
        // field.
        _theme = theme;
        // QuitDialog can open this panel during a cutscene.
        Order = OrderInCutscene;
        // Has to exist before CreateWindow puts it into its line.
        _fullScreen = new Toggle(theme) { Name = "fullScreen", Changed = isOn => Stage.Frame.IsFullScreen = isOn };
        Children = [theme.CreateBackdrop(), CreateWindow()];
    }

    // F11 may switch full screen on or off while the panel is open.
    protected override void OnUpdate() => _fullScreen.IsOn = Stage.Frame.IsFullScreen;

    private PaperWindow CreateWindow() => new(_theme, MenuTexts.Settings, "settings")
    {
        Anchor = Anchor.Center,
        Width = 960,
        Children =
        [
            new Column
            {
                Width = Length.Fill,
                Spacing = 4,
                Children =
                [
                    CreateLine(MenuTexts.Music,
                        CreateVolumeSlider("music", AudioSettings.Music, static decibels => AudioSettings.Music = decibels)),
                    CreateLine(MenuTexts.Sounds,
                        CreateVolumeSlider("sfx", AudioSettings.Sfx, static decibels => AudioSettings.Sfx = decibels)),
                    CreateLine(MenuTexts.Footsteps, new Toggle(_theme)
                    {
                        Name = "footstep",
                        IsOn = AudioSettings.FootstepEnabled,
                        Changed = static isOn => AudioSettings.FootstepEnabled = isOn,
                    }),
                    CreateLine(MenuTexts.FullScreen, _fullScreen),
                    CreateLine(MenuTexts.Language, CreateLanguageTabs(), ButtonLineHeight),
                    CreateLine(MenuTexts.Advertisements, new Toggle(_theme)
                    {
                        Name = "advertisements",
                        IsOn = AdSystem.IsEnabled,
                        Changed = static isOn => AdSystem.IsEnabled = isOn,
                    }),
                    CreateLine(MenuTexts.ReportProblem, new TextButton(_theme, OnlineTexts.Report)
                    {
                        Name = "report",
                        Sound = ButtonSound.Open,
                        Type = ButtonType.Push,
                        TargetType = typeof(BugReport),
                    }, ButtonLineHeight),
                    new Row { Margin = new Edges(0, 20, 0, 0), Anchor = Anchor.Top, Spacing = 24, Children = CreateExitButtons() },
                ],
            },
            new CloseButton(_theme, UISystem.Panels.Pop) { Name = "close" },
        ],
    };

    /// <summary>
    /// Chosen once, while the constructor runs. The button for the main menu is left out in the
    /// main menu itself and during a cutscene.
    /// </summary>
    private Element[] CreateExitButtons()
    {
        var quit = new TextButton(_theme, MenuTexts.Quit) { Name = "quit", Width = ButtonWidth, Clicked = QuitGame };
        return GLOBAL.InMainMenu || GLOBAL.IsScenePlaying
            ? [quit]
            : [new TextButton(_theme, MenuTexts.ToMainMenu) { Name = "toMainMenu", Width = ButtonWidth, Clicked = ToMainMenu }, quit];
    }

    private Row CreateLine(string label, Element control, float height = LineHeight) => new()
    {
        Width = Length.Fill,
        Height = height,
        Align = Anchor.Left,
        Children = [new Label(label, _theme.Style("text")) { Width = LabelWidth }, control],
    };

    /// <summary>
    /// The Decibels setter turns the volume into a position without calling back: -10 gives 2^(-10
    /// / 10) = 0.5, the middle, and -80 or less gives 0.
    /// </summary>
    private VolumeSlider CreateVolumeSlider(string name, float decibels, Action<float> set) =>
        new(_theme) { Name = name, Width = Length.Fill, Decibels = decibels, DecibelsChanged = set };

    /// <summary>Each language is listed by its own name, which a player can read who doesn't understand the current one.</summary>
    private Tabs CreateLanguageTabs() => new()
    {
        Name = "language",
        Spacing = 16,
        Children = [CreateLanguageTab(MenuTexts.Indonesian), CreateLanguageTab(MenuTexts.English)],
        SelectedIndex = (int)Localization.CurrentLocale,
        Changed = static language => Localization.ChosenLocale = (Locale)language,
    };

    /// <summary>
    /// A tab's index is cast to Locale and back, so the tabs must stand in the order of that enum's
    /// values.
    /// </summary>
    private Tab CreateLanguageTab(string name) => new(_theme, name)
    {
        Name = name,
        Width = LanguageWidth,
        Align = Anchor.Center,
        Look = _theme.Look("button-second"),
        LookWhenOn = _theme.Look("button-main"),
        Padding = _theme.GetPadding("button-second"),
    };

    /// <summary>
    /// Only raises the question, which includes the time of the last save; the answer arrives in
    /// OnToMainMenuAnswered.
    /// </summary>
    private static void ToMainMenu() =>
        AskQuestionRequest.Raise(QuitDialog.GetQuestionText(MenuTexts.ConfirmToMainMenu), OnToMainMenuAnswered, isRisky: true);

    private static void OnToMainMenuAnswered(bool isSure)
    {
        // The order matters: ToMainMenu runs only after a yes, and the panels close only if it
        // returns true. Otherwise the settings stay open.
        if (isSure && GLOBAL.App.ToMainMenu()) UISystem.Panels.PopAll();
    }

    /// <summary>
    /// Requests instead of calling Quit, as QuitDialog handles QuitRequested: it quits at once in
    /// the main menu and asks first elsewhere.
    /// </summary>
    private void QuitGame() => Stage.Platform.RequestQuit();
}
