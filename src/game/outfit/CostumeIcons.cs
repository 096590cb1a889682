/*
 * Finds the pictures for clothes: icons of slots come from the shared sprite library, those of
 * single pieces from `PersonPictures` by costume id.
 */
using actor;
using asset;
using core;

namespace outfit;

/// <summary>Icons of clothes and of their types.</summary>
public static class CostumeIcons
{
    /// <summary>
    /// Null for a value outside the six slots, so callers must handle a missing picture.
    /// </summary>
    public static Picture? CostumeTypeIcon(this CostumeType type) => type switch
    {
        CostumeType.Hair => GLOBAL.SpriteLibrary.hairType,
        CostumeType.Dress => GLOBAL.SpriteLibrary.dressType,
        CostumeType.Outer => GLOBAL.SpriteLibrary.outerType,
        CostumeType.Pants => GLOBAL.SpriteLibrary.pantsType,
        CostumeType.Sock => GLOBAL.SpriteLibrary.sockType,
        CostumeType.Shoes => GLOBAL.SpriteLibrary.shoesType,
        _ => null,
    };

    /// <summary>Icon of a single piece.</summary>
    public static Picture Icon(this CostumeData costume) => GLOBAL.PersonPictures.CostumeIcon(costume.id);
}
