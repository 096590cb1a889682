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
    private const float MoveSeconds = 1.3f, PauseSeconds = 0.9f;

    // Part of the way on which the ghost image fades in, and fades out again.
    private const float FadeFraction = 0.15f;

    private readonly PlayerBagView _itemBar;
    private readonly Func<ItemSlotView, bool> _isTutorialItem;
    private readonly Func<Vector2?> _getTarget;
    private readonly bool _hasDropCallback;
    private readonly DropArea _dropArea = new() { Width = Length.Fill, Height = Length.Fill, IsVisible = false };
    private readonly Image _ghost = new() { Width = GhostSize, Height = GhostSize, Pivot = Anchor.Center, IsTouchable = false };

    // Time since the ghost image began to move.
    private float _ghostSeconds;
    private Vector2? _targetPosition;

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
    /// <param name="itemData">Kind of the item that the player shall use.</param>
    /// <param name="getTarget">Returns the world position where the item can be used, or null if it has no use now.</param>
    /// <param name="onDropped">Called with an item that is dropped over the village. If null, the objects there receive it.</param>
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
        ItemSlotView? tutorialSlot = _itemBar.Slots.FirstOrDefault(_isTutorialItem);
        var draggedSlot = Stage.Input.Dragged as ItemSlotView;
        bool isDragged = draggedSlot is not null && draggedSlot != Stage.Input.SelectedItem;
        _itemBar.MarkSelected();
        _dropArea.IsVisible = _hasDropCallback && draggedSlot is not null;
        foreach (ItemSlotView view in _itemBar.Slots) view.IsPulsing = view == tutorialSlot && !isDragged;
        _ghost.IsVisible = false;
        if (isDragged) _ghostSeconds = 0;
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
        if (_ghostSeconds == 0) _targetPosition = _getTarget();
        _ghostSeconds += Stage.DeltaSeconds;
        float progress = MathF.Min(1, _ghostSeconds / MoveSeconds);
        if (_ghostSeconds > MoveSeconds + PauseSeconds) _ghostSeconds = 0;
        _ghost.IsVisible = _targetPosition is not null;
        Vector2 start = Vector2.Transform(slot.Size / 2, slot.ToWindow);
        Vector2 end = Stage.World.View.ToPixels(_targetPosition ?? default);
        _ghost.Shift = Vector2.Lerp(start, end, Ease.InOut(progress)) / PixelsPerUnit;
        _ghost.Opacity = GhostOpacity * Math.Clamp(MathF.Min(progress, 1 - progress) / FadeFraction, 0, 1);
    }
}
