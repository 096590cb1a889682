using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>Screen of the crafting game: the tray with the sequence, and the tools for repeating it.</summary>
internal sealed class Workbench : ScreenPage
{
    /// <summary>Horizontal center of the controls. The player character stands to their left.</summary>
    public const float CenterX = 1140;

    private const float MinTapeWidth = 700;

    // Position of the text above the controls: while the sequence is shown, and while the player repeats it.
    private const float MemorizeTextY = 400, AnswerTextY = 510;
    private const double HammerSeconds = 0.12;

    private readonly MiniGameCharacter _figure = new(x: 410, y: 118, scale: 0.88f, isMirrored: true);
    private readonly GesturePictures _thinkingPose;
    private readonly GesturePictures _waitingPose;
    private readonly GesturePictures _hammeringPose;
    private readonly OutlinedLabel _label;
    private readonly TapeTimer _timer;
    private readonly Toolbox _tools;
    private readonly RoundButton _playButton;
    private double _hammeringEndTime;

    /// <summary>
    /// Creates the screen. <paramref name="onMemorized"/> is called when the player wants to repeat the sequence, and
    /// <paramref name="onToolTapped"/> with the index of each tapped tool.
    /// </summary>
    public Workbench(Stage stage, CraftingData data, IRecipe recipe, Action onMemorized, Action<int> onToolTapped, Action onReset)
    {
        UITheme theme = stage.Theme;
        int toolCount = data.SettingFor(recipe.tierRecipe).countMain;
        _thinkingPose = _figure.Draw("think");
        _waitingPose = _figure.Draw("hammer-1");
        _hammeringPose = _figure.Draw("hammer-2");
        _figure.Prepare([_thinkingPose, _waitingPose, _hammeringPose]);
        _figure.Gesture = _thinkingPose;
        _label = new OutlinedLabel(theme);
        float tapeWidth = MathF.Max(MinTapeWidth, ToolTray.WidthFor(toolCount));
        _timer = new TapeTimer(theme, tapeWidth) { Anchor = Anchor.Top, Y = 456, IsVisible = false };
        UIPicture[] toolIcons = [.. data.iconCraft.Select(static tool => (UIPicture)tool.icon)];
        Tray = new ToolTray(stage.Pictures, toolIcons, toolCount) { Anchor = Anchor.Top, Y = 590 };
        _tools = new Toolbox(theme, data, toolCount, onToolTapped, onReset) { IsVisible = false };
        _playButton = CreatePlayButton(theme, data, onMemorized);
        Children =
        [
            .. GetRoomElements(stage.Pictures, data),
            new TitleSign(theme, recipe.output.Name),
            new Element { X = CenterX, Width = 0, Children = [_timer, Tray, _label] },
            _tools,
            _playButton,
        ];
    }

    public ToolTray Tray { get; }
    public WatchingCat Cat { get; } = new(Stage.Current.Pictures, x: 616, y: 834) { Look = CatLook.Right };

    public void ShowText(string text) => _label.Text = text;

    /// <summary>Shows the controls for memorising a sequence.</summary>
    public void BeginMemorizing(string text, bool isTimed)
    {
        Tray.Empty();
        _label.Y = MemorizeTextY;
        ShowText(text);
        _figure.Gesture = _thinkingPose;
        Cat.Look = CatLook.Right;
        _tools.IsVisible = false;
        _playButton.IsVisible = true;
        _timer.IsVisible = isTimed;
    }

    /// <summary>Shows the controls for repeating the sequence.</summary>
    public void BeginAnswering(string text)
    {
        Tray.Empty();
        _label.Y = AnswerTextY;
        ShowText(text);
        _figure.Gesture = _waitingPose;
        _tools.IsVisible = true;
        _playButton.IsVisible = false;
        _timer.IsVisible = false;
    }

    /// <summary>Hides the tools when the answer is complete.</summary>
    public void HideTools() => _tools.IsVisible = false;

    public void Hammer()
    {
        _figure.Gesture = _hammeringPose;
        _hammeringEndTime = Canvas!.Stage.Now + HammerSeconds;
    }

    /// <summary>Called every frame: updates the remaining time, and ends the hammering pose.</summary>
    public void UpdateFrame(float secondsLeft, float remainingFraction, double now)
    {
        if (_timer.IsVisible) _timer.Show(secondsLeft, remainingFraction);
        if (_figure.Gesture == _hammeringPose && now > _hammeringEndTime) _figure.Gesture = _waitingPose;
    }

    private Element[] GetRoomElements(PictureStore pictures, CraftingData data) =>
    [
        Scenery.CreateRoom(data.RoomIn(GLOBAL.CurrentScene)),
        _figure.Body,
        new Scenery(pictures.Get("minigames/crafting/bench")),
        _figure.Arms,
        Cat,
        new Prop(pictures.Get("minigames/crafting/cloth"), x: 1740, y: 826),
    ];

    private static RoundButton CreatePlayButton(UITheme theme, CraftingData data, Action onMemorized) =>
        new(theme, theme.Icon("check").Picture, data.play, data.space, scale: 1.4f)
        {
            Name = "play",
            X = 1636,
            Y = 796,
            IsVisible = false,
            Shortcut = Key.Space,
            Clicked = onMemorized,
        };
}
