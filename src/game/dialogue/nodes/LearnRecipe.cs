using core;
using item;
using userInterface;

namespace dialog;

/// <summary>She knows how to make something from now on, and the talk waits until she has looked at it.</summary>
public sealed class LearnRecipe : DialogNode
{
    public required Recipe Target { get; init; }

    internal override void Do(Action next)
    {
        SystemLocator.InventorySystem.AddRecipe(Target);
        UISystem.GetPopUp<PopUpGetItem>().Set(Target, close: next);
    }
}
