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

    // Makes the arrow buttons 92 instead of 104 units wide.
    private const float ArrowScale = 92 / 104f;

    private readonly Image _box;
    private readonly Part _left;
    private readonly Part _right;
    private ItemSlotView? _source;

    /// <param name="theme">The UI theme.</param>
    /// <param name="onDragStarted">Called when the player starts to drag a part.</param>
    /// <param name="onDragEnded">Called when that drag ends.</param>
    public SplitBox(UITheme theme, Action<ISlotHolder> onDragStarted, Action onDragEnded)
    {
        IconButton Arrow(string icon, string name, float y, Action move) =>
            new(theme, icon) { Name = name, X = 174, Y = y, Scale = new Vector2(ArrowScale), Pivot = Anchor.TopLeft, Clicked = move };

        _left = NewPart(theme, "leftPart", 28, onDragStarted, onDragEnded);
        _right = NewPart(theme, "rightPart", 284, onDragStarted, onDragEnded);
        _box = new Image(theme.Picture("split"))
        {
            Width = 440, // without the close button, which extends beyond the edge
            Height = 264,
            Children =
            [
                _left,
                _right,
                Arrow("back", "toLeft", y: 44, () => MoveToLeft(1)),
                Arrow("forward", "toRight", y: 144, () => MoveToLeft(-1)),
                new CloseButton(theme, Close) { Name = "closeSplit", Anchor = Anchor.TopLeft, X = 384, Y = -4 },
            ],
        };
        Width = Length.Fill;
        Height = Length.Fill;
        IsVisible = false;
        Children = [new Button { Name = "besideSplit", Width = Length.Fill, Height = Length.Fill, Clicked = Close }, _box];
    }

    /// <summary>Does nothing for a single item.</summary>
    public void Open(ItemSlotView pressedView)
    {
        if (pressedView.Slot is not { Count: > 1 } slot) return;

        Close();
        _source = pressedView;
        Rect sourceBounds = pressedView.BoundsIn(this);
        _box.X = MathF.Min(sourceBounds.Center.X - TipX, ScreenWidth - BoxWidth);
        _box.Y = sourceBounds.Bottom + Gap;
        SetParts((slot.Count + 1) / 2);
        pressedView.IsSplit = IsVisible = true;
        Opacity = 1;
        ButtonSound.Success.Play();
    }

    public void Close()
    {
        _source?.IsSplit = false;
        _source = null;
        IsVisible = false;
    }

    private Part NewPart(UITheme theme, string name, float x, Action<ISlotHolder> onDragStarted, Action onDragEnded)
    {
        void BeginDrag(Part part)
        {
            Opacity = 0; // excludes the pop-up from hit tests, so that the part can be dropped on the slots below it
            onDragStarted(part);
        }
        void EndDrag()
        {
            onDragEnded();
            Close();
        }
        return new Part(theme, BeginDrag, EndDrag) { Name = name, X = x, Y = 76 };
    }

    /// <summary>Moves items from the right part to the left one, or back if <paramref name="count"/> is negative.</summary>
    private void MoveToLeft(int count)
    {
        int leftCount = _left.Count + count;
        if (leftCount >= 0 && leftCount <= _source!.Slot!.Count) SetParts(leftCount);
    }

    private void SetParts(int leftCount)
    {
        InventorySlot slot = _source!.Slot!;
        _left.Set(slot, leftCount);
        _right.Set(slot, slot.Count - leftCount);
    }

    private sealed class Part : ItemSlot, ISlotHolder
    {
        private readonly Action<Part> _onDragStarted;

        public Part(UITheme theme, Action<Part> onDragStarted, Action onDragEnded) : base(theme)
        {
            _onDragStarted = onDragStarted;
            Released = _ => onDragEnded();
        }

        public InventorySlot? Slot { get; private set; }
        public IItem? Item => Slot is { Count: > 0 } slot ? slot.Items[^1] : null;
        public int Count { get; private set; }

        public void Set(InventorySlot slot, int count)
        {
            Slot = slot;
            Count = count;
            this.ShowStack(slot, count);
        }

        public override bool OnTouch(in Touch touch)
        {
            if (!base.OnTouch(touch)) return false;

            if (touch.Kind == TouchKind.DragStart) _onDragStarted(this);
            return true;
        }
    }
}
