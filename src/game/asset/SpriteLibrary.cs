/*
 * Holds pictures as plain data with no logic: each is set while the object is created and can't be
 * reassigned afterwards.
 */
namespace asset;

/// <summary>Icons of stats, skills, coins and types of clothes.</summary>
public sealed class SpriteLibrary
{
    /// <summary>
    /// The compiler rejects an object initializer that omits a required icon, so a new required
    /// member must also be set wherever the library is created that way.
    /// </summary>
    public required Picture beauty { get; init; }
    public required Picture fitness { get; init; }
    public required Picture communication { get; init; }
    public required Picture intelligence { get; init; }

    public required Picture fishing { get; init; }
    public required Picture gardening { get; init; }
    public required Picture cooking { get; init; }
    public required Picture crafting { get; init; }

    public required Picture coin { get; init; }

    public required Picture hairType { get; init; }
    public required Picture dressType { get; init; }
    public required Picture outerType { get; init; }
    public required Picture pantsType { get; init; }
    public required Picture sockType { get; init; }
    public required Picture shoesType { get; init; }
}
