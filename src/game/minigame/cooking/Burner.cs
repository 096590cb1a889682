using System.Numerics;
using item;
using userInterface;

namespace minigame;

/// <summary>A pan with its controls: the board above it, the button that drops ingredients, and the ratings.</summary>
internal sealed class Hob
{
    private const float ButtonY = 796;

    // Distance from the board down to the rating.
    private const float WordGap = 80;

    private readonly IReadOnlyList<UIPicture> _things;
    private readonly Dictionary<Grade, Notif> _words;

    /// <param name="theme">The UI theme.</param>
    /// <param name="data">Settings and texts.</param>
    /// <param name="main">Rules and state of the pan.</param>
    /// <param name="things">The ingredients.</param>
    /// <param name="place">Layout of the pan.</param>
    public Hob(UITheme theme, CookingData data, Main main, IReadOnlyList<ItemData> things, HobPlace place)
    {
        PictureStore pictures = theme.Stage.Pictures;
        (Main, _things) = (main, [.. things.Select(static thing => (UIPicture)thing.icon)]);
        Pan = new Pan(pictures, [.. things.Select(static thing => thing.inPan)], place.Pan, place.PanScale, place.IsMirrored);
        Board = new TimingBoard(pictures, main, _things, place.Board, place.BoardScale);
        _words = Enum.GetValues<Grade>().ToDictionary(static grade => grade, grade => new Notif(
            theme, data.grades[grade], $"grade{grade}", grade == Grade.Perfect ? pictures.Get("minigames/cooking/stars") : null));
        Button = new DropButton(theme, data.drop, place.Key == Key.Space ? data.space : $"{place.Key}", main.Drop)
        {
            Name = place.Name,
            X = place.ButtonX,
            Y = ButtonY,
            Shortcut = place.Key,
            Sound = ButtonSound.None,
        };
    }

    public Main Main { get; }
    public Pan Pan { get; }
    public TimingBoard Board { get; }
    public DropButton Button { get; }
    public IReadOnlyCollection<Notif> Words => _words.Values;

    /// <summary>Shows the rating of a drop, and the ingredient flying into the pan or past it.</summary>
    public void Show(Grade grade)
    {
        int number = Main.CurrentIndex;
        UIPicture thing = _things[number];
        Vector2 place = Board.Thing;
        _words[grade].Show(new Vector2(place.X, Board.Bottom + WordGap));
        if (grade == Grade.Fail) Pan.Miss(thing, place);
        else if (grade != Grade.Again) Pan.Catch(thing, number, place, Main.Share);
    }

    /// <summary>Stops the pan when the dish has been spoiled, in this pan or another one.</summary>
    public void Stop()
    {
        Main.Stop();
        Button.IsVisible = false;
    }
}
