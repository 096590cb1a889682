using core;
using item;
using userInterface;

namespace dialog;

/// <summary>Teaches the player a recipe, and waits until the player has closed its pop-up.</summary>
public sealed class LearnRecipe : DialogNode
{
    public required Recipe Target { get; init; }

    internal override void Run(Action next)
    {
        SystemLocator.InventorySystem.AddRecipe(Target);
        UISystem.GetPopUp<PopUpGetItem>().Set(Target, close: next);
    }
}
