using System.Numerics;
using core;
using item;
using userInterface;

namespace cutscene;

/// <summary>
/// The item bar in a tutorial for using an item. A ghost image of the item moves to its target again and again, until the player
/// drags the item.
/// </summary>
internal sealed class TutorialItemBar : Canvas
{
    // Centres the slots, since the bag button beside them is hidden.
    private const float X = -35;

    private const float GhostSize = 96, GhostOpacity = 0.75f;
    private const float MoveSeconds = 1.3f, PauseSeconds = 0.9f, FadeFraction = 0.15f;

    private readonly PlayerBagView _itemBar;
    private readonly Func<ItemSlotView, bool> _isTutorialItem;
    private readonly Func<Vector2?> _getTarget;
    private readonly bool _hasDropCallback;
    private readonly DropArea _dropArea = new() { Width = Length.Fill, Height = Length.Fill, IsVisible = false };
    private readonly Image _ghost = new() { Width = GhostSize, Height = GhostSize, Pivot = Anchor.Center, IsTouchable = false };
    private float _seconds;
    private Vector2? _targetPosition;

    /// <param name="theme">The UI theme.</param>
    /// <param name="itemData">The item to use.</param>
    /// <param name="getTarget">Returns the world position where the item can be used, or null if it has no use now.</param>
    /// <param name="onDropped">Called with an item that is dropped over the village. If null, the objects there receive it.</param>
    private TutorialItemBar(UITheme theme, ItemData itemData, Func<Vector2?> getTarget, Action<ITouchable>? onDropped)
    {
        _isTutorialItem = view => view.Item?.DataId == itemData.id;
        _getTarget = getTarget;
        _hasDropCallback = onDropped is not null;
        _ghost.Source = itemData.icon;
        _itemBar = new PlayerBagView(theme) { X = X, IsUsageTutorial = true, IsUsedHere = _ => _hasDropCallback };
        _dropArea.OnDropped += onDropped;
        Order = CanvasOrders.Panels;
        TakesFocus = false;
        Children = [_dropArea, _itemBar, _ghost];
    }

    /// <summary>Shows the item bar. The caller has to destroy the returned object.</summary>
    public static SceneObject Show(ItemData itemData, Func<Vector2?> getTarget, Action<ITouchable>? onDropped = null)
    {
        SceneObject root = GLOBAL.PersistentScene.Add("Tutorial item bar");
        root.Add(new TutorialItemBar(Stage.Current.Theme, itemData, getTarget, onDropped));
        return root;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _itemBar.Set(SystemLocator.InventorySystem.BagSlots);
        ShowStoredItems();
    }

    protected override void OnUpdate()
    {
        ItemSlotView? tutorialSlot = _itemBar.Slots.FirstOrDefault(_isTutorialItem), draggedSlot = Stage.Input.Dragged as ItemSlotView;
        bool isDragged = draggedSlot is not null && draggedSlot != Stage.Input.SelectedItem;
        _itemBar.MarkSelected();
        _dropArea.IsVisible = _hasDropCallback && draggedSlot is not null;
        foreach (ItemSlotView view in _itemBar.Slots) view.IsPulsing = view == tutorialSlot && !isDragged;
        _ghost.IsVisible = false;
        if (isDragged) _seconds = 0;
        else if (tutorialSlot is not null) AnimateGhost(tutorialSlot);
    }

    protected override void OnDisable()
    {
        _itemBar.Unset();
        base.OnDisable();
    }

    /// <summary>
    /// Shows the items that were put aside for the cutscene in the free slots, as pictures that can't be used. Leaves out the
    /// item of the tutorial, since its stack is already there.
    /// </summary>
    private void ShowStoredItems()
    {
        IEnumerable<ItemSlotView> freeSlots = _itemBar.Slots.Where(static view => view.Item is null);
        int? tutorialItemId = _itemBar.Slots.FirstOrDefault(_isTutorialItem)?.Item?.DataId;
        var storedStacks = SystemLocator.InventorySystem.StashedItems.Where(item => item.DataId != tutorialItemId)
            .GroupBy(static item => (item.Data, item.Quality));
        foreach ((ItemSlotView view, var stack) in freeSlots.Zip(storedStacks).ToArray())
        {
            view.Unset();
            view.IsRemovable = false;
            view.Show(stack.Key.Data.icon, stack.Count() > 1 ? stack.Count() : 0, (int)stack.Key.Quality);
        }
    }

    private void AnimateGhost(ItemSlotView slot)
    {
        if (_seconds == 0) _targetPosition = _getTarget();
        _seconds += Stage.DeltaSeconds;
        float progress = MathF.Min(1, _seconds / MoveSeconds);
        if (_seconds > MoveSeconds + PauseSeconds) _seconds = 0;
        _ghost.IsVisible = _targetPosition is not null;
        Vector2 start = Vector2.Transform(slot.Size / 2, slot.ToWindow), end = Stage.World.View.ToPixels(_targetPosition ?? default);
        _ghost.Shift = Vector2.Lerp(start, end, Ease.InOut(progress)) / PixelsPerUnit;
        _ghost.Opacity = GhostOpacity * Math.Clamp(MathF.Min(progress, 1 - progress) / FadeFraction, 0, 1);
    }
}
