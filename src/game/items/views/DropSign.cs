using audio;
using core;
using userInterface;

namespace item;

/// <summary>Comes up while she drags something, and says what becomes of it when she lets go of it here.</summary>
internal sealed class DropSign : DropArea
{
    private readonly TextButton _sign;
    private readonly Action<InventorySlot> _take;

    public DropSign(Kit kit, string icon, Action<InventorySlot> take)
    {
        _take = take;
        _sign = new TextButton(kit, "", icon) { Width = Length.Fill, Height = Length.Fill, Padding = new Edges(24, 0, 24, 12) };
        IsVisible = false;
        Children = [_sign];
        OnDropped += Receive;
    }

    /// <param name="words">What it says.</param>
    /// <param name="isWelcome">If not, the thing goes home when she drops it here.</param>
    public void Offer(string words, bool isWelcome)
    {
        (_sign.Text, _sign.IsEnabled, IsVisible) = (words, isWelcome, true);
        this.PopUp();
    }

    private void Receive(ITouchable thing)
    {
        if (thing is not ISlotHolder { Slot: { Count: > 0 } slot }) return;
        if (_sign.IsEnabled)
        {
            _take(slot);
            return;
        }
        GLOBAL.SoundLibrary.buttonError.PlaySound();
        (thing as Element)?.Shake();
    }
}
