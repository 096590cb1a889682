using System.Numerics;
using actor;
using core;
using environment;
using item;
using userInterface;

namespace screens;

/// <summary>
/// Positions the item bar at the lower edge of the screen. It is partly hidden until the player points at it or walks by keys,
/// and fully hidden while the player character walks with no item selected. It moves sideways or shrinks to keep her, the doors
/// and the garden bed that the player aims at visible, and changes sides as rarely as possible.
/// </summary>
internal sealed class FloatingItemBar : Element
{
    // Visible height of the partly hidden bar. Shows most of each item, so that the player can point at the right one.
    private const float Peek = 88;

    // The bar shrinks in quarters if it doesn't fit beside the player character or a door. At three quarters it fits on either
    // side of her, so that it needn't change sides while the camera still follows.
    private const int Sizes = 4;
    private const float SmallestScale = 0.5f;

    // Distance from the left end to the middle of the slots, which is centred on the screen if nothing is in the way.
    private const float Middle = 526;
    private const float Edge = 28;

    // Offset that moves the bar out of the screen.
    private const float WayDown = 270;
    private const float GlideSeconds = 0.05f;

    // Free space around the feet of the player character, in world units.
    private const float HerSide = 0.9f;

    private readonly Stage _stage;
    private readonly FreeSpaceFinder _freeSpace;
    private readonly PlayerBagView _things;
    private Vector3 _place;

    public FloatingItemBar(UITheme theme)
    {
        _stage = theme.Stage;
        _freeSpace = new FreeSpaceFinder(_stage);
        _things = new PlayerBagView(theme);
        Anchor = Pivot = Anchor.BottomLeft;
        Children = [_things];
    }

    /// <summary>Whether the selling tutorial is active.</summary>
    public bool OffersToSell => _things.IsLesson;

    /// <summary>Shows the bar at its position at once, without sliding.</summary>
    public void Show()
    {
        _things.Set(SystemLocator.InventorySystem.BagSlots);
        bool learnsToSell = AdviceSystem.IsAllowed && Advice.HasFishToSell && !Advice.Find(AdviceTexts.Sell).IsKnown;
        _things.SetTutorial(learnsToSell ? static () => { } : null);
        MoveTo(FindPlace());
    }

    public void Hide() => _things.Unset();

    /// <summary>
    /// Moves the bar to its current position. Call every frame: doors move on the screen while the camera follows a street.
    /// </summary>
    public void Follow()
    {
        _things.MarkSelected();
        Vector3 goal = FindPlace(), way = goal - _place;
        bool isThere = MathF.Abs(way.X) + MathF.Abs(way.Y) + MathF.Abs(way.Z) * PlayerBagView.FixedWidth < 1;
        MoveTo(isThere ? goal : _place + way * (1 - MathF.Exp(-_stage.DeltaSeconds / GlideSeconds)));
    }

    /// <summary>Returns the distance from the left, the offset downwards, and the scale.</summary>
    private Vector3 FindPlace()
    {
        Rect room = FindRoom(out float scale);
        bool isOpen = _things.IsInUse || SystemLocator.InputService.IsWalkingByKeyboard || (IsPointedAt() && !_things.IsAiming);
        float down = IsGone() ? WayDown : isOpen ? 0 : room.Height - Peek;
        return new Vector3(room.X, down, scale);
    }

    private Rect FindRoom(out float scale)
    {
        KeepClear(GLOBAL.CurrentScene);
        Vector2 screen = _stage.Canvases.Size;
        for (int size = Sizes; ; size--)
        {
            scale = (float)size / Sizes;
            float width = PlayerBagView.FixedWidth * scale, height = PlayerBagView.FixedHeight * scale;
            var row = new Rect(Edge, screen.Y - height, screen.X - 2 * Edge, height);
            Rect usual = row with { X = screen.X / 2 - Middle * scale, Width = width };
            Rect wished = _freeSpace.IsFree(usual) ? usual : usual with { X = _place.X };
            if (_freeSpace.TryFind(wished, row, out Rect room) || scale <= SmallestScale) return room;
        }
    }

    private void KeepClear(SceneData place)
    {
        _freeSpace.Clear();
        if (GLOBAL.Player.Locomotion is { } walk) _freeSpace.Avoid(new Rect(walk.Position, default).Inset(-HerSide));
        foreach (PlaceDoor door in place.doors)
        {
            bool isLow = door.leads == DoorSide.Down; // other doors end above the bar
            if (!isLow || SystemLocator.EnvironmentSystem.GetGate(door.to) is not { } gate) continue;

            _freeSpace.Avoid(AreaOf(gate.Object.Foot, gate.Object.Get<Sprite>()!.TouchShape!));
        }
        // While a gardening item is dragged where it can't be used, the player may aim at another villager's garden bed. Where it
        // can be used, the bar is out of the way.
        if (!_things.IsInUse || _stage.Input.Dragged is not ISlotHolder { Item.Data: var thing } || !Gardener.CanUse(thing)) return;

        foreach (PlaceObject bed in place.layout!.things)
        {
            if (bed.IsBed) _freeSpace.Avoid(AreaOf(bed.Foot, bed.Outline));
        }
    }

    /// <summary>Returns the area that can be tapped.</summary>
    private static Rect AreaOf(Vector2 foot, Shape shape)
    {
        var ground = (Shape.Box)shape;
        var size = new Vector2(ground.Width, ground.Height);
        return new Rect(foot + ground.Middle - size / 2, size);
    }

    private void MoveTo(Vector3 place)
    {
        _place = place;
        Shift = new Vector2(place.X, place.Y);
        Scale = new Vector2(place.Z);
        _things.Opacity = place.Y < WayDown - 1 ? 1 : 0; // hides the drop targets above the bar
    }

    // Only the bar itself: right above it, the player may point at the pond.
    private bool IsPointedAt() => new Rect(default, Size).Contains(FromWindow(_stage.Input.Pointer));

    private bool IsGone()
    {
        InventorySystem hers = SystemLocator.InventorySystem;
        if (hers.Bag.IsEmpty && hers.Overflow.IsEmpty) return true;

        bool isInHand = _stage.Input.Chosen is not null; // the player has to see what the next tap would give away
        return GLOBAL.Player.Locomotion is { } walk && walk.Velocity != Vector2.Zero && !_things.IsAtWork && !isInHand;
    }
}
