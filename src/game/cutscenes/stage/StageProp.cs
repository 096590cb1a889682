using actor;
using item;

namespace cutscene;

/// <summary>A thing that a scene shows: an item of the game by its name, or any other picture by its file.</summary>
public readonly record struct StageProp(ItemData? Item, Picture? Drawing)
{
    // Items are drawn for a slot of the bag, and are this much of it in the village.
    private const float ItemScale = 0.36f;

    public static StageProp Parse(string text, ContentNames names) =>
        names.Find<ItemData>(text) is { } item ? new StageProp(item, null) : new StageProp(null, names.Get<Picture>(text));

    public Picture Picture => Item?.icon ?? Drawing ?? throw new InvalidOperationException("There is nothing to show.");

    internal float Scale => Item is null ? 1 : ItemScale;
    internal float HeightInHand => Picture.Bounds.Height * ScaleInHand / Thing.DrawingUnits;
    internal float ScaleInHand => InHand.ScaleOf(Picture, Scale);
}
