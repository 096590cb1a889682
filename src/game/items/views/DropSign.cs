using System.Numerics;
using audio;
using core;
using userInterface;

namespace item;

/// <summary>While she drags something, it says what becomes of it when she lets go of it here.</summary>
internal abstract class DropSign : DropArea
{
    // What she drags hangs so far above the pointer here: it would lie on the words.
    private const float Lift = 120;

    private readonly Action<InventorySlot, int> _take;
    private string _words = "";

    /// <param name="take">Gets what she has let go here: the slot it came from, and how much of it.</param>
    protected DropSign(Action<InventorySlot, int> take)
    {
        _take = take;
        OnDropped += Receive;
    }

    /// <summary>It takes what she drags now.</summary>
    public bool IsWelcome { get; private set; }

    /// <param name="words">What it says.</param>
    /// <param name="isWelcome">If not, the thing goes home when she drops it here.</param>
    public void Offer(string words, bool isWelcome)
    {
        (_words, IsWelcome) = (words, isWelcome);
        Say(words, isWelcome);
    }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave)
        {
            Stage.Current.Canvases.CarriedShift = new Vector2(0, touch is { Kind: TouchKind.Enter, Carried: not null } ? -Lift : 0);
        }
        return base.OnTouch(touch);
    }

    /// <summary>Offers her what a thing brings if she sells it.</summary>
    public void OfferToSell(ISlotHolder things)
    {
        bool isForSale = things.Item is { IsForSale: true, IsHerOnlyTool: false };
        string coins = Kit.Number(things.Slot!.GetSellPrice(things.Count));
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
        if (IsWelcome)
        {
            _take(slot, things.Count);
            return;
        }
        GLOBAL.SoundLibrary.buttonError.PlaySound();
        (thing as Element)?.Shake();
        SystemLocator.UISystem.Answer(_words, things.Item!.Data.icon); // she may have let go before she has read it
    }
}

/// <summary>One that only comes up when she drags something.</summary>
internal sealed class DropTag : DropSign
{
    private readonly TextButton _sign;

    public DropTag(Kit kit, string icon, Action<InventorySlot, int> take) : base(take)
    {
        _sign = new TextButton(kit, "", icon)
        {
            Width = Length.Fill,
            Height = Length.Fill,
            Padding = new Edges(24, 0, 24, 12),
            Clicked = () => OnTouch(new Touch(TouchKind.Drop, default) { Carried = Stage.Current.Input.Carried }), // also by a key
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

/// <summary>One that has its place in a panel. It lights up under what she drags.</summary>
internal sealed class DropPlace : DropSign
{
    private const float IconSize = 88;

    // Half of what lies between it and the next one: nothing falls between them.
    private const float Reach = 8;

    private readonly Kit _kit;
    private readonly string _icon, _usual;
    private readonly Image _picture;
    private readonly Image _ground;
    private readonly Label _words;

    public DropPlace(Kit kit, string icon, string words, Action<InventorySlot, int> take) : base(take)
    {
        (_kit, _icon, _usual) = (kit, icon, words);
        _picture = new Image(kit.Icon(icon)) { Width = IconSize, Height = IconSize };
        _words = new Label(words, kit.Text("answer")) { TextAlign = TextAlign.Middle };
        _ground = new Image(kit.Piece("drop"))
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

    /// <summary>Nothing can be dropped here for now, and it looks so.</summary>
    public void Lock()
    {
        Offer(BagTexts.Later.GetText(_usual), isWelcome: false);
        _picture.Piece = _kit.Icon("lock");
    }

    /// <summary>She drags nothing any more.</summary>
    public void Rest()
    {
        _picture.Piece = _kit.Icon(_icon);
        Say(_usual, isWelcome: true);
        _ground.Piece = _kit.Piece("drop");
    }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave)
        {
            _ground.Piece = _kit.Piece(touch is { Kind: TouchKind.Enter, Carried: not null } && IsWelcome ? "drop-hover" : "drop");
        }
        return base.OnTouch(touch);
    }

    protected override bool Covers(Vector2 point) => new Rect(default, Size).Inset(-Reach).Contains(point);

    protected override void Say(string words, bool isWelcome)
    {
        _words.Text = words;
        _ground.Opacity = isWelcome ? 1 : Kit.OffOpacity;
    }
}
