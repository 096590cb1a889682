using core;

namespace asset;

/// <summary>Gives access to the <see cref="AssetHubSystem"/> and to common pictures.</summary>
public static class GlobalAssets
{
    private static SpriteLibrary s_sprites = null!;

    extension(GLOBAL)
    {
        public static SpriteLibrary SpriteLibrary { get => s_sprites; internal set => s_sprites = value; }
    }

    extension(SystemLocator)
    {
        public static AssetHubSystem AssetHubSystem => SystemLocator.Get<AssetHubSystem>()!;
    }
}
