using core;

namespace outfit;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalOutfits
{
    extension(SystemLocator)
    {
        public static CostumeSystem CostumeSystem => SystemLocator.Get<CostumeSystem>()!;
    }
}
