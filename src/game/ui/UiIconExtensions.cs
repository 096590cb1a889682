using asset;
using core;
using economy;
using player;

namespace userInterface;

/// <summary>The pictures that stand for what she can and has: as a tag within a text, or by themselves from the <see cref="SpriteLibrary"/>.</summary>
public static class UiIconExtensions
{
    private static AssetReferenceCache Sprites => SystemLocator.AssetHubSystem.SpriteCache;

    public static string CurrencySpriteTag(this Currency currency) => currency switch
    {
        Currency.Money => "<sprite=4>",
        Currency.Ticket => "<sprite=5>",
        _ => currency.ToString(),
    };

    public static string SkillSpriteTag(this SkillType skill) => skill switch
    {
        SkillType.Fishing => "<sprite=12>",
        SkillType.Gardening => "<sprite=1>",
        SkillType.Cooking => "<sprite=2>",
        SkillType.Crafting => "<sprite=3>",
        _ => skill.ToString(),
    };

    public static Picture? StatIcon(this StatType stat) => stat switch
    {
        StatType.Beauty => GLOBAL.SpriteLibrary.beauty,
        StatType.Fitness => GLOBAL.SpriteLibrary.fitness,
        StatType.Communication => GLOBAL.SpriteLibrary.communication,
        StatType.Intelligence => GLOBAL.SpriteLibrary.intelligence,
        _ => null,
    };

    public static Picture? SkillIcon(this SkillType skill) => skill switch
    {
        SkillType.Fishing => GLOBAL.SpriteLibrary.fishing,
        SkillType.Gardening => GLOBAL.SpriteLibrary.gardening,
        SkillType.Cooking => GLOBAL.SpriteLibrary.cooking,
        SkillType.Crafting => GLOBAL.SpriteLibrary.crafting,
        _ => null,
    };

    /// <summary>Shows a picture as soon as it can be shown. Until then the image is hidden, and without a picture it stays so.</summary>
    public static void LoadSpriteInto(this Picture? picture, Image image)
    {
        image.IsVisible = false;
        image.Piece = picture;
        picture.LoadSprite(loaded => image.IsVisible |= image.Piece?.Picture == loaded); // it may have got another one meanwhile
    }

    // Who loads a picture has a use of it until he releases it: see AssetReferenceCache.
    public static void LoadSprite(this Picture? picture, Action<Picture> loaded) => Sprites.Load(picture, loaded);
    public static Task<Picture?> LoadSpriteAsync(this Picture? picture) => Sprites.LoadAsync(picture);
    public static void ReleaseSprite(this Picture? picture) => Sprites.Release(picture);
}
