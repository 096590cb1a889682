using actor;
using item;

namespace cutscene;

/// <summary>A prop, which shows an item of the game or any other picture.</summary>
public readonly record struct StageProp(ItemData? Item, Picture? Drawing)
{
    // Scale of an item's icon in the village. Icons are drawn for the slots of the bag.
    private const float ItemScale = 0.36f;

    public static StageProp Parse(string text, ContentNames names) =>
        names.Find<ItemData>(text) is { } item ? new StageProp(item, null) : new StageProp(null, names.Get<Picture>(text));

    public Picture Picture => Item?.icon ?? Drawing ?? throw new InvalidOperationException("The prop has neither an item nor a picture.");

    /// <summary>Scale of the picture while the prop stands on the ground.</summary>
    internal float Scale => Item is null ? 1 : ItemScale;

    /// <summary>Scale of the picture while an actor holds the prop.</summary>
    internal float ScaleInHand => HeldItemPosition.ScaleOf(Picture, Scale);

    /// <summary>Height while an actor holds the prop, in world units.</summary>
    internal float HeightInHand => Picture.Bounds.Height * ScaleInHand / WorldDrawable.DrawingUnits;
}
