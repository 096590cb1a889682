using actor;
using core;
using dialog;
using relation;
using userInterface;

namespace screens;

/// <summary>
/// A shopkeeper or teacher, at the position that he had in the dialogue. His text appears letter by letter; without a text there
/// is a counter in front of him.
/// </summary>
internal sealed class Keeper : Element
{
    private const double SecondsPerLetter = 0.02;
    private const int LinesBeforeShrink = 3;

    private readonly VillagerPortrait _portrait = new() { X = 34, Y = 43 };
    private readonly Image _counter;
    private readonly Image _box;
    private readonly Label _words;
    private readonly NamePlate _name;
    private readonly HeartView _hearts;
    private readonly Row _sign;
    private ActorData? _person;
    private Expression _face;
    private double _begun;

    public Keeper(UITheme theme)
    {
        _words = new Label("", theme.Text("text") with { LineHeight = 46 })
        {
            Name = "keeperSays",
            X = 60,
            Y = 56,
            Width = 516,
            LinesBeforeShrink = LinesBeforeShrink,
            LongStyle = theme.Text("text") with { Size = 28, LineHeight = 35 },
        };
        _counter = new Image(theme.Picture("counter")) { X = 72, Y = 800, Width = 624 };
        _box = new Image(theme.Picture("speech-box")) { X = 72, Y = 776, Width = 624, Height = 264, Children = [_words] };
        _name = new NamePlate(theme, "");
        _hearts = new HeartView(theme);
        _sign = new Row { X = 128, Y = 732, Spacing = 20, Children = [_name, _hearts] };
        IsTouchable = false;
        Children = [_portrait, _counter, _box, _sign];
    }

    public void Set(ActorData? person)
    {
        _person = person;
        _box.IsVisible = false;
        _counter.IsVisible = true;
        _sign.IsVisible = _portrait.IsVisible = person is not null;
        if (person is null) return;

        _name.Text = person.Name;
        _hearts.Set(SystemLocator.ActorSystem.FindActor(person));
        Look(Expression.Normal);
    }

    /// <summary>
    /// Shows a text, and this facial expression until the text is complete. Does nothing if the shopkeeper is away.
    /// </summary>
    public void Say(string line, Expression face = Expression.Normal)
    {
        if (_person is null || line.Length == 0) return;

        (_words.Text, _words.ShownLetters, _begun) = (line, 0, Canvas!.Stage.Now);
        _box.IsVisible = true;
        _counter.IsVisible = false;
        Look(face);
    }

    /// <summary>Reveals the next letters of the text. Call every frame.</summary>
    public void Continue()
    {
        if (!_box.IsVisible || _words.ShownLetters >= _words.LetterCount) return;

        _words.ShownLetters = (int)((Canvas!.Stage.Now - _begun) / SecondsPerLetter);
        if (_words.ShownLetters >= _words.LetterCount) Look(Expression.Normal);
    }

    private void Look(Expression face)
    {
        if (face != _face || !_portrait.IsVisible || _portrait.Source is null) _portrait.Show(_person!.GetDataSpeakerInfo(face));
        _face = face;
    }
}
