using item;
using userInterface;

namespace minigame;

/// <summary>Panel with the ingredients of the dish. Check marks show which of them are in the pans.</summary>
internal sealed class IngredientPanel : Image
{
    private const float SlotSize = 128, Gap = 16;

    // Distance from the first and the last slot to the edges of the panel.
    private const float SideMargin = 64;
    private const float MinWidth = 520;

    // Opacity of an ingredient that is in all pans.
    private const float CompleteOpacity = 0.55f;

    private readonly int _pans;
    private readonly Image[] _slots;

    // Check marks by ingredient and pan.
    private readonly Image[][] _checks;

    public IngredientPanel(UITheme theme, IRecipe recipe, int pans) : base(theme.Picture("panel"))
    {
        _pans = pans;
        _slots = [.. recipe.materials.Select(CreateSlot)];
        // With two pans, a slot has a check mark for the left one in its left corner, and one for the right one in its right corner.
        // With a single pan, it has only the right check mark.
        _checks = [.. _slots.Select(_ =>
            Enumerable.Range(0, pans).Select(pan => CreateCheckMark(theme, isLeft: pan < pans - 1)).ToArray())];
        Width = WidthFor(_slots.Length);
        Height = 236;
        Children =
        [
            new Label(recipe.output.Name, theme.Style("name") with { Size = 38 }) { Anchor = Anchor.Top, Y = 20 },
            new Row
            {
                Anchor = Anchor.Top,
                Y = 76,
                Spacing = Gap,
                Children = [.. _slots.Select((slot, i) => new Element { Children = [slot, .. _checks[i]] })],
            },
        ];

        Image CreateSlot(ItemData ingredient) =>
            new(theme.Picture("slot-filled")) { Children = [theme.CreatePictureOn("slot-filled", ingredient.icon)] };
    }

    public static float WidthFor(int count) => MathF.Max(MinWidth, 2 * SideMargin + (SlotSize + Gap) * count - Gap);

    /// <summary>Marks an ingredient that is in this pan.</summary>
    public void CheckOff(int index, int pan)
    {
        _checks[index][pan].Opacity = 1;
        if (!Array.TrueForAll(_checks[index], static check => check.Opacity > 0)) return;

        _slots[index].Opacity = CompleteOpacity;
        for (int i = 0; i < _pans - 1; i++) _checks[index][i].Opacity = 0; // one check mark is enough
    }

    private static Image CreateCheckMark(UITheme theme, bool isLeft) =>
        new(theme.Icon("check")) { X = isLeft ? -8 : 74, Y = -10, Opacity = 0 };
}
