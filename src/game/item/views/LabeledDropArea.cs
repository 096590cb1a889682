using System.Numerics;
using audio;
using core;
using userInterface;

namespace item;

/// <summary>A drop target that says what will happen to the dragged item.</summary>
internal abstract class LabeledDropArea : DropArea
{
    // Raises the dragged icon above the pointer, where it doesn't cover the text.
    private const float DragLift = 120;

    private readonly Action<InventorySlot, int> _dropAction;
    private string _text = "";

    /// <param name="dropAction">Called after a drop with the source slot and the number of items.</param>
    protected LabeledDropArea(Action<InventorySlot, int> dropAction)
    {
        _dropAction = dropAction;
        OnDropped += OnDrop;
    }

    /// <summary>Whether the dragged item is accepted.</summary>
    public bool AcceptsDrop { get; private set; }

    /// <param name="text">Text on the target.</param>
    /// <param name="isAccepted">False if a dropped item is to return to its slot.</param>
    public void Offer(string text, bool isAccepted)
    {
        _text = text;
        AcceptsDrop = isAccepted;
        ShowText(text, isAccepted);
    }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave)
        {
            Stage.Current.Canvases.DragOffset = new Vector2(0, touch is { Kind: TouchKind.Enter, Dragged: not null } ? -DragLift : 0);
        }
        return base.OnTouch(touch);
    }

    /// <summary>Shows how many coins the item brings, or that it can't be sold.</summary>
    public void OfferToSell(ISlotHolder holder)
    {
        bool isForSale = holder.Item is { IsForSale: true, IsOnlyToolOfType: false };
        string coins = UITheme.FormatNumber(holder.Slot!.GetSellPrice(holder.Count));
        Offer(isForSale ? BagTexts.Sell.GetText(coins) : BagTexts.NotForSale, isForSale);
    }

    public void OfferToThrowAway(ISlotHolder holder)
    {
        bool isSpecial = holder.Item!.IsSpecial;
        Offer(isSpecial ? BagTexts.NotDiscardable : BagTexts.ThrowAway, !isSpecial);
    }

    protected abstract void ShowText(string text, bool isAccepted);

    private void OnDrop(ITouchable dragged)
    {
        if (dragged is not ISlotHolder { Slot: { Count: > 0 } slot } holder) return;
        if (AcceptsDrop)
        {
            _dropAction(slot, holder.Count);
            return;
        }
        GLOBAL.SoundLibrary.buttonError.PlaySound();
        (dragged as Element)?.Shake();
        // Repeats the text of the target, which the player may not have had time to read.
        SystemLocator.UISystem.ShowFeedback(_text, holder.Item!.Data.icon);
    }
}
