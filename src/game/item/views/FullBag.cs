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
    private RoutineInstance? _waiting;

    private static bool HasHandsFree =>
        UISystem.Panels.TopType is not null && !UISystem.HasOpenPopUp && !SystemLocator.UISystem.HoldsBack &&
        !GLOBAL.App.IsBusy && !GLOBAL.App.IsSpokenTo && PlayerBagView.OnScreen is not { IsAtWork: true };

    /// <summary>Notifies the player of a received item that the item bar doesn't show.</summary>
    public static void Notify(ItemData present) =>
        SystemLocator.UISystem.Notify(BagTexts.LookInside.GetText(present.Name), present.icon);

    public void Show()
    {
        if (_waiting is null or { IsComplete: true }) _waiting = RoutineRunner.Run(OpenWhenFree(), "Full bag");
    }

    /// <summary>Cancels the waiting panel when the game ends.</summary>
    public void Reset()
    {
        if (_waiting is { IsComplete: false }) _waiting.Cancel();
        _waiting = null;
    }

    private static IEnumerator OpenWhenFree()
    {
        do yield return null; while (!HasHandsFree); // waits at least one frame, as the code that adds an item is often not done yet
        bool isOpen = UISystem.Panels.TopType == typeof(InventoryPanel);
        if (!isOpen && !SystemLocator.InventorySystem.Overflow.IsEmpty) UISystem.Panels.Push<InventoryPanel>();
    }
}
