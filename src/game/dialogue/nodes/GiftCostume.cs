using core;
using item;
using outfit;
using userInterface;

namespace dialog;

/// <summary>She gets something to wear, and the talk waits until she has looked at it.</summary>
public sealed class GiftCostume : DialogNode
{
    public required CostumeData Target { get; init; }

    internal override void Do(Action next)
    {
        SystemLocator.CostumeSystem.AddCostume(Target);
        UISystem.GetPopUp<PopUpGetItem>().Set(Target, close: next);
    }
}
