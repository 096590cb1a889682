/*
 * Lets the player set volumes, footsteps and full screen, or leave for the main menu or out of the
 * game. The constructor makes the four controls and lays them out; Show then fills them from
 * AudioSettings and the window frame and only afterwards connects the handlers, which write each
 * change straight back. No copy of the values is kept here, so closing the panel has nothing to
 * store or undo.
 */
using audio;
using core;

namespace userInterface;

/// <summary>How the game sounds and whether it fills the screen; and the ways out of it. This computer remembers all of it, no saved game does.</summary>
public sealed class SettingsMenu : ContentView
{
    private const float LabelWidth = 312;
    /// <summary>
    /// Two of these with the gap of 24 take 776 of the panel's 960; a third would need 1176 and not
    /// fit.
    /// </summary>
    private const float ButtonWidth = 376;

    private readonly Kit _kit;
    private readonly VolumeSlider _sliderMusic;
    private readonly VolumeSlider _sliderSfx;
    private readonly Toggle _toggleFootstep;
    private readonly Toggle _toggleFullScreen;

    public SettingsMenu(Kit kit)
    {
        _kit = kit;
        _sliderMusic = new VolumeSlider(kit) { Name = "music", Width = Length.Fill };
        _sliderSfx = new VolumeSlider(kit) { Name = "sfx", Width = Length.Fill };
        _toggleFootstep = new Toggle(kit) { Name = "footstep" };
        _toggleFullScreen = new Toggle(kit) { Name = "fullScreen" };
        // LayOut reads _kit and the four control fields, so it has to run after they are set.
        Children = [kit.Shade(), LayOut()];
    }

    /// <summary>
    /// On a first showing no handler is attached while the values are loaded, so loading them
    /// stores nothing.
    /// </summary>
    public override void Show()
    {
        _sliderMusic.Decibels = AudioSettings.Music;
        _sliderSfx.Decibels = AudioSettings.Sfx;
        _toggleFootstep.IsOn = AudioSettings.FootstepEnabled;
        _toggleFullScreen.IsOn = Stage.Frame.IsFullScreen;
        Listen();
        base.Show();
    }

    // F11 switches it, too.
    protected override void OnUpdate() => _toggleFullScreen.IsOn = Stage.Frame.IsFullScreen;

    /// <summary>
    /// Assigns the handlers instead of adding them, so a second Show replaces them and does not
    /// stack them up.
    /// </summary>
    private void Listen()
    {
        _sliderMusic.DecibelsChanged = static decibels => AudioSettings.Music = decibels;
        _sliderSfx.DecibelsChanged = static decibels => AudioSettings.Sfx = decibels;
        _toggleFootstep.Changed = static isOn => AudioSettings.FootstepEnabled = isOn;
        _toggleFullScreen.Changed = isOn => Stage.Frame.IsFullScreen = isOn;
    }

    private Panel LayOut() => new(_kit, MenuTexts.Settings, "settings")
    {
        Anchor = Anchor.Middle,
        Width = 960,
        Children =
        [
            new Column
            {
                Width = Length.Fill,
                Spacing = 16,
                Children =
                [
                    Line(MenuTexts.Music, _sliderMusic),
                    Line(MenuTexts.Sounds, _sliderSfx),
                    Line(MenuTexts.Footsteps, _toggleFootstep),
                    Line(MenuTexts.FullScreen, _toggleFullScreen),
                    new Row { Margin = new Edges(0, 24, 0, 0), Anchor = Anchor.Top, Spacing = 24, Children = Buttons() },
                ],
            },
            new CloseButton(_kit, UISystem.Panels.Pop) { Name = "close" },
        ],
    };

    private Element[] Buttons() =>
    [
        new TextButton(_kit, MenuTexts.ToMainMenu) { Name = "toMainMenu", Width = ButtonWidth, Clicked = ToMainMenu },
        new TextButton(_kit, MenuTexts.Quit) { Name = "quit", Width = ButtonWidth, Clicked = QuitGame },
    ];

    private Row Line(string label, Element control) => new()
    {
        Width = Length.Fill,
        Height = 88,
        Align = Anchor.Left,
        Children = [new Label(label, _kit.Text("text")) { Width = LabelWidth }, control],
    };

    /// <summary>
    /// In the main menu this only closes the panels, because the menu already lies behind them.
    /// </summary>
    private static void ToMainMenu()
    {
        UISystem.Panels.PopAll();
        if (!GLOBAL.InMainMenu) GLOBAL.App.ToMainMenu();
    }

    private void QuitGame() => Stage.Machine.Quit();
}
