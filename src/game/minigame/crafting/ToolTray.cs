namespace minigame;

/// <summary>Tray with a slot for each tool of the sequence. It shows the sequence, then the player's answer.</summary>
internal sealed class Tray : Element
{
    private const float PlaceWidth = 172;
    private const float ThingPlace = 12;
    private const float GrowSeconds = 0.15f;

    // Wrong tools are also drawn smaller, since some players can't tell red from green.
    private const float WrongSize = 0.7f;

    private readonly UIPicture _tray;
    private readonly UIPicture _slot;
    private readonly UIPicture _right;
    private readonly UIPicture _wrong;
    private readonly UIPicture[] _things;
    private readonly (int Thing, bool? IsRight, double Since)[] _places;

    /// <param name="pictures">Source of the pictures.</param>
    /// <param name="things">Icons of the tools.</param>
    /// <param name="places">Number of slots.</param>
    public Tray(PictureStore pictures, UIPicture[] things, int places)
    {
        UIPicture Part(string name) => pictures.Get("minigames/crafting/" + name);
        _things = things;
        _tray = new UIPicture(Part("tray").Picture, 60);
        (_slot, _right, _wrong) = (Part("slot"), Part("slot-right"), Part("slot-wrong"));
        _places = new (int, bool?, double)[places];
        (Width, Height) = (WidthFor(places), 242);
        Empty();
    }

    public static float WidthFor(int places) => PlaceWidth * places + 44;

    public void Empty() => Array.Fill(_places, (-1, null, 0));

    /// <summary>Puts a tool into a slot.</summary>
    public void Put(int place, int thing) => _places[place] = (thing, null, Canvas!.Stage.Now);

    /// <summary>Marks the tool in a slot as right or wrong.</summary>
    public void Check(int place, bool isRight) => _places[place].IsRight = isRight;

    protected override void Paint(in DrawContext context)
    {
        context.Draw(_tray, new Rect(default, Size));
        for (int i = 0; i < _places.Length; i++)
        {
            (int thing, bool? isRight, double since) = _places[i];
            var place = new Rect(32 + PlaceWidth * i, 32, 152, 152);
            context.Draw(isRight switch { true => _right, false => _wrong, null => _slot }, place);
            if (thing < 0) continue;

            float size = isRight == false ? WrongSize : Math.Clamp((float)(context.Now - since) / GrowSeconds, 0.1f, 1);
            context.Scaled(size, place.Middle).Draw(_things[thing], place.Inset(ThingPlace));
        }
    }
}
