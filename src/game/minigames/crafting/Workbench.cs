using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>The screen on which she makes something: the tray with the order, and the tools to answer with.</summary>
internal sealed class Workbench : ScreenPage
{
    /// <summary>Round this line all that belongs to an order stands; she stands at its left.</summary>
    public const float Middle = 1140;

    private const float LeastTape = 700;
    private const float WordsY = 400;
    private const float AnswerWordsY = 510;
    private const double HammerSeconds = 0.12;

    private readonly BusyFigure _her = new(410, 118, 0.88f, isMirrored: true);
    private readonly Act _thinks;
    private readonly Act _holds;
    private readonly Act _hammers;
    private readonly EdgedWords _words;
    private readonly Tape _tape;
    private readonly Toolbox _tools;
    private readonly RoundButton _playButton;
    private double _hammersUntil;

    /// <param name="stage">Where it is played.</param>
    /// <param name="data">What authors say about crafting.</param>
    /// <param name="recipe">What she makes.</param>
    /// <param name="ready">She has seen enough.</param>
    /// <param name="answer">She says which tool comes next.</param>
    /// <param name="reset">She takes back her answers.</param>
    public Workbench(Stage stage, CraftingData data, IRecipe recipe, Action ready, Action<int> answer, Action reset)
    {
        Kit kit = stage.Kit;
        int count = data.SettingFor(recipe.tierRecipe).countMain;
        (_thinks, _holds, _hammers) = (_her.Draw("think"), _her.Draw("hammer-1"), _her.Draw("hammer-2"));
        _her.Prepare([_thinks, _holds, _hammers]);
        _her.Act = _thinks;
        _words = new EdgedWords(kit);
        _tape = new Tape(kit, MathF.Max(LeastTape, Tray.WidthFor(count))) { Anchor = Anchor.Top, Y = 456, IsVisible = false };
        Piece[] tools = [.. data.iconCraft.Select(static tool => (Piece)tool.icon)];
        Tray = new Tray(stage.Pictures, tools, count) { Anchor = Anchor.Top, Y = 590 };
        _tools = new Toolbox(kit, data, count, answer, reset) { IsVisible = false };
        _playButton = ReadyButton(kit, data, ready);
        Children =
        [
            .. Room(stage.Pictures, data),
            new Sign(kit, recipe.output.Name),
            new Element { X = Middle, Width = 0, Children = [_tape, Tray, _words] },
            _tools,
            _playButton,
        ];
    }

    public Tray Tray { get; }
    public WatchingCat Cat { get; } = new(Stage.Current.Pictures, 616, 834) { Look = CatLook.Right };

    public void Say(string words) => _words.Text = words;

    /// <summary>She looks at an order.</summary>
    public void LetHerLook(string words, bool isTimed)
    {
        Tray.Empty();
        _words.Y = WordsY;
        Say(words);
        _her.Act = _thinks;
        Cat.Look = CatLook.Right;
        (_tools.IsVisible, _playButton.IsVisible, _tape.IsVisible) = (false, true, isTimed);
    }

    /// <summary>She repeats it.</summary>
    public void LetHerAnswer(string words)
    {
        Tray.Empty();
        _words.Y = AnswerWordsY;
        Say(words);
        _her.Act = _holds;
        (_tools.IsVisible, _playButton.IsVisible, _tape.IsVisible) = (true, false, false);
    }

    /// <summary>Nothing is left to answer.</summary>
    public void PutToolsAway() => _tools.IsVisible = false;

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

    private Element[] Room(PictureStore pictures, CraftingData data) =>
    [
        Scenery.Room(data.RoomIn(GLOBAL.CurrentScene)),
        _her.Body,
        new Scenery(pictures.Get("minigames/crafting/bench")),
        _her.Arms,
        Cat,
        new Prop(pictures.Get("minigames/crafting/cloth"), 1740, 826),
    ];

    private static RoundButton ReadyButton(Kit kit, CraftingData data, Action ready) =>
        new(kit, kit.Icon("check").Picture, data.play, data.space, scale: 1.4f)
        {
            Name = "play",
            X = 1636,
            Y = 796,
            IsVisible = false,
            Shortcut = Key.Space,
            Clicked = ready,
        };
}
