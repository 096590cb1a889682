namespace item;

/// <summary>Makes the pieces of one class of item, and takes them back to use them again.</summary>
public interface IItemFactory
{
    IItem CreateItem(ItemData data, ItemQuality quality);
    void ReleaseItem(IItem item);
}
