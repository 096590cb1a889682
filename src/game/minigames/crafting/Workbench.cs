using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>The screen on which she makes something: the tray with the order, and the tools to answer with.</summary>
internal sealed class Workbench : Element
{
    private const float Middle = 1140;
    private const float LeastTape = 700;
    private const float AnswerWidth = 176;
    private const float WordsY = 400;
    private const float AnswerWordsY = 510;
    private const double HammerSeconds = 0.12;

    private static readonly string[] s_wordStyles = ["edgeOfSmallWord", "smallWord"];

    private readonly BusyFigure _her = new(410, 118, 0.88f, isMirrored: true);
    private readonly Act _thinks;
    private readonly Act _holds;
    private readonly Act _hammers;
    private readonly Element _words;
    private readonly Element _answers;
    private readonly TextButton _resetButton;
    private readonly RoundButton _playButton;
    private readonly Tape _tape;
    private double _hammersUntil;

    /// <param name="stage">Where it is played.</param>
    /// <param name="data">What authors say about crafting.</param>
    /// <param name="recipe">What she makes.</param>
    /// <param name="ready">She has seen enough.</param>
    /// <param name="answer">She says which tool comes next.</param>
    /// <param name="reset">She takes back her answers.</param>
    public Workbench(Stage stage, CraftingData data, IRecipe recipe, Action ready, Action<int> answer, Action reset)
    {
        PictureStore pictures = stage.Pictures;
        Kit kit = stage.Kit;
        int count = data.SettingFor(recipe.tierRecipe).countMain;
        (_thinks, _holds, _hammers) = (_her.Draw("think"), _her.Draw("hammer-1"), _her.Draw("hammer-2"));
        _her.Prepare([_thinks, _holds, _hammers]);
        _her.Act = _thinks;
        Tray = new Tray(pictures, [.. data.iconCraft.Select(static tool => (Piece)tool.icon)], count)
        {
            X = Middle - Tray.WidthFor(count) / 2,
            Y = 590,
        };
        float tape = MathF.Max(LeastTape, Tray.WidthFor(count));
        _tape = new Tape(kit, tape) { X = Middle - tape / 2, Y = 456 };
        _words = new Element
        {
            X = Middle,
            Width = 0,
            Height = 0,
            Children = [.. s_wordStyles.Select(style => new Label("", kit.Text(style)) { Anchor = Anchor.Middle, Wraps = false })],
        };
        _playButton = new RoundButton(kit, kit.Icon("check").Picture, data.play, data.space, scale: 1.4f)
        {
            Name = "play",
            X = 1636,
            Y = 796,
            Shortcut = Key.Space,
            Clicked = ready,
        };
        _resetButton = new TextButton(kit, data.reset) { Name = "reset", X = 60, Y = 930, Width = 280, Height = 112, Clicked = reset };
        _answers = new Element
        {
            X = Middle - (AnswerWidth * count - 16) / 2,
            Y = 886,
            Children = [.. Enumerable.Range(0, count).Select(tool => Answer(pictures, data, tool, answer))],
        };

        (Width, Height, Anchor, Align) = (1920, 1080, Anchor.Middle, Anchor.TopLeft);
        Children =
        [
            new Scenery(data.RoomIn(GLOBAL.CurrentScene), isBlurred: true),
            _her.Body,
            new Scenery(pictures.Get("minigames/crafting/bench")),
            _her.Arms,
            Cat,
            new Prop(pictures.Get("minigames/crafting/cloth"), 1740, 826),
            new Sign(kit, recipe.output.Name),
            _tape,
            Tray,
            _words,
            _answers,
            _resetButton,
            _playButton,
        ];
        Say("");
        (_answers.IsVisible, _resetButton.IsVisible, _playButton.IsVisible, _tape.IsVisible) = (false, false, false, false);
    }

    public Tray Tray { get; }
    public WatchingCat Cat { get; } = new(Stage.Current.Pictures, 616, 834) { Look = CatLook.Right };

    public void Say(string words)
    {
        foreach (Element label in _words.Children) ((Label)label).Text = words;
    }

    /// <summary>She looks at an order.</summary>
    public void LetHerLook(string words, bool isTimed)
    {
        Tray.Empty();
        _words.Y = WordsY;
        Say(words);
        _her.Act = _thinks;
        Cat.Look = CatLook.Right;
        (_answers.IsVisible, _resetButton.IsVisible, _playButton.IsVisible, _tape.IsVisible) = (false, false, true, isTimed);
    }

    /// <summary>She repeats it.</summary>
    public void LetHerAnswer(string words)
    {
        Tray.Empty();
        _words.Y = AnswerWordsY;
        Say(words);
        _her.Act = _holds;
        (_answers.IsVisible, _resetButton.IsVisible, _playButton.IsVisible, _tape.IsVisible) = (true, true, false, false);
    }

    /// <summary>Nothing is left to answer.</summary>
    public void PutToolsAway() => (_answers.IsVisible, _resetButton.IsVisible) = (false, false);

    public void Hammer()
    {
        _her.Act = _hammers;
        _hammersUntil = Canvas!.Stage.Now + HammerSeconds;
    }

    /// <summary>Shows how much time is left in this frame.</summary>
    public void Show(float seconds, float share, double now)
    {
        if (_tape.IsVisible) _tape.Show(seconds, share);
        if (_her.Act == _hammers && now > _hammersUntil) _her.Act = _holds;
    }

    private static UIButton Answer(PictureStore pictures, CraftingData data, int tool, Action<int> answer) => new()
    {
        Name = $"tool{tool}",
        X = AnswerWidth * tool,
        Look = new ButtonLook(pictures.Get("minigames/crafting/answer"))
        {
            Hover = pictures.Get("minigames/crafting/answer-hover"),
            Pressed = pictures.Get("minigames/crafting/answer-pressed"),
            Sink = 8,
        },
        Sound = ButtonSound.None,
        Shortcut = Key.D1 + tool,
        Clicked = () => answer(tool),
        Children = [new Prop(data.iconCraft[tool].icon, 16, 14)],
    };
}
