using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>Screen of the crafting game: the tray with the sequence, and the tools for repeating it.</summary>
internal sealed class Workbench : ScreenPage
{
    /// <summary>Horizontal center of the controls. The player character stands to their left.</summary>
    public const float Middle = 1140;

    private const float LeastTape = 700;
    private const float WordsY = 400;
    private const float AnswerWordsY = 510;
    private const double HammerSeconds = 0.12;

    private readonly MiniGameCharacter _figure = new(410, 118, 0.88f, isMirrored: true);
    private readonly GesturePictures _thinks;
    private readonly GesturePictures _holds;
    private readonly GesturePictures _hammers;
    private readonly OutlinedLabel _words;
    private readonly TapeTimer _timer;
    private readonly Toolbox _tools;
    private readonly RoundButton _playButton;
    private double _hammersUntil;

    /// <param name="stage">The running game.</param>
    /// <param name="data">Settings and texts.</param>
    /// <param name="recipe">What the player makes.</param>
    /// <param name="ready">Called when the player has memorised the sequence.</param>
    /// <param name="answer">Called with the index of the tapped tool.</param>
    /// <param name="reset">Called to clear the answer.</param>
    public Workbench(Stage stage, CraftingData data, IRecipe recipe, Action ready, Action<int> answer, Action reset)
    {
        UITheme theme = stage.Theme;
        int count = data.SettingFor(recipe.tierRecipe).countMain;
        (_thinks, _holds, _hammers) = (_figure.Draw("think"), _figure.Draw("hammer-1"), _figure.Draw("hammer-2"));
        _figure.Prepare([_thinks, _holds, _hammers]);
        _figure.Gesture = _thinks;
        _words = new OutlinedLabel(theme);
        _timer = new TapeTimer(theme, MathF.Max(LeastTape, Tray.WidthFor(count))) { Anchor = Anchor.Top, Y = 456, IsVisible = false };
        UIPicture[] tools = [.. data.iconCraft.Select(static tool => (UIPicture)tool.icon)];
        Tray = new Tray(stage.Pictures, tools, count) { Anchor = Anchor.Top, Y = 590 };
        _tools = new Toolbox(theme, data, count, answer, reset) { IsVisible = false };
        _playButton = ReadyButton(theme, data, ready);
        Children =
        [
            .. Room(stage.Pictures, data),
            new TitleSign(theme, recipe.output.Name),
            new Element { X = Middle, Width = 0, Children = [_timer, Tray, _words] },
            _tools,
            _playButton,
        ];
    }

    public Tray Tray { get; }
    public WatchingCat Cat { get; } = new(Stage.Current.Pictures, 616, 834) { Look = CatLook.Right };

    public void Say(string words) => _words.Text = words;

    /// <summary>Shows the controls for memorising a sequence.</summary>
    public void LetHerLook(string words, bool isTimed)
    {
        Tray.Empty();
        _words.Y = WordsY;
        Say(words);
        _figure.Gesture = _thinks;
        Cat.Look = CatLook.Right;
        (_tools.IsVisible, _playButton.IsVisible, _timer.IsVisible) = (false, true, isTimed);
    }

    /// <summary>Shows the controls for repeating the sequence.</summary>
    public void LetHerAnswer(string words)
    {
        Tray.Empty();
        _words.Y = AnswerWordsY;
        Say(words);
        _figure.Gesture = _holds;
        (_tools.IsVisible, _playButton.IsVisible, _timer.IsVisible) = (true, false, false);
    }

    /// <summary>Hides the tools when the answer is complete.</summary>
    public void PutToolsAway() => _tools.IsVisible = false;

    public void Hammer()
    {
        _figure.Gesture = _hammers;
        _hammersUntil = Canvas!.Stage.Now + HammerSeconds;
    }

    /// <summary>Called every frame: updates the remaining time, and ends the hammering pose.</summary>
    public void Show(float seconds, float share, double now)
    {
        if (_timer.IsVisible) _timer.Show(seconds, share);
        if (_figure.Gesture == _hammers && now > _hammersUntil) _figure.Gesture = _holds;
    }

    private Element[] Room(PictureStore pictures, CraftingData data) =>
    [
        Scenery.Room(data.RoomIn(GLOBAL.CurrentScene)),
        _figure.Body,
        new Scenery(pictures.Get("minigames/crafting/bench")),
        _figure.Arms,
        Cat,
        new Prop(pictures.Get("minigames/crafting/cloth"), 1740, 826),
    ];

    private static RoundButton ReadyButton(UITheme theme, CraftingData data, Action ready) =>
        new(theme, theme.Icon("check").Picture, data.play, data.space, scale: 1.4f)
        {
            Name = "play",
            X = 1636,
            Y = 796,
            IsVisible = false,
            Shortcut = Key.Space,
            Clicked = ready,
        };
}
