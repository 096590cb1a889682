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
    private const float WaySeconds = 1.3f, RestSeconds = 0.9f, FadeShare = 0.15f;

    private readonly PlayerBagView _things;
    private readonly Func<ItemSlotView, bool> _isMeant;
    private readonly Func<Vector2?> _target;
    private readonly bool _isForSomebody;
    private readonly DropArea _village = new() { Width = Length.Fill, Height = Length.Fill, IsVisible = false };
    private readonly Image _ghost = new() { Width = GhostSize, Height = GhostSize, Pivot = Anchor.Middle, IsTouchable = false };
    private float _seconds;
    private Vector2? _goal;

    /// <param name="theme">The UI theme.</param>
    /// <param name="thing">The item to use.</param>
    /// <param name="target">Returns the world position where the item can be used, or null if it has no use now.</param>
    /// <param name="take">Called with an item that is dropped over the village. If null, the objects there receive it.</param>
    private TutorialItemBar(UITheme theme, ItemData thing, Func<Vector2?> target, Action<ITouchable>? take)
    {
        _isMeant = view => view.Item?.DataId == thing.id;
        _target = target;
        _isForSomebody = take is not null;
        _ghost.Source = thing.icon;
        _things = new PlayerBagView(theme) { X = X, IsForUse = true, IsForPlace = _ => _isForSomebody };
        _village.OnDropped += take;
        Order = CanvasOrders.Panels;
        TakesFocus = false;
        Children = [_village, _things, _ghost];
    }

    /// <summary>Shows the item bar. The caller has to destroy the returned object.</summary>
    public static SceneObject Show(ItemData thing, Func<Vector2?> target, Action<ITouchable>? take = null)
    {
        SceneObject place = GLOBAL.PersistentScene.Add("Tutorial item bar");
        place.Add(new TutorialItemBar(Stage.Current.Theme, thing, target, take));
        return place;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _things.Set(SystemLocator.InventorySystem.BagSlots);
        ShowTheRest();
    }

    protected override void OnUpdate()
    {
        ItemSlotView? meant = _things.Slots.FirstOrDefault(_isMeant), held = Stage.Input.Dragged as ItemSlotView;
        bool isDragged = held is not null && held != Stage.Input.Chosen;
        _things.MarkSelected();
        _village.IsVisible = _isForSomebody && held is not null;
        foreach (ItemSlotView view in _things.Slots) view.IsZoomOn = view == meant && !isDragged;
        _ghost.IsVisible = false;
        if (isDragged) _seconds = 0;
        else if (meant is not null) Lead(meant);
    }

    protected override void OnDisable()
    {
        _things.Unset();
        base.OnDisable();
    }

    /// <summary>
    /// Shows the items that were put aside for the cutscene in the free slots, as pictures that can't be used. Leaves out the
    /// item of the tutorial, since its stack is already there.
    /// </summary>
    private void ShowTheRest()
    {
        IEnumerable<ItemSlotView> free = _things.Slots.Where(static view => view.Item is null);
        int? learnt = _things.Slots.FirstOrDefault(_isMeant)?.Item?.DataId;
        var rest = SystemLocator.InventorySystem.PutAside.Where(piece => piece.DataId != learnt)
            .GroupBy(static piece => (piece.Data, piece.Quality));
        foreach ((ItemSlotView view, var stack) in free.Zip(rest).ToArray())
        {
            view.Unset();
            view.IsRemovable = false;
            view.Show(stack.Key.Data.icon, stack.Count() > 1 ? stack.Count() : 0, (int)stack.Key.Quality);
        }
    }

    private void Lead(ItemSlotView from)
    {
        if (_seconds == 0) _goal = _target();
        _seconds += Stage.DeltaSeconds;
        float share = MathF.Min(1, _seconds / WaySeconds);
        if (_seconds > WaySeconds + RestSeconds) _seconds = 0;
        _ghost.IsVisible = _goal is not null;
        Vector2 start = Vector2.Transform(from.Size / 2, from.ToWindow), end = Stage.World.View.ToPixels(_goal ?? default);
        _ghost.Shift = Vector2.Lerp(start, end, Ease.InOut(share)) / PixelsPerUnit;
        _ghost.Opacity = GhostOpacity * Math.Clamp(MathF.Min(share, 1 - share) / FadeShare, 0, 1);
    }
}
