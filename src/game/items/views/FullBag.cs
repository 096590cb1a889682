using System.Collections;
using core;
using tovarine.util;
using userInterface;

namespace item;

/// <summary>Opens her bag when something has not found room in it, as soon as nobody speaks and nothing else is under way.</summary>
internal sealed class FullBag
{
    private RoutineInstance? _waiting;

    private static bool HasHandsFree =>
        UISystem.Panels.TopType is not null && !UISystem.HasOpenPopUp && !SystemLocator.UISystem.HoldsBack &&
        !GLOBAL.App.IsBusy && !GLOBAL.App.IsSpokenTo && PlayerBagView.AtHand is not { IsAtWork: true };

    /// <summary>Somebody has given her this, and it lies deeper in her bag than she sees.</summary>
    public static void Mention(ItemData present) =>
        SystemLocator.UISystem.Mention(BagTexts.LookInside.GetText(present.Name), present.icon);

    public void Show()
    {
        if (_waiting is null or { IsComplete: true }) _waiting = RoutineRunner.Run(OpenWhenFree(), "Full bag");
    }

    /// <summary>The game ends.</summary>
    public void Forget()
    {
        if (_waiting is { IsComplete: false }) _waiting.Cancel();
        _waiting = null;
    }

    private static IEnumerator OpenWhenFree()
    {
        do yield return null; while (!HasHandsFree); // whoever gives her something has mostly not finished yet
        bool isOpen = UISystem.Panels.TopType == typeof(InventoryPanel);
        if (!isOpen && !SystemLocator.InventorySystem.Overflow.IsEmpty) UISystem.Panels.Push<InventoryPanel>();
    }
}
