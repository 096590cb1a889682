using System.Numerics;
using audio;
using core;
using userInterface;

namespace item;

/// <summary>A drop target that says what will happen to the dragged item.</summary>
internal abstract class LabelledDropArea : DropArea
{
    // Raises the dragged icon above the pointer, where it doesn't cover the text.
    private const float DragLift = 120;

    private readonly Action<InventorySlot, int> _dropAction;
    private string _text = "";

    /// <param name="dropAction">Called after a drop with the source slot and the number of items.</param>
    protected LabelledDropArea(Action<InventorySlot, int> dropAction)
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
        (_text, AcceptsDrop) = (text, isAccepted);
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
        SystemLocator.UISystem.ShowFeedback(_text, holder.Item!.Data.icon); // the player may have dropped the item before reading the text
    }
}

/// <summary>A drop target that is hidden until there is an item for it.</summary>
internal sealed class DropTag : LabelledDropArea
{
    private readonly TextButton _button;

    public DropTag(UITheme theme, string icon, Action<InventorySlot, int> dropAction) : base(dropAction)
    {
        _button = new TextButton(theme, "", icon)
        {
            Width = Length.Fill,
            Height = Length.Fill,
            Padding = new Edges(24, 0, 24, 12),
            LongStyle = theme.Text("button") with { Size = 34, LineHeight = 38 },
            Clicked = () => OnTouch(new Touch(TouchKind.Drop, default) { Dragged = Stage.Current.Input.Dragged }), // by key
        };
        IsVisible = false;
        Children = [_button];
    }

    protected override void ShowText(string text, bool isAccepted)
    {
        (_button.Text, _button.IsEnabled, IsVisible) = (text, isAccepted, true);
        this.PopUp();
    }
}

/// <summary>A drop target with a fixed place in a panel. It is highlighted while an accepted item is dragged over it.</summary>
internal sealed class DropPlace : LabelledDropArea
{
    private const float IconSize = 88;

    // Extends the hit area by half of the gap to the next target, so that no drop falls between them.
    private const float HitMargin = 8;

    private readonly UITheme _theme;
    private readonly string _icon, _defaultText;
    private readonly Image _iconImage;
    private readonly Image _background;
    private readonly Label _label;

    public DropPlace(UITheme theme, string icon, string text, Action<InventorySlot, int> dropAction) : base(dropAction)
    {
        (_theme, _icon, _defaultText) = (theme, icon, text);
        _iconImage = new Image(theme.Icon(icon)) { Width = IconSize, Height = IconSize };
        _label = new Label(text, theme.Text("answer")) { TextAlign = TextAlign.Center };
        _background = new Image(theme.Picture("drop"))
        {
            Width = Length.Fill,
            Height = Length.Fill,
            Align = Anchor.Center,
            IsTouchable = false,
            Children =
            [
                new Column
                {
                    Spacing = 8,
                    Align = Anchor.Top,
                    Children = [_iconImage, _label],
                },
            ],
        };
        Children = [_background];
    }

    /// <summary>Disables the target and shows a lock on it.</summary>
    public void Lock()
    {
        Offer(BagTexts.AvailableLater.GetText(_defaultText), isAccepted: false);
        _iconImage.Source = _theme.Icon("lock");
    }

    /// <summary>Resets text and icon after a drag.</summary>
    public void Reset()
    {
        _iconImage.Source = _theme.Icon(_icon);
        ShowText(_defaultText, isAccepted: true);
        _background.Source = _theme.Picture("drop");
    }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave)
        {
            _background.Source =
                _theme.Picture(touch is { Kind: TouchKind.Enter, Dragged: not null } && AcceptsDrop ? "drop-hover" : "drop");
        }
        return base.OnTouch(touch);
    }

    protected override bool HitTest(Vector2 point) => new Rect(default, Size).Inset(-HitMargin).Contains(point);

    protected override void ShowText(string text, bool isAccepted)
    {
        _label.Text = text;
        _background.Opacity = isAccepted ? 1 : UITheme.DisabledOpacity;
    }
}
