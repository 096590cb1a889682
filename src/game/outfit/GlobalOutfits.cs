using core;

namespace outfit;

/// <summary>Access to the wardrobe through <see cref="SystemLocator"/>.</summary>
public static class GlobalOutfits
{
    extension(SystemLocator)
    {
        public static CostumeSystem CostumeSystem => SystemLocator.Get<CostumeSystem>()!;
    }
}
