using System.Numerics;
using core;
using item;
using userInterface;

namespace cutscene;

/// <summary>
/// Her things on the lower edge of the screen, while she learns where one of them goes. A pale copy of it goes there ahead,
/// again and again, until she takes it herself.
/// </summary>
internal sealed class LessonStrip : Canvas
{
    // The tray lies in the middle, and not the whole strip with its bag.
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

    /// <param name="kit">Draws it.</param>
    /// <param name="thing">What she learns to use.</param>
    /// <param name="target">Where it goes, in the world: asked anew each time. Null when it is of no use just now.</param>
    /// <param name="take">Gets whatever she lets go over the village. Without it, that is for whoever is there.</param>
    private LessonStrip(Kit kit, ItemData thing, Func<Vector2?> target, Action<ITouchable>? take)
    {
        _isMeant = view => view.Item?.DataId == thing.id;
        _target = target;
        _isForSomebody = take is not null;
        _ghost.Piece = thing.icon;
        _things = new PlayerBagView(kit) { X = X, IsForUse = true, IsForPlace = _ => _isForSomebody };
        _village.OnDropped += take;
        Order = CanvasOrders.Panels;
        TakesFocus = false;
        Children = [_village, _things, _ghost];
    }

    /// <summary>Puts it up. Whoever does so takes it off again.</summary>
    public static SceneObject Show(ItemData thing, Func<Vector2?> target, Action<ITouchable>? take = null)
    {
        SceneObject place = GLOBAL.PersistentScene.Add("Lesson strip");
        place.Add(new LessonStrip(Stage.Current.Kit, thing, target, take));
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
        ItemSlotView? meant = _things.Slots.FirstOrDefault(_isMeant), held = Stage.Input.Carried as ItemSlotView;
        bool isDragged = held is not null && held != Stage.Input.Chosen;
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
    /// What the scene has put aside is only seen: she has not lost it, and uses none of it by mistake. Of what she learns to use
    /// there is one pile: a second would lie dead beside it.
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
            view.IsLoose = false;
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
