using System.Numerics;
using actor;
using core;
using environment;
using item;
using userInterface;

namespace screens;

/// <summary>
/// Her things at hand, on the lower edge of the screen. They only look over it until the pointer comes near, leave every
/// way out free, and are gone while she walks and where she would be behind them.
/// </summary>
internal sealed class BagStrip : Element
{
    // How much of it is seen then: most of each thing, and the pointer that has come for one finds it at the same place.
    private const float Peek = 88;

    // Beside a way out it may have to be smaller than it is drawn, by one or several of so many steps.
    private const int Sizes = 20;
    private const float SmallestScale = 0.5f;

    // From its left end to the middle of the tray. That lies in the middle of the screen when nothing is in the way.
    private const float Middle = 526;
    private const float Edge = 28;

    // Down over the edge of the screen.
    private const float WayDown = 270;
    private const float GlideSeconds = 0.05f;

    // Whoever stands lower than this on the screen would be behind it, unless she stands beside it.
    private const float Room = 232, HerSide = 60;

    private const float NearDistance = 24;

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
        float down = IsInTheWay(room) ? WayDown : _things.IsInUse || IsPointerNear() ? 0 : room.Height - Peek;
        return new Vector3(room.X, down, scale);
    }

    private Rect FindRoom(out float scale)
    {
        _clearing.Clear();
        foreach (PlaceDoor door in GLOBAL.CurrentScene.doors)
        {
            bool isLow = door.leads == DoorSide.Down; // all others end higher than the strip
            if (isLow && SystemLocator.EnvironmentSystem.GetGate(door.to) is { } gate) _clearing.KeepClearOf(AreaOf(gate));
        }

        Vector2 screen = _stage.Canvases.Size;
        for (int size = Sizes; ; size--)
        {
            scale = (float)size / Sizes;
            float width = PlayerBagView.Wide * scale, height = PlayerBagView.High * scale;
            var row = new Rect(Edge, screen.Y - height, screen.X - 2 * Edge, height);
            bool isFree = _clearing.TryFind(row with { X = screen.X / 2 - Middle * scale, Width = width }, row, out Rect room);
            if (isFree || scale <= SmallestScale) return room;
        }
    }

    /// <summary>Where it is tapped.</summary>
    private static Rect AreaOf(SceneGate gate)
    {
        var ground = (Shape.Box)gate.Object.Get<Sprite>()!.TouchShape!;
        var size = new Vector2(ground.Width, ground.Height);
        return new Rect(gate.Object.Foot + ground.Middle - size / 2, size);
    }

    private void MoveTo(Vector3 place)
    {
        _place = place;
        Shift = new Vector2(place.X, place.Y);
        Scale = new Vector2(place.Z);
        _things.Opacity = place.Y < WayDown - 1 ? 1 : 0; // the signs above it would still look over the edge
    }

    private bool IsPointerNear() => new Rect(default, Size).Inset(-NearDistance).Contains(FromWindow(_stage.Input.Pointer));

    private bool IsInTheWay(Rect room)
    {
        InventorySystem hers = SystemLocator.InventorySystem;
        if (hers.Bag.IsEmpty && hers.Overflow.IsEmpty) return true; // nothing to see
        if (GLOBAL.Player.Locomotion is not { } walk) return false;

        Vector2 feet = _stage.Canvases.PointOver(walk.Position);
        bool isBehind = feet.Y > _stage.Canvases.Size.Y - Room && feet.X > room.X - HerSide && feet.X < room.Right + HerSide;
        return (walk.Velocity != Vector2.Zero && !_things.IsAtWork) || isBehind;
    }
}
