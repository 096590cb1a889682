using System.Collections;
using core;
using tovarine.util;
using userInterface;

namespace item;

/// <summary>
/// Opens the inventory panel after an item didn't fit into the bag, as soon as no dialogue, pop-up or other activity is in the
/// way.
/// </summary>
internal sealed class FullBag
{
    private RoutineInstance? _pendingOpening;

    private static bool IsPlayerFree =>
        UISystem.Panels.TopType is not null // at least the HUD is shown
        && !UISystem.HasOpenPopUp
        && !SystemLocator.UISystem.HasDeferredActions
        && !GLOBAL.App.BlocksPlayer
        && !GLOBAL.App.IsInDialogue
        && PlayerBagView.OnScreen is not { IsPlayerGardening: true };

    /// <summary>Notifies the player of an item that went into a full bag, where the item bar doesn't show it.</summary>
    public static void Notify(ItemData itemData) =>
        SystemLocator.UISystem.Notify(BagTexts.ReceivedInFullBag.GetText(itemData.Name), itemData.icon);

    /// <summary>Opens the panel as soon as the player is free. Does nothing if it is about to open already.</summary>
    public void Show()
    {
        if (_pendingOpening is null or { IsComplete: true }) _pendingOpening = RoutineRunner.Run(OpenWhenFree(), "Full bag");
    }

    /// <summary>Cancels the waiting panel when the game ends.</summary>
    public void Reset()
    {
        if (_pendingOpening is { IsComplete: false }) _pendingOpening.Cancel();
        _pendingOpening = null;
    }

    private static IEnumerator OpenWhenFree()
    {
        yield return null; // the code that adds an item has often more to do
        while (!IsPlayerFree) yield return null;

        bool isOpen = UISystem.Panels.TopType == typeof(InventoryPanel);
        if (!isOpen && !SystemLocator.InventorySystem.Overflow.IsEmpty) UISystem.Panels.Push<InventoryPanel>();
    }
}
