/*
 * Plays the game through GameDriver and measures where the element floatingItemBar lies on the
 * screen. xUnit makes a new instance for each test, so the constructor begins a game in Area 1 and
 * Dispose ends it. Each test puts an apple into the bag, because an empty bag hides the bar, then
 * waits until the movement is over and reads BoundsOf(ItemBar). The bar and the screen are
 * measured in pixels, while the player's position is in world units and has to be converted before
 * the two are compared.
 */
using System.Numerics;
using actor;
using core;
using environment;
using static journeys.ScreenMeasures;
using static shared.ItemNames;

namespace journeys;

/// <summary>The item bar of the HUD: when it is visible, and that it covers nothing important.</summary>
public sealed class ItemBarTests : IDisposable
{
    // The item bar appears and disappears within this time.
    private const float SlideSeconds = 0.3f;

    private readonly GameDriver _driver = new();

    public ItemBarTests() => _driver.BeginGame().GoTo("Area 1");

    private Element ItemBar => _driver.Find<Element>("floatingItemBar");

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Item_bar_is_hidden_while_bag_is_empty()
    {
        Assert.False(IsItemBarVisible());

        _driver.AddToBag(Apple).Wait(SlideSeconds);
        Assert.True(IsItemBarVisible());
    }

    [Fact]
    public void Item_bar_hides_while_player_character_walks()
    {
        // The target must be so far away that the player character is still walking when the
        // second wait ends.
        _driver.AddToBag(Apple).Wait(SlideSeconds).TapWorld(GLOBAL.Player.Position - Vector2.UnitX * 4).Wait(SlideSeconds);
        Assert.False(IsItemBarVisible());

        _driver.WaitUntilStanding().Wait(SlideSeconds);
        Assert.True(IsItemBarVisible());
    }

    [Fact]
    public void Item_bar_moves_aside_for_player_character_at_lower_edge()
    {
        Vector2 lowerEdge = GLOBAL.Player.Position with { Y = 1 };
        _driver.AddToBag(Apple).WalkTo(lowerEdge).Wait(SlideSeconds);
        Assert.True(IsItemBarVisible());
        // The check before this one matters: a bar hidden below the screen would not contain the
        // character's point either.
        Assert.False(BoundsOf(ItemBar).Contains(_driver.Stage.World.View.ToPixels(lowerEdge)));

        _driver.GoTo("Rumah Ibu").Wait(SlideSeconds);
        Assert.True(IsItemBarVisible()); // beside the door and the character
    }

    [Fact]
    public void Item_bar_rises_only_when_pointer_is_over_it()
    {
        _driver.AddToBag(Apple);
        // The pointer goes to the corner first, so that barBounds describes the bar at rest.
        _driver.MovePointer(default).Wait(seconds: 0.5f);
        Rect barBounds = BoundsOf(ItemBar);
        Assert.Equal(barBounds.Y, TopWhenAt(barBounds.Y - 4), tolerance: 1);
        // Smaller Y is higher. With a resting top of 700, the pointer at 696 must leave it at 700,
        // and the pointer at 704 must lift it to 680 or less.
        Assert.InRange(TopWhenAt(barBounds.Y + 4), 0, barBounds.Y - 20);

        float TopWhenAt(float y)
        {
            _driver.MovePointer(new Vector2(barBounds.Center.X, y)).Wait(seconds: 0.5f);
            return BoundsOf(ItemBar).Y;
        }
    }

    [Fact]
    public void Item_bar_stays_on_one_side_of_player_character_and_returns_to_middle()
    {
        _driver.AddToBag(Apple);
        Vector2 initialPosition = GLOBAL.Player.Position;
        float defaultX = StandAt(initialPosition);
        var lowerEdge = new Vector2(36, 1);
        float shiftedX = StandAt(lowerEdge);
        Assert.NotEqual(defaultX, shiftedX, tolerance: 100);

        // Right, left, left and right again leads the character past its starting point to both
        // sides and back near to it.
        foreach (Key key in (Key[])[Key.D, Key.A, Key.A, Key.D])
        {
            _driver.HoldKey(key).Wait(seconds: 0.6f).ReleaseKey(key);
            // Ten samples cover the second after the key is released, in which the bar could still
            // change sides.
            for (int i = 0; i < 10; i++) Assert.Equal(shiftedX, CenterAfter(seconds: 0.1f), tolerance: 100);
        }
        Assert.Equal(defaultX, StandAt(initialPosition), tolerance: 1);

        float StandAt(Vector2 position)
        {
            GLOBAL.Player.Position = position;
            return CenterAfter(seconds: 2);
        }
        float CenterAfter(float seconds)
        {
            _driver.Wait(seconds);
            return BoundsOf(ItemBar).Center.X;
        }
    }

    [Fact]
    public void Item_bar_covers_no_exit_in_any_place()
    {
        _driver.AddToBag(Apple);
        foreach (SceneData place in _driver.Stage.Content.All<SceneData>().Where(place => place.layout is not null))
        {
            _driver.SetTime("11:00");
            if (place != GLOBAL.CurrentScene) _driver.FastTravelTo(place);
            foreach (PlaceDoor door in place.doors)
            {
                // Checks seven positions around the door, from 12 world units left of it to 12
                // right of it, in steps of 4.
                for (int offset = -12; offset <= 12; offset += 4) CheckFrom(door.at.X / WorldDrawable.DrawingUnits + offset);
            }
        }

        void CheckFrom(float x)
        {
            GLOBAL.Player.Position = new Vector2(x, 8);
            GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
            _driver.Wait(seconds: 0.1f);
            // The pointer rests on the middle of the bar, so the raised bar is checked, which
            // reaches higher than the resting one.
            _driver.MovePointer(Vector2.Transform(ItemBar.Size / 2, ItemBar.ToWindow)).Wait(seconds: 0.4f);

            Assert.True(IsItemBarVisible());
            Assert.InRange(ItemBar.Scale.X, 0.69f, 1); // large enough to read
            Rect barBounds = BoundsOf(ItemBar);
            Assert.DoesNotContain(GLOBAL.CurrentScene.doors, door => TapAreaOf(door).Overlaps(barBounds));
        }
    }

    [Fact]
    public void Items_and_bag_button_react_to_clicks_at_lower_screen_edge()
    {
        _driver.AddToBag(Apple);
        TapAtEdge("bag1");
        Assert.Equal(1, _driver.Find<Label>("overHead").Opacity);
        TapAtEdge("openBag");
        _driver.Find<Widget>("slot1");

        void TapAtEdge(string name)
        {
            _driver.MovePointer(Vector2.Zero).Wait(seconds: 0.5f);
            Rect bounds = BoundsOf(_driver.Find<Widget>(name));
            // Only X comes from the widget. Y is the last pixel row, where the pointer ends up
            // when a player pushes it against the edge.
            _driver.MovePointer(new Vector2(bounds.Center.X, _driver.Stage.Frame.Size.Y - 1)).Wait(seconds: 0.5f);
            _driver.PressPointer().ReleasePointer().Wait(seconds: 0.5f);
        }
    }

    /// <summary>
    /// Pixel Y grows downwards, so the bar counts as visible once its top edge is above the lower
    /// end of the frame: at a height of 720, a top of 719 is visible and 720 is not.
    /// </summary>
    private bool IsItemBarVisible() => BoundsOf(ItemBar).Y < _driver.Stage.Frame.Size.Y;

    /// <summary>Area of the screen, in pixels, in which a tap hits this door.</summary>
    private Rect TapAreaOf(PlaceDoor door)
    {
        SceneObject gate = SystemLocator.EnvironmentSystem.GetGate(door.to)!.Object;
        // The gate needs a sprite with a box as touch shape; with another shape, the cast throws.
        var box = (Shape.Box)gate.Get<Sprite>()!.TouchShape!;
        var size = new Vector2(box.Width, box.Height);
        // The box is laid around the gate's center: a size of 2 by 3 at (10, 4) starts at (9,
        // 2.5).
        return _driver.OnScreen(new Rect(GameDriver.CenterOf(gate) - size / 2, size));
    }
}
