using core;

namespace asset;

/// <summary>
/// Shortcuts for loading pictures before they are shown. A release is optional: the <see cref="AssetReferenceCache"/> forgets all
/// pictures when the player leaves a place through a door, or leaves the game.
/// </summary>
public static class SpriteExtensions
{
    private static AssetReferenceCache SpriteCache => SystemLocator.AssetHubSystem.SpriteCache;

    /// <summary>Shows a picture as soon as it is ready. Until then, or if it is null, the image stays hidden.</summary>
    public static void LoadSpriteInto(this Picture? picture, Image image)
    {
        image.IsVisible = false;
        image.Source = picture;
        // The image may have got another picture in the meantime.
        picture.LoadSprite(loaded => image.IsVisible |= image.Source?.Picture == loaded);
    }

    /// <inheritdoc cref="AssetReferenceCache.Load(Picture?, Action{Picture})"/>
    public static void LoadSprite(this Picture? picture, Action<Picture> onLoaded) => SpriteCache.Load(picture, onLoaded);
    public static Task<Picture?> LoadSpriteAsync(this Picture? picture) => SpriteCache.LoadAsync(picture);
    /// <summary>Releases a picture early. Not used by the game.</summary>
    public static void ReleaseSprite(this Picture? picture) => SpriteCache.Release(picture);
}
