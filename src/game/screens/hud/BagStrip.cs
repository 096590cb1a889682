using System.Numerics;
using actor;
using core;
using environment;
using item;
using userInterface;

namespace screens;

/// <summary>
/// Her things at hand, on the lower edge of the screen. They only look over it until she points at them, or walks by keys,
/// and are gone while she walks. Every way out they leave free, and herself, and the ground that she means with one of them: as long as
/// the middle is taken, they stay on the side where they are.
/// </summary>
internal sealed class BagStrip : Element
{
    // How much of it is seen then: most of each thing, and the pointer that has come for one finds it at the same place.
    private const float Peek = 88;

    // Beside her or a way out it may have to be smaller. By a quarter, it has room on either side of her, also while the view
    // still glides after her: so it need not change sides.
    private const int Sizes = 4;
    private const float SmallestScale = 0.5f;

    // From its left end to the middle of the tray. That lies in the middle of the screen when nothing is in the way.
    private const float Middle = 526;
    private const float Edge = 28;

    // Down over the edge of the screen.
    private const float WayDown = 270;
    private const float GlideSeconds = 0.05f;

    // What she needs around her feet, in the world.
    private const float HerSide = 0.9f;

    private readonly Stage _stage;
    private readonly Clearing _clearing;
    private readonly PlayerBagView _things;
    private Vector3 _place;

    public BagStrip(Kit kit)
    {
        _stage = kit.Stage;
        _clearing = new Clearing(_stage);
        _things = new PlayerBagView(kit);
        Anchor = Pivot = Anchor.BottomLeft;
        Children = [_things];
    }

    /// <summary>The coin to which she drags what she wants to sell lies over it.</summary>
    public bool OffersToSell => _things.IsLesson;

    /// <summary>Nobody has seen it elsewhere: it need not slide.</summary>
    public void Show()
    {
        _things.Set(SystemLocator.InventorySystem.BagSlots);
        bool learnsToSell = AdviceSystem.IsWelcome && Advice.HasFishToSell && !Advice.Find(AdviceTexts.Sell).IsKnown;
        _things.SetTutorial(learnsToSell ? static () => { } : null);
        MoveTo(FindPlace());
    }

    public void Hide() => _things.Unset();

    /// <summary>Comes every frame: along a street the ways out move past.</summary>
    public void Follow()
    {
        Vector3 goal = FindPlace(), way = goal - _place;
        bool isThere = MathF.Abs(way.X) + MathF.Abs(way.Y) + MathF.Abs(way.Z) * PlayerBagView.Wide < 1;
        MoveTo(isThere ? goal : _place + way * (1 - MathF.Exp(-_stage.DeltaSeconds / GlideSeconds)));
    }

    /// <summary>How far from the left, how far down, and how large.</summary>
    private Vector3 FindPlace()
    {
        Rect room = FindRoom(out float scale);
        bool isOpen = _things.IsInUse || SystemLocator.InputService.IsLedByKeys || (IsPointedAt() && !_things.IsAiming);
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
            float width = PlayerBagView.Wide * scale, height = PlayerBagView.High * scale;
            var row = new Rect(Edge, screen.Y - height, screen.X - 2 * Edge, height);
            Rect usual = row with { X = screen.X / 2 - Middle * scale, Width = width };
            Rect wished = _clearing.IsFree(usual) ? usual : usual with { X = _place.X };
            if (_clearing.TryFind(wished, row, out Rect room) || scale <= SmallestScale) return room;
        }
    }

    private void KeepClear(SceneData place)
    {
        _clearing.Clear();
        if (GLOBAL.Player.Locomotion is { } walk) _clearing.KeepClearOf(new Rect(walk.Position, default).Inset(-HerSide));
        foreach (PlaceDoor door in place.doors)
        {
            bool isLow = door.leads == DoorSide.Down; // all others end higher than the strip
            if (!isLow || SystemLocator.EnvironmentSystem.GetGate(door.to) is not { } gate) continue;

            _clearing.KeepClearOf(AreaOf(gate.Object.Foot, gate.Object.Get<Sprite>()!.TouchShape!));
        }
        // What belongs here lets it sink. Elsewhere she may mean the bed of somebody else.
        if (!_things.IsInUse || _stage.Input.Carried is not ISlotHolder { Item.Data: var thing } || !Gardener.CanUse(thing)) return;

        foreach (PlaceThing bed in place.layout!.things)
        {
            if (bed.IsBed) _clearing.KeepClearOf(AreaOf(bed.Foot, bed.Outline));
        }
    }

    /// <summary>Where it is tapped.</summary>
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
        _things.Opacity = place.Y < WayDown - 1 ? 1 : 0; // the signs above it would still look over the edge
    }

    // Right above it she may mean the pond.
    private bool IsPointedAt() => new Rect(default, Size).Contains(FromWindow(_stage.Input.Pointer));

    private bool IsGone()
    {
        InventorySystem hers = SystemLocator.InventorySystem;
        if (hers.Bag.IsEmpty && hers.Overflow.IsEmpty) return true; // nothing to see

        return GLOBAL.Player.Locomotion is { } walk && walk.Velocity != Vector2.Zero && !_things.IsAtWork;
    }
}
