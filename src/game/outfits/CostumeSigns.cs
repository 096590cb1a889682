/*
 * Maps a clothing type to its fixed sprite in the library, and a single piece to the icon that
 * GLOBAL.People gives for its id.
 */
using actor;
using asset;
using core;

namespace outfit;

/// <summary>The pictures that stand for clothes.</summary>
public static class CostumeSigns
{
    /// <summary>
    /// A value outside the six named types throws, so a type added to the enum needs its own arm
    /// here.
    /// </summary>
    public static Picture CostumeTypeIcon(this CostumeType type) => type switch
    {
        CostumeType.Hair => GLOBAL.SpriteLibrary.hair,
        CostumeType.Dress => GLOBAL.SpriteLibrary.dress,
        CostumeType.Outer => GLOBAL.SpriteLibrary.outer,
        CostumeType.Pants => GLOBAL.SpriteLibrary.pants,
        CostumeType.Sock => GLOBAL.SpriteLibrary.sock,
        CostumeType.Shoes => GLOBAL.SpriteLibrary.shoes,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };

    /// <summary>One piece alone.</summary>
    public static Picture Icon(this CostumeData costume) => GLOBAL.People.CostumeIcon(costume.id);
}
