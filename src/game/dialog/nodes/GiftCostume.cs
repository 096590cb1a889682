using core;
using item;
using outfit;
using userInterface;

namespace dialog;

/// <summary>Gives the player a costume, and waits until the player has closed its pop-up.</summary>
public sealed class GiftCostume : DialogNode
{
    public required CostumeData Target { get; init; }

    internal override void Run(Action next)
    {
        SystemLocator.CostumeSystem.AddCostume(Target);
        UISystem.GetPopUp<PopUpGetItem>().Set(Target, onClosed: next);
    }
}
