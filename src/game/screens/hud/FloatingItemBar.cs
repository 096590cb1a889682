using System.Numerics;
using actor;
using core;
using environment;
using item;
using userInterface;

namespace screens;

/// <summary>
/// Positions the item bar at the lower edge of the screen. It is partly hidden until the player points at it or uses the keys, and
/// fully hidden while the player character walks with no item selected, or if there are no items. It moves sideways or shrinks to
/// keep her, the doors and the garden bed that the player aims at visible, and changes sides as rarely as possible.
/// </summary>
internal sealed class FloatingItemBar : Element
{
    // Visible height of the partly hidden bar. Shows most of each item, so that the player can point at the right one.
    private const float PeekHeight = 88;

    // The bar shrinks in quarters if it doesn't fit beside the player character or a door. At three quarters it fits on either
    // side of her, so that it needn't change sides while the camera still follows.
    private const int ScaleSteps = 4;
    private const float MinScale = 0.5f;

    // Distance from the left end to the middle of the slots, which is centred on the screen if nothing is in the way.
    private const float SlotsCenterX = 526;
    private const float ScreenMargin = 28;

    // Offset that moves the bar out of the screen.
    private const float HiddenOffsetY = 270;
    private const float SlideSeconds = 0.05f;

    // Free space around the feet of the player character, in world units.
    private const float PlayerRadius = 0.9f;

    private readonly Stage _stage;
    private readonly FreeSpaceFinder _freeSpace;
    private readonly PlayerBagView _itemBar;
    private Placement _placement;

    public FloatingItemBar(UITheme theme)
    {
        _stage = theme.Stage;
        _freeSpace = new FreeSpaceFinder(_stage);
        _itemBar = new PlayerBagView(theme);
        Anchor = Pivot = Anchor.BottomLeft;
        Children = [_itemBar];
    }

    /// <summary>Whether the selling tutorial is active.</summary>
    public bool IsSellingTutorial => _itemBar.IsSellingTutorial;

    /// <summary>Shows the bar at its position at once, without sliding.</summary>
    public void Show()
    {
        _itemBar.Set(SystemLocator.InventorySystem.BagSlots);
        bool isSellingTutorial = AdviceSystem.IsAllowed && Advice.HasFishToSell && !Advice.Find(AdviceTexts.Sell).IsKnown;
        // The callback has nothing to do: AdviceSystem ends the tutorial when an item has been sold.
        _itemBar.SetTutorial(isSellingTutorial ? static () => { } : null);
        MoveTo(FindPlacement());
    }

    public void Hide() => _itemBar.Unset();

    /// <summary>
    /// Moves the bar to its current position. Call every frame: doors move on the screen while the camera follows a street.
    /// </summary>
    public void UpdatePosition()
    {
        _itemBar.MarkSelected();
        Placement target = FindPlacement();
        float fraction = 1 - MathF.Exp(-_stage.DeltaSeconds / SlideSeconds);
        MoveTo(_placement.IsCloseTo(target) ? target : Placement.Lerp(_placement, target, fraction));
    }

    private Placement FindPlacement()
    {
        Rect bounds = FindFreeBounds(out float scale);
        bool isFullyVisible = _itemBar.IsSellAreaVisible || SystemLocator.InputService.IsWalkingByKeyboard
            || (IsPointedAt() && !_itemBar.IsDraggingUsableItem);
        float offsetY = isFullyVisible ? 0 : bounds.Height - PeekHeight;
        return new Placement(bounds.X, IsHidden() ? HiddenOffsetY : offsetY, scale);
    }

    /// <summary>Finds the position for the largest bar that fits.</summary>
    private Rect FindFreeBounds(out float scale)
    {
        UpdateAvoidedAreas(GLOBAL.CurrentScene);
        Vector2 screen = _stage.Canvases.Size;
        for (int step = ScaleSteps; ; step--)
        {
            scale = (float)step / ScaleSteps;
            float width = PlayerBagView.FixedWidth * scale, height = PlayerBagView.FixedHeight * scale;
            var screenRow = new Rect(ScreenMargin, screen.Y - height, screen.X - 2 * ScreenMargin, height);
            Rect centered = screenRow with { X = screen.X / 2 - SlotsCenterX * scale, Width = width };
            Rect preferred = _freeSpace.IsFree(centered) ? centered : centered with { X = _placement.X };
            if (_freeSpace.TryFind(preferred, screenRow, out Rect bounds) || scale <= MinScale) return bounds;
        }
    }

    private void UpdateAvoidedAreas(SceneData place)
    {
        _freeSpace.Clear();
        if (GLOBAL.Player.Locomotion is { } locomotion) _freeSpace.Avoid(new Rect(locomotion.Position, default).Inset(-PlayerRadius));
        foreach (PlaceDoor door in place.doors)
        {
            bool isLow = door.leads == DoorSide.Down; // other doors end above the bar
            if (!isLow || SystemLocator.EnvironmentSystem.GetGate(door.to) is not { } gate) continue;

            _freeSpace.Avoid(GetTouchArea(gate.Object.Position2D, gate.Object.Get<Sprite>()!.TouchShape!));
        }
        if (!IsAimingAtVillagersBed()) return;

        foreach (PlaceObject bed in place.layout!.things)
        {
            if (bed.IsPlantBed) _freeSpace.Avoid(GetTouchArea(bed.Foot, bed.TouchArea));
        }
    }

    /// <summary>
    /// Whether the player may be aiming at another villager's garden bed: a gardening item is dragged where it can't be used, so the
    /// bar stays visible.
    /// </summary>
    private bool IsAimingAtVillagersBed() => _itemBar.IsSellAreaVisible
        && _stage.Input.Dragged is ISlotHolder { Item.Data: var itemData }
        && Gardener.CanUse(itemData);

    /// <summary>Returns the area that can be tapped.</summary>
    private static Rect GetTouchArea(Vector2 foot, Shape shape)
    {
        var box = (Shape.Box)shape;
        var size = new Vector2(box.Width, box.Height);
        return new Rect(foot + box.Center - size / 2, size);
    }

    private void MoveTo(Placement placement)
    {
        _placement = placement;
        Shift = new Vector2(placement.X, placement.OffsetY);
        Scale = new Vector2(placement.Scale);
        _itemBar.Opacity = placement.OffsetY < HiddenOffsetY - 1 ? 1 : 0; // hides the drop targets above the bar
    }

    // Only the bar itself: right above it, the player may point at the pond.
    private bool IsPointedAt() => new Rect(default, Size).Contains(FromWindow(_stage.Input.Pointer));

    private bool IsHidden()
    {
        InventorySystem inventory = SystemLocator.InventorySystem;
        if (inventory.Bag.IsEmpty && inventory.Overflow.IsEmpty) return true;

        bool isWalking = GLOBAL.Player.Locomotion is { } locomotion && locomotion.Velocity != Vector2.Zero;
        bool isItemSelected = _stage.Input.SelectedItem is not null; // the player has to see what the next tap would give away
        return isWalking && !isItemSelected && !_itemBar.IsPlayerGardening;
    }

    /// <summary>Position and size of the bar.</summary>
    /// <param name="X">Distance from the left edge of the screen.</param>
    /// <param name="OffsetY">How far the bar is moved down, out of the screen.</param>
    /// <param name="Scale">1 for full size.</param>
    private readonly record struct Placement(float X, float OffsetY, float Scale)
    {
        /// <summary>Whether the difference is less than one unit on the screen.</summary>
        public bool IsCloseTo(Placement other) =>
            MathF.Abs(other.X - X) + MathF.Abs(other.OffsetY - OffsetY) + MathF.Abs(other.Scale - Scale) * PlayerBagView.FixedWidth < 1;

        public static Placement Lerp(Placement from, Placement to, float fraction) => new(
            float.Lerp(from.X, to.X, fraction), float.Lerp(from.OffsetY, to.OffsetY, fraction), float.Lerp(from.Scale, to.Scale, fraction));
    }
}
