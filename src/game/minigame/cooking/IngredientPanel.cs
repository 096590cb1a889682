using item;
using userInterface;

namespace minigame;

/// <summary>Panel with the ingredients of the dish. Check marks show which of them are in the pans.</summary>
internal sealed class Materials : Image
{
    private const float PlaceWidth = 144;
    private const float LeastWidth = 520;

    // Opacity of an ingredient that is in all pans.
    private const float CaughtOpacity = 0.55f;

    private readonly int _pans;
    private readonly Image[] _places;
    private readonly Image[][] _checks;

    public Materials(UITheme theme, IRecipe recipe, int pans) : base(theme.Picture("panel"))
    {
        _pans = pans;
        Image PlaceOf(ItemData thing) => new(theme.Picture("slot-filled")) { Children = [theme.PictureOn("slot-filled", thing.icon)] };
        _places = [.. recipe.materials.Select(PlaceOf)];
        // The check mark of the left pan is in the left corner. A single pan uses the right one.
        _checks = [.. _places.Select(_ => Enumerable.Range(0, pans).Select(pan => Check(theme, isLeft: pan < pans - 1)).ToArray())];
        Width = WidthFor(_places.Length);
        Height = 236;
        Children =
        [
            new Label(recipe.output.Name, theme.Text("name") with { Size = 38 }) { Anchor = Anchor.Top, Y = 20 },
            new Row
            {
                Anchor = Anchor.Top,
                Y = 76,
                Spacing = PlaceWidth - 128,
                Children = [.. _places.Select((place, i) => new Element { Children = [place, .. _checks[i]] })],
            },
        ];
    }

    public static float WidthFor(int things) => MathF.Max(LeastWidth, 112 + PlaceWidth * things);

    /// <summary>Marks an ingredient that is in this pan.</summary>
    public void Tick(int thing, int pan)
    {
        _checks[thing][pan].Opacity = 1;
        if (!Array.TrueForAll(_checks[thing], static check => check.Opacity > 0)) return;

        _places[thing].Opacity = CaughtOpacity;
        for (int i = 0; i < _pans - 1; i++) _checks[thing][i].Opacity = 0; // one check mark is enough
    }

    private static Image Check(UITheme theme, bool isLeft) => new(theme.Icon("check")) { X = isLeft ? -8 : 74, Y = -10, Opacity = 0 };
}
