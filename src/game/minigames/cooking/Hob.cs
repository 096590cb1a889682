using System.Numerics;
using item;
using userInterface;

namespace minigame;

/// <summary>A pan, the board over it, the button that drops something into it, and the words for how well she does.</summary>
internal sealed class Hob
{
    private const float ButtonY = 796;

    // From the board down to the words.
    private const float WordGap = 80;

    private readonly IReadOnlyList<Piece> _things;
    private readonly Dictionary<Grade, Notif> _words;

    /// <param name="kit">What it is made from.</param>
    /// <param name="data">What authors say about cooking.</param>
    /// <param name="main">The rules of this pan.</param>
    /// <param name="things">What goes into it.</param>
    /// <param name="place">Where it stands.</param>
    public Hob(Kit kit, CookingData data, Main main, IReadOnlyList<ItemData> things, HobPlace place)
    {
        PictureStore pictures = kit.Stage.Pictures;
        (Main, _things) = (main, [.. things.Select(static thing => (Piece)thing.icon)]);
        Pan = new Pan(pictures, [.. things.Select(static thing => thing.inPan)], place.Pan, place.PanScale, place.IsMirrored);
        Board = new Board(pictures, main, _things, place.Board, place.BoardScale);
        _words = Enum.GetValues<Grade>().ToDictionary(static grade => grade, grade => new Notif(
            kit, data.grades[grade], $"grade{grade}", grade == Grade.Perfect ? pictures.Get("minigames/cooking/stars") : null));
        Button = new DropButton(kit, data.drop, place.Key == Key.Space ? data.space : $"{place.Key}", main.Drop)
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
    public Board Board { get; }
    public DropButton Button { get; }
    public IReadOnlyCollection<Notif> Words => _words.Values;

    /// <summary>What she has dropped flies into the pan, or past it.</summary>
    public void Show(Grade grade)
    {
        int number = Main.CurrentIndex;
        Piece thing = _things[number];
        Vector2 place = Board.Thing;
        _words[grade].Show(new Vector2(place.X, Board.Bottom + WordGap));
        if (grade == Grade.Fail) Pan.Miss(thing, place);
        else if (grade != Grade.Again) Pan.Catch(thing, number, place, Main.Share);
    }

    /// <summary>The dish is lost, in whichever pan that was.</summary>
    public void Stop()
    {
        Main.Stop();
        Button.IsVisible = false;
    }
}
