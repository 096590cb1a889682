using System.Numerics;
using audio;
using core;
using userInterface;

namespace item;

/// <summary>A drop target that says what will happen to the dragged item.</summary>
internal abstract class LabelledDropArea : DropArea
{
    // Raises the dragged icon above the pointer, where it doesn't cover the text.
    private const float Lift = 120;

    private readonly Action<InventorySlot, int> _take;
    private string _words = "";

    /// <param name="take">Called after a drop with the source slot and the number of items.</param>
    protected LabelledDropArea(Action<InventorySlot, int> take)
    {
        _take = take;
        OnDropped += Receive;
    }

    /// <summary>Whether the dragged item is accepted.</summary>
    public bool AcceptsDrop { get; private set; }

    /// <param name="words">Text on the target.</param>
    /// <param name="isWelcome">False if a dropped item is to return to its slot.</param>
    public void Offer(string words, bool isWelcome)
    {
        (_words, AcceptsDrop) = (words, isWelcome);
        Say(words, isWelcome);
    }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave)
        {
            Stage.Current.Canvases.DragOffset = new Vector2(0, touch is { Kind: TouchKind.Enter, Dragged: not null } ? -Lift : 0);
        }
        return base.OnTouch(touch);
    }

    /// <summary>Shows how many coins the item brings, or that it can't be sold.</summary>
    public void OfferToSell(ISlotHolder things)
    {
        bool isForSale = things.Item is { IsForSale: true, IsHerOnlyTool: false };
        string coins = UITheme.Number(things.Slot!.GetSellPrice(things.Count));
        Offer(isForSale ? BagTexts.Sell.GetText(coins) : BagTexts.TooDearToSell, isForSale);
    }

    public void OfferToThrowAway(ISlotHolder things)
    {
        bool isDear = things.Item!.IsDear;
        Offer(isDear ? BagTexts.TooDearToLose : BagTexts.ThrowAway, !isDear);
    }

    protected abstract void Say(string words, bool isWelcome);

    private void Receive(ITouchable thing)
    {
        if (thing is not ISlotHolder { Slot: { Count: > 0 } slot } things) return;
        if (AcceptsDrop)
        {
            _take(slot, things.Count);
            return;
        }
        GLOBAL.SoundLibrary.buttonError.PlaySound();
        (thing as Element)?.Shake();
        SystemLocator.UISystem.Answer(_words, things.Item!.Data.icon); // the player may have dropped the item before reading the text
    }
}

/// <summary>A drop target that is hidden until there is an item for it.</summary>
internal sealed class DropTag : LabelledDropArea
{
    private readonly TextButton _sign;

    public DropTag(UITheme theme, string icon, Action<InventorySlot, int> take) : base(take)
    {
        _sign = new TextButton(theme, "", icon)
        {
            Width = Length.Fill,
            Height = Length.Fill,
            Padding = new Edges(24, 0, 24, 12),
            LongStyle = theme.Text("button") with { Size = 34, LineHeight = 38 },
            Clicked = () => OnTouch(new Touch(TouchKind.Drop, default) { Dragged = Stage.Current.Input.Dragged }), // by key
        };
        IsVisible = false;
        Children = [_sign];
    }

    protected override void Say(string words, bool isWelcome)
    {
        (_sign.Text, _sign.IsEnabled, IsVisible) = (words, isWelcome, true);
        this.PopUp();
    }
}

/// <summary>A drop target with a fixed place in a panel. It is highlighted while an accepted item is dragged over it.</summary>
internal sealed class DropPlace : LabelledDropArea
{
    private const float IconSize = 88;

    // Extends the hit area by half of the gap to the next target, so that no drop falls between them.
    private const float Reach = 8;

    private readonly UITheme _theme;
    private readonly string _icon, _usual;
    private readonly Image _picture;
    private readonly Image _ground;
    private readonly Label _words;

    public DropPlace(UITheme theme, string icon, string words, Action<InventorySlot, int> take) : base(take)
    {
        (_theme, _icon, _usual) = (theme, icon, words);
        _picture = new Image(theme.Icon(icon)) { Width = IconSize, Height = IconSize };
        _words = new Label(words, theme.Text("answer")) { TextAlign = TextAlign.Middle };
        _ground = new Image(theme.Picture("drop"))
        {
            Width = Length.Fill,
            Height = Length.Fill,
            Align = Anchor.Middle,
            IsTouchable = false,
            Children =
            [
                new Column
                {
                    Spacing = 8,
                    Align = Anchor.Top,
                    Children = [_picture, _words],
                },
            ],
        };
        Children = [_ground];
    }

    /// <summary>Disables the target and shows a lock on it.</summary>
    public void Lock()
    {
        Offer(BagTexts.Later.GetText(_usual), isWelcome: false);
        _picture.Source = _theme.Icon("lock");
    }

    /// <summary>Resets text and icon after a drag.</summary>
    public void Rest()
    {
        _picture.Source = _theme.Icon(_icon);
        Say(_usual, isWelcome: true);
        _ground.Source = _theme.Picture("drop");
    }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave)
        {
            _ground.Source = _theme.Picture(touch is { Kind: TouchKind.Enter, Dragged: not null } && AcceptsDrop ? "drop-hover" : "drop");
        }
        return base.OnTouch(touch);
    }

    protected override bool HitTest(Vector2 point) => new Rect(default, Size).Inset(-Reach).Contains(point);

    protected override void Say(string words, bool isWelcome)
    {
        _words.Text = words;
        _ground.Opacity = isWelcome ? 1 : UITheme.OffOpacity;
    }
}
