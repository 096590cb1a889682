using core;

namespace asset;

/// <summary>
/// Has a picture drawn before it is shown. Who loads one has a use of it until he releases
/// it: see <see cref="AssetReferenceCache"/>.
/// </summary>
public static class SpriteExtensions
{
    private static AssetReferenceCache Sprites => SystemLocator.AssetHubSystem.SpriteCache;

    /// <summary>Shows a picture as soon as it can be shown. Until then the image is hidden, and without a picture it stays so.</summary>
    public static void LoadSpriteInto(this Picture? picture, Image image)
    {
        image.IsVisible = false;
        image.Piece = picture;
        picture.LoadSprite(loaded => image.IsVisible |= image.Piece?.Picture == loaded); // it may have got another one meanwhile
    }

    public static void LoadSprite(this Picture? picture, Action<Picture> loaded) => Sprites.Load(picture, loaded);
    public static Task<Picture?> LoadSpriteAsync(this Picture? picture) => Sprites.LoadAsync(picture);
    public static void ReleaseSprite(this Picture? picture) => Sprites.Release(picture);
}
