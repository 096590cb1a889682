using System.Numerics;
using item;
using rules;
using userInterface;

namespace environment;

/// <summary>What she can do with a thing.</summary>
/// <param name="Icon">Stands on the sign that bobs over it.</param>
/// <param name="Begin">
/// Runs when she stands before it. It is told how good the thing is (see <see cref="PropertyData.tier"/>), and what lies in
/// it if it is a chest of her own.
/// </param>
internal sealed record ThingUse(string Icon, Action<int, Inventory?> Begin)
{
    private const float HalfSign = 15;

    /// <inheritdoc cref="WorldButton.LeavesKey"/>
    public Func<bool>? LeavesKey { get; init; }

    /// <summary>Somebody stands behind it: the sign hangs over its end, and not before his face.</summary>
    public bool HasKeeper { get; init; }

    /// <summary>She need not walk up to it.</summary>
    public bool IsInReach { get; init; }

    public WorldButton SignOver(Picture picture, Kit kit, FactValue? unlockedBy = null, string whileLocked = "") =>
        new(kit, Icon)
        {
            SignPlace = new Vector2(HasKeeper ? picture.Bounds.Right - HalfSign : 0, -picture.Bounds.Y) / Thing.DrawingUnits,
            HideWhenCutscenePlay = true,
            LeavesKey = LeavesKey,
            UnlockedBy = unlockedBy,
            WhileLocked = whileLocked,
        };
}
