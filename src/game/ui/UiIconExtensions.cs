using asset;
using core;
using economy;
using player;

namespace userInterface;

/// <summary>The pictures that stand for what she can and has: as a tag within a text, or by themselves from the <see cref="SpriteLibrary"/>.</summary>
public static class UiIconExtensions
{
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
}
