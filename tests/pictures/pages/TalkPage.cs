/*
 * Composes a conversation from single interface parts with fixed text and values, without running
 * a real dialogue. The constructor lays out the busts, gauge, answers and speech box; OnCreate
 * builds the lane in the scene behind them, and OnStart writes the line. The speech box is kept in
 * a field because it is filled only after the layout exists.
 */
using actor;
using outfit;
using userInterface;

namespace pictures;

/// <summary>A talk in the lane: two busts, what is said, what can be answered.</summary>
internal sealed class TalkPage : Canvas
{
    private const string Line = "Pagi, Ayu! Aku baru panen cabai di kebun. Nanti sore mau ikut membuat sambal di rumahku? Ibu pasti senang kamu datang.";

    private readonly People _people;
    private readonly Kit _kit;
    private readonly SpeechBox _speech;

    public TalkPage(Kit kit, People people)
    {
        // Both fields and the speech box are set before Children, as Answers reads _kit and the
        // list contains _speech.
        _people = people;
        _kit = kit;
        _speech = new SpeechBox(kit) { X = 72, Y = 776, Width = 1776, Height = 280 };
        Children =
        [
            new Image(people.Portrait("indra", Expression.Normal)) { X = 40, Y = 60, Width = 608, Height = 843 },
            Player(),
            new Gauge(kit, "time") { X = 646, Y = 218, Width = 664, Value = 0.7f },
            new Image(kit.Icon("clock")) { X = 610, Y = 200, Width = 84, Height = 84 },
            new Column { X = 610, Y = 320, Width = 700, Spacing = 20, Children = Answers() },
            _speech,
            new NamePlate(kit, "Indra") { X = 128, Y = 732 },
            new Hearts(kit) { X = 360, Y = 732, Count = 3 },
            new NamePlate(kit, "Ayu", isPlayer: true) { Anchor = Anchor.TopRight, X = -128, Y = 732 },
        ];
    }

    protected override void OnCreate() => new Lane(Object.Scene, _people).Build(950);

    protected override void OnStart()
    {
        // The box is given the whole page first and then the text to write, here the same, so the
        // full line is shown.
        _speech.Page = Line;
        _speech.Write(Line);
    }

    private Element[] Answers() =>
    [
        new Choice(_kit, "Mau! Aku bawa kelapa muda.") { Width = Length.Fill },
        new Choice(_kit, "Kutraktir es cendol, yuk!") { Width = Length.Fill, Price = new PriceTag(_kit, 25) },
        new LockedChoice(_kit, "Jalan berdua saja, yuk?", "heart-full", 5) { Width = Length.Fill },
    ];

    private static PlayerAvatarView Player()
    {
        var player = new PlayerAvatarView { X = 1272, Y = 60, Width = 608, Height = 843, IsBust = true };
        player.Draw(Expression.Senang);
        return player;
    }
}
