using actor;
using core;
using dialog;
using relation;
using userInterface;

namespace screens;

/// <summary>
/// Shows a shopkeeper or teacher at the same position on the screen as a villager in a dialogue, who often opens the panel. The text
/// appears letter by letter, if the panel calls <see cref="UpdateText"/> every frame; without a text there is a counter in its place.
/// </summary>
internal sealed class KeeperView : Element
{
    private const double SecondsPerCharacter = 0.02;
    private const int LinesBeforeShrink = 3;

    private readonly VillagerPortrait _portrait = new() { X = DialogPanel.PortraitMargin, Y = DialogPanel.PortraitTop };
    private readonly Image _counter;
    private readonly Image _speechBox;
    private readonly Label _text;
    private readonly NamePlate _name;
    private readonly HeartView _hearts;
    private readonly Row _nameRow;
    private ActorData? _actorData;

    // Null until the current villager's face has been requested.
    private Expression? _shownExpression;
    private double _textStartTime;

    public KeeperView(UITheme theme)
    {
        _text = new Label("", theme.Style("text") with { LineHeight = 46 })
        {
            Name = "keeperSays",
            X = 60,
            Y = 56,
            Width = 516,
            LinesBeforeShrink = LinesBeforeShrink,
            LongStyle = theme.Style("text") with { Size = 28, LineHeight = 35 },
        };
        _counter = new Image(theme.Picture("counter")) { X = 72, Y = 800, Width = 624 };
        _speechBox = new Image(theme.Picture("speech-box")) { X = 72, Y = 776, Width = 624, Height = 264, Children = [_text] };
        _name = new NamePlate(theme, "");
        _hearts = new HeartView(theme);
        _nameRow = new Row { X = 128, Y = DialogPanel.NameTop, Spacing = 20, Children = [_name, _hearts] };
        IsTouchable = false;
        Children = [_portrait, _counter, _speechBox, _nameRow];
    }

    /// <summary>Shows this shopkeeper or teacher. Null, for one who is away, shows only the counter.</summary>
    public void Show(ActorData? actorData)
    {
        _actorData = actorData;
        _shownExpression = null;
        _speechBox.IsVisible = false;
        _counter.IsVisible = true;
        _nameRow.IsVisible = _portrait.IsVisible = actorData is not null;
        if (actorData is null) return;

        _name.Text = actorData.Name;
        _hearts.Set(SystemLocator.ActorSystem.FindActor(actorData));
        ShowFace(Expression.Normal);
    }

    /// <summary>
    /// Starts a text, and shows this facial expression until the text is complete. Does nothing if the shopkeeper is away or the text
    /// is empty.
    /// </summary>
    public void Say(string line, Expression expression = Expression.Normal)
    {
        if (_actorData is null || line.Length == 0) return;

        _text.Text = line;
        _text.VisibleCharacters = 0;
        _textStartTime = Canvas!.Stage.Now;
        _speechBox.IsVisible = true;
        _counter.IsVisible = false;
        ShowFace(expression);
    }

    /// <summary>Reveals the next letters of the text. Call every frame.</summary>
    public void UpdateText()
    {
        if (!_speechBox.IsVisible || _text.VisibleCharacters >= _text.CharacterCount) return;

        _text.VisibleCharacters = (int)((Canvas!.Stage.Now - _textStartTime) / SecondsPerCharacter);
        if (_text.VisibleCharacters >= _text.CharacterCount) ShowFace(Expression.Normal);
    }

    private void ShowFace(Expression expression)
    {
        if (expression == _shownExpression) return;

        _shownExpression = expression;
        _portrait.Show(_actorData!.GetDataSpeakerInfo(expression));
    }
}
