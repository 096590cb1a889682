using System.Numerics;
using core;
using item;
using userInterface;

namespace environment;

/// <summary>
/// All that she could put into her house: what lies in her bag, and what she has put away. It is out of the way while she
/// holds something. A tap on its label lowers it, so that she gets at what stands behind it.
/// </summary>
internal sealed class StorageDrawer : Element
{
    private const float Wide = 1680, High = 390, LabelHeight = 84;
    private const float SlideSeconds = 0.2f;
    private const int Columns = 11, LeastRows = 2;
    private const float SlotsX = 56, SlotsY = 106;

    // Rings and stars stand out over the edges of their places.
    private const float Rim = 16;

    private readonly Kit _kit;
    private readonly Grid _places = new() { Columns = Columns, Spacing = 16 };
    private readonly List<ItemSlotView> _views = [];
    private bool _isLowered;
    private float _goal = High;

    public StorageDrawer(Kit kit)
    {
        _kit = kit;
        Anchor = Anchor.Bottom;
        Width = Wide;
        Height = High;
        Shift = new Vector2(0, High); // it comes up when it turns out that she has her hands free
        ScrollArea stacks = Stacks();
        Children =
        [
            new Image(kit.Piece("drawer")) { Anchor = Anchor.Bottom, Width = Length.Fill, Height = 362 },
            stacks,
            new Scroller(kit, stacks) { X = 1636, Y = SlotsY, Width = 12, Height = 264 },
            LabelToPull(),
        ];
    }

    /// <summary>She has tapped a stack.</summary>
    public Action<ItemSlotView>? Picked { get; init; }

    /// <summary>She drags something out of it.</summary>
    public Action<ItemSlotView>? Taken { get; init; }

    /// <summary>She has let go of what she has dragged out.</summary>
    public Action? LetGo { get; init; }

    private static InventorySystem Hers => SystemLocator.InventorySystem;

    /// <summary>Looks again at what there is.</summary>
    public void Refresh()
    {
        IEnumerable<InventorySlot> atHand = Hers.Bag.Stacks.Where(static slot => slot.Items[0] is HouseItem);
        InventorySlot[] slots = [.. atHand, .. Hers.Storage.Stacks];
        int rows = Math.Max(LeastRows, (slots.Length + Columns - 1) / Columns);
        while (_views.Count < rows * Columns) _views.Add(_places.Add(NewView($"stored{_views.Count + 1}")));
        for (int i = 0; i < _views.Count; i++)
        {
            _views[i].IsVisible = i < rows * Columns;
            if (i < slots.Length) _views[i].Set(slots[i]);
            else _views[i].Unset();
        }
    }

    /// <summary>Another piece of this, if there is one.</summary>
    public HouseItem? Find(GridObjectData data) =>
        _views.Find(view => view.Item?.Data == data)?.Item as HouseItem;

    public void Unset() => _views.ForEach(static view => view.Unset());

    /// <param name="isNeeded">Not while she holds something.</param>
    public void Slide(bool isNeeded)
    {
        float goal = !isNeeded ? High : _isLowered ? High - LabelHeight : 0;
        if (goal == _goal) return;

        _goal = goal;
        TweenRunner tweens = _kit.Stage.Tweens;
        tweens.Stop(this);
        tweens.Run(Shift.Y, goal, SlideSeconds, down => Shift = new Vector2(0, down)).With(Ease.Out).Named(this);
    }

    private ScrollArea Stacks() => new()
    {
        X = SlotsX - Rim,
        Y = SlotsY - Rim,
        Padding = new Edges(Rim, Rim, Rim, 0),
        Width = Wide - 2 * (SlotsX - Rim),
        Height = High - SlotsY + Rim,
        Children = [_places],
    };

    private UIButton LabelToPull() => new()
    {
        Name = "drawer",
        Anchor = Anchor.Top,
        Height = LabelHeight,
        Look = _kit.Look("drawer-label"),
        Padding = _kit.Inside("drawer-label"),
        Sound = ButtonSound.Open,
        Clicked = Lower,
        Children = [new Label(HomeTexts.Storage, _kit.Text("button"))],
    };

    private void Lower()
    {
        _isLowered = !_isLowered;
        Slide(isNeeded: true);
    }

    private ItemSlotView NewView(string name)
    {
        var view = new ItemSlotView(_kit) { Name = name, HangsOnPointer = false, Dropped = null };
        view.Clicked = () => Picked?.Invoke(view);
        view.OnBeginDragEvent += taken => Taken?.Invoke(taken);
        view.OnEndDragEvent += _ => LetGo?.Invoke();
        return view;
    }
}
