using System.Numerics;
using userInterface;

namespace item;

/// <summary>
/// Pop-up that splits a stack in two after a long press. Each part can be dragged away. Until it is dropped, the whole stack
/// stays in its slot, so closing the pop-up loses nothing.
/// </summary>
internal sealed class SplitBox : Element
{
    // The tip of the box points at the slot, from a little below.
    private const float TipX = 208;
    private const float Gap = 12;

    // The width includes the close button on the corner, which has to stay on the screen.
    private const float BoxWidth = 480, ScreenWidth = 1920;

    private const float ArrowScale = 92 / 104f;

    private readonly Image _box;
    private readonly Part _left;
    private readonly Part _right;
    private ItemSlotView? _source;

    /// <param name="theme">The UI theme.</param>
    /// <param name="lifted">Called when the player starts to drag a part.</param>
    /// <param name="putDown">Called when that drag ends.</param>
    public SplitBox(UITheme theme, Action<ISlotHolder> lifted, Action putDown)
    {
        IconButton Arrow(string icon, string name, float y, Action move) =>
            new(theme, icon) { Name = name, X = 174, Y = y, Scale = new Vector2(ArrowScale), Pivot = Anchor.TopLeft, Clicked = move };

        (_left, _right) = (NewPart(theme, "leftPart", 28, lifted, putDown), NewPart(theme, "rightPart", 284, lifted, putDown));
        _box = new Image(theme.Picture("split"))
        {
            Width = 440, // without the close button, which extends beyond the edge
            Height = 264,
            Children =
            [
                _left,
                _right,
                Arrow("back", "toLeft", y: 44, () => Move(1)),
                Arrow("forward", "toRight", y: 144, () => Move(-1)),
                new CloseButton(theme, Close) { Name = "closeSplit", Anchor = Anchor.TopLeft, X = 384, Y = -4 },
            ],
        };
        Width = Length.Fill;
        Height = Length.Fill;
        IsVisible = false;
        Children = [new Button { Name = "besideSplit", Width = Length.Fill, Height = Length.Fill, Clicked = Close }, _box];
    }

    /// <summary>Does nothing for a single item.</summary>
    public void Open(ItemSlotView held)
    {
        if (held.Slot is not { Count: > 1 } slot) return;

        Close();
        _source = held;
        Rect place = held.SeenFrom(this);
        _box.X = MathF.Min(place.Middle.X - TipX, ScreenWidth - BoxWidth);
        _box.Y = place.Bottom + Gap;
        Divide((slot.Count + 1) / 2);
        held.IsDivided = IsVisible = true;
        Opacity = 1;
        ButtonSound.Success.Play();
    }

    public void Close()
    {
        _source?.IsDivided = false;
        _source = null;
        IsVisible = false;
    }

    private Part NewPart(UITheme theme, string name, float x, Action<ISlotHolder> lifted, Action putDown)
    {
        void Lift(Part part)
        {
            Opacity = 0; // excludes the pop-up from hit tests, so that the part can be dropped on the slots below it
            lifted(part);
        }
        void PutDown()
        {
            putDown();
            Close();
        }
        return new Part(theme, Lift, PutDown) { Name = name, X = x, Y = 76 };
    }

    private void Move(int toLeft)
    {
        int left = _left.Count + toLeft;
        if (left >= 0 && left <= _source!.Slot!.Count) Divide(left);
    }

    private void Divide(int left)
    {
        InventorySlot slot = _source!.Slot!;
        _left.Set(slot, left);
        _right.Set(slot, slot.Count - left);
    }

    private sealed class Part : ItemSlot, ISlotHolder
    {
        private readonly Action<Part> _lifted;

        public Part(UITheme theme, Action<Part> lifted, Action putDown) : base(theme)
        {
            _lifted = lifted;
            Released = _ => putDown();
        }

        public InventorySlot? Slot { get; private set; }
        public IItem? Item => Slot is { Count: > 0 } slot ? slot.Items[^1] : null;
        public int Count { get; private set; }

        public void Set(InventorySlot slot, int count)
        {
            (Slot, Count) = (slot, count);
            Show(count > 0 ? slot.Icon : null, count > 1 ? count : 0, count > 0 ? (int)slot.Quality : 0);
        }

        public override bool OnTouch(in Touch touch)
        {
            if (!base.OnTouch(touch)) return false;

            if (touch.Kind == TouchKind.DragStart) _lifted(this);
            return true;
        }
    }
}
