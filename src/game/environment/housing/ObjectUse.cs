using System.Numerics;
using item;
using rules;
using userInterface;

namespace environment;

/// <summary>What the player can do with an object in a place, such as sleeping in a bed.</summary>
/// <param name="Icon">Icon of the sign above the object.</param>
/// <param name="Begin">
/// Called when the player character has reached the object, or at once if it is <see cref="IsUsableFromAfar"/>. Receives its tier
/// (see <see cref="PropertyData.tier"/>) and, if it is a chest of the player's own, its contents.
/// </param>
internal sealed record ObjectUse(string Icon, Action<int, Inventory?> Begin)
{
    private const float SignRadius = 15;

    /// <inheritdoc cref="WorldButton.VillagerCheck"/>
    public Func<bool>? VillagerCheck { get; init; }

    /// <summary>
    /// Whether a villager stands behind the object. Its sign is then at the end, so that it doesn't cover his face.
    /// </summary>
    public bool HasVillagerBehind { get; init; }

    /// <summary>
    /// Whether the object can be used at once, without walking up to it. Only for objects that belong to a place: the player character
    /// always walks up to furniture that the player has placed.
    /// </summary>
    public bool IsUsableFromAfar { get; init; }

    public WorldButton CreateButton(Picture picture, UITheme theme, FactValue? unlockedBy = null, string whileLocked = "")
    {
        float signX = HasVillagerBehind ? picture.Bounds.Right - SignRadius : 0;
        return new WorldButton(theme, Icon)
        {
            SignPosition = new Vector2(signX, -picture.Bounds.Y) / WorldDrawable.DrawingUnits,
            HideWhenCutscenePlay = true,
            VillagerCheck = VillagerCheck,
            UnlockedBy = unlockedBy,
            WhileLocked = whileLocked,
        };
    }
}
