/*
 * Plays the game through a GameDriver and checks the guides of the DirectionGuidePool: which place
 * they lead to next, when they pause or end, and where pin and label are on the screen. Each test
 * begins a new game in the mother's house. Set returns a loan whose Item is the guide, or null
 * once it has ended; Current is the next place on the way and Goal the last. Guides react as game
 * time passes, so tests wait before they look. In the world y grows upwards, in the window
 * downwards, so positions are converted before they are compared.
 */
using System.Numerics;
using core;
using cutscene;
using environment;
using time;
using tovarine.util;
using userInterface;

namespace actor.tests;

/// <summary>The guide that leads the player from door to door, and where its pin is on the screen.</summary>
public sealed class DirectionGuideTests : IDisposable
{
    // Names of elements on the screen.
    private const string GuideLabel = "guideLabel", FloatingText = "overHead";

    private const string SellItems = "Jual barang";

    // Until the player character and the HUD are at rest, and the pin has faded in.
    private const float SecondsUntilStill = 4;

    /// <summary>
    /// The day after Monday the 8th, on which the cafe is closed.
    /// </summary>
    private static readonly Date s_tuesday = new(9, Month.Jan, 1);

    private readonly GameDriver _driver = new();
    private readonly List<string> _arrivals = [];

    public DirectionGuideTests() => _driver.BeginGame();

    // The mother's house, where the game begins, opens onto the lane. The food stall is in the lane, too.
    private SceneData Lane => _driver.Place("Area 1");
    private SceneData Stall => _driver.Place("Warteg");

    /// <summary>
    /// Searched anew at each use. Single throws unless exactly one guide is active, so this suits
    /// only tests with one guide on show.
    /// </summary>
    private Element GuideElement => _driver.Stage.Persistent.Roots
        .Single(static sceneObject => sceneObject is { Name: "Direction guide", IsActive: true }).Get<Canvas>()!.Children[0];

    /// <summary>
    /// The origin of the guide's element, in pixels of the window.
    /// </summary>
    private Vector2 PinPosition => Vector2.Transform(Vector2.Zero, GuideElement.ToWindow);

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Guide_leads_from_door_to_door()
    {
        Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(Stall, releaseOnArrival: true);
        // The goal is the stall, but Current names only the next door, which leads to the lane.
        Assert.Equal(Lane, guide.Item?.Current);

        _driver.GoTo("Area 1");
        Assert.Equal(Stall, guide.Item?.Current);
    }

    [Fact]
    public void Guide_ends_at_its_target_point_but_not_at_the_same_point_of_another_place()
    {
        Vector2 counter = Stall.defaultSpawnPosition;
        Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(Stall, counter,
            releaseOnArrival: true, arrivalDistance: 1, () => _arrivals.Add("at the counter"));
        _driver.GoTo("Area 1");
        // The same coordinates as the counter, but in the lane: the guide must compare the place
        // as well as the point.
        GLOBAL.Player.Position = counter;
        _driver.Wait(seconds: 0.5f).GoTo("Warteg");
        Assert.Empty(_arrivals);

        // Set explicitly, so that the result does not depend on where she stands after coming in.
        GLOBAL.Player.Position = counter;
        _driver.Wait(seconds: 0.5f);
        Assert.Equal(["at the counter"], _arrivals);
        Assert.Null(guide.Item);
    }

    [Fact]
    public void Guide_pin_hangs_above_the_target_door_indoors()
    {
        DirectionGuidePool.Set(Lane, releaseOnArrival: true);
        _driver.Wait(seconds: 0.1f);

        Vector2 door = _driver.Stage.World.View.ToPixels(GameDriver.CenterOf(_driver.Gate("Area 1")));
        // Straight above the door to within a pixel, and at most 100 pixels higher.
        Assert.InRange(MathF.Abs(PinPosition.X - door.X), 0, 1);
        Assert.InRange(door.Y - PinPosition.Y, 0, 100);
    }

    [Fact]
    public void Tap_on_the_guide_pin_over_a_door_leads_through_it()
    {
        DirectionGuidePool.Set(Lane, releaseOnArrival: true);
        // The tap is aimed at the pin, not at the door, and has to take effect on what the pin
        // marks.
        _driver.Wait(SecondsUntilStill).TapWorld(_driver.Stage.World.PointAt(PinPosition)).WaitForArrival("Area 1");
    }

    [Fact]
    public void Tap_on_the_guide_pin_over_a_villager_begins_a_dialogue()
    {
        _driver.GoTo("Area 1");
        WorldNpcActor villager = GameDriver.Villager("Mang Pepeng");
        DirectionGuidePool.Set(villager);
        // Out of the villager's way, but near enough for him to be on the screen.
        GLOBAL.Player.Position = villager.Position - new Vector2(4, 0);
        _driver.Wait(SecondsUntilStill).TapWorld(_driver.Stage.World.PointAt(PinPosition)).WaitFor<Widget>("talk");
    }

    [Fact]
    public void Guide_pin_follows_the_villager_that_it_marks()
    {
        _driver.GoTo("Area 1");
        // Keeps his schedule from moving him, so that only the test does.
        SystemLocator.GameClock.Stop();
        WorldNpcActor villager = GameDriver.Villager("Mang Pepeng");
        GLOBAL.Player.Position = villager.Position - new Vector2(4, 0);
        DirectionGuidePool.Set(villager);
        _driver.Wait(seconds: 1);
        float before = PinPosition.X;

        villager.SceneObject!.Position += new Vector3(2, 0, 0);
        _driver.Wait(seconds: 0.1f);
        // Two units to the right must show as a clear shift; the wide range leaves room for the
        // scale of the view.
        Assert.InRange(PinPosition.X, before + 50, before + 500);
    }

    [Fact]
    public void Guide_pin_is_hidden_where_it_would_cover_an_interaction_bubble()
    {
        Vector2 farFromMother = new(10, 5), besideMother = new(16.4f, 2.1f);
        // The test sets no guide itself. It relies on the game starting one once this cutscene is
        // complete, and GuideElement throws if there is none.
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.DayOne);
        _driver.GoTo("Area 1").GoTo("Rumah Ibu").WalkTo(farFromMother).Wait(SecondsUntilStill);
        // Fully visible away from the mother, so the zero beside her is due to her bubble and not
        // to a guide that never appeared.
        Assert.Equal(1, GuideElement.Opacity);

        GLOBAL.Player.Position = besideMother;
        _driver.Wait(seconds: 1);
        Assert.Equal(0, GuideElement.Opacity);
    }

    [Fact]
    public void Guide_label_does_not_cover_the_HUD()
    {
        Vector2 rightOfMbahKarto = new(47, 7);
        // The street is unlocked before she travels there.
        SystemLocator.EnvironmentSystem.Unlock(_driver.Place("Area 4"));
        _driver.FastTravelTo("Area 4").SetTime("11:00");
        DirectionGuidePool.Set(GameDriver.Villager("Mbah Karto"), SellItems);
        GLOBAL.Player.Position = rightOfMbahKarto;
        _driver.Wait(SecondsUntilStill);

        Element label = _driver.Stage.Canvases.Find(GuideLabel)!;
        // The bounds of each HUD element are taken in the label's own coordinates, where the label
        // reaches from zero to its size. Hidden elements may overlap it.
        Assert.DoesNotContain(SystemLocator.UISystem.HudElements,
            hudElement => hudElement.IsVisible && hudElement.BoundsIn(label).Overlaps(new Rect(default, label.Size)));
    }

    [Fact]
    public void Guide_is_hidden_when_its_label_would_cover_the_face_of_the_player_character()
    {
        Vector2 target = new(30, 8), besideTarget = new(32, 6);
        _driver.GoTo("Area 1").WalkTo(besideTarget);
        DirectionGuidePool.Set(Lane, target, label: SellItems);
        _driver.Wait(SecondsUntilStill);
        Element label = _driver.Stage.Canvases.Find(GuideLabel)!;
        // Measured while the label is in the open, to learn where a face would be covered.
        Vector2 labelPosition = _driver.Stage.World.PointAt(CenterOf(label));

        // Shifts her by the distance from the centre of her face to the label. With the face at
        // (32, 8) and the label at (30, 9), she moves by (-2, 1).
        GLOBAL.Player.Position += labelPosition - FaceBounds.At(GLOBAL.Player.Position).Center;
        _driver.Wait(seconds: 1);
        Assert.Equal(0, GuideElement.Opacity);
    }

    [Fact]
    public void Guide_pin_is_translucent_in_front_of_a_villager()
    {
        _driver.GoTo("Area 1");
        SystemLocator.GameClock.Stop();
        WorldNpcActor villager = GameDriver.Villager("Mang Pepeng");
        // Keeps her own face away from the pin, so that only the villager can make it fade.
        GLOBAL.Player.Position = villager.Position - new Vector2(6, 0);
        // The pin hangs above its target, so a target 1.6 units over his feet brings it in front
        // of him.
        Vector2 targetBelowFace = villager.Position + new Vector2(0, 1.6f);
        DirectionGuidePool.Set(Lane, targetBelowFace);
        _driver.Wait(SecondsUntilStill);
        Assert.InRange(GuideElement.Opacity, 0.3f, 0.7f);

        villager.SceneObject!.Position += new Vector3(4, 0, 0);
        _driver.Wait(seconds: 1);
        // With him gone it is opaque again, which shows that he was the cause.
        Assert.Equal(1, GuideElement.Opacity);
    }

    [Fact]
    public void Guide_pin_does_not_cover_floating_text()
    {
        _driver.GoTo("Area 1").WalkTo(new Vector2(32, 4)).Wait(SecondsUntilStill);
        GLOBAL.Player.ShowFloatingText("Sudah minum. Kamu sudah?", sound: null);
        _driver.Wait(seconds: 0.3f);
        Element floatingText = _driver.Stage.Canvases.Find(FloatingText)!;
        Vector2 leftEnd = Vector2.Transform(new Vector2(0, floatingText.Size.Y / 2), floatingText.ToWindow);
        // Just below the left end of the text, so that a pin in its usual place above the target
        // would lie on the text.
        Vector2 targetBelowText = _driver.Stage.World.PointAt(leftEnd) - new Vector2(0, 0.8f);

        DirectionGuidePool.ShowNow(DirectionGuidePool.Set(Lane, targetBelowText, label: SellItems));
        _driver.Wait(seconds: 0.5f);
        // Both stay fully visible: here the pin has to move aside, not hide as it does before a
        // face.
        Assert.Equal((1, 1), (floatingText.Opacity, GuideElement.Opacity));

        Element label = _driver.Stage.Canvases.Find(GuideLabel)!;
        // A negative inset enlarges the bounds, by 20 pixels on each side. Neither the pin nor the
        // middle of its label may lie within.
        Rect textBounds = new Rect(default, floatingText.Size).Inset(-20);
        Assert.False(textBounds.Contains(floatingText.FromWindow(PinPosition)));
        Assert.False(textBounds.Contains(floatingText.FromWindow(CenterOf(label))));
    }

    [Fact]
    public void Guide_pin_hangs_above_the_exit_arrow_at_the_end_of_a_street()
    {
        _driver.GoTo("Area 1");
        DirectionGuidePool.Set(_driver.Place("Area 2"), releaseOnArrival: true);
        // Near enough to the end of the street for the exit to be in view.
        GLOBAL.Player.Position = GameDriver.CenterOf(_driver.Gate("Area 2")) - new Vector2(3, 0);
        _driver.Wait(seconds: 2);

        Vector2 exit = _driver.Stage.World.View.ToPixels(GameDriver.CenterOf(_driver.Gate("Area 2")));
        Assert.InRange(MathF.Abs(PinPosition.X - exit.X), 0, 100);
        // The arrow is the first element on the canvas of the gate's sign.
        Element arrow = _driver.Gate("Area 2").Children.Single(static part => part.Name == "Sign").Get<WorldCanvas>()!.Children[0];
        Assert.InRange(PinPosition.Y, 0, Vector2.Transform(default, arrow.ToWindow).Y - 60); // above the arrow of the exit
    }

    [Theory]
    [InlineData(-30, -90)]
    [InlineData(30, 90)]
    public void Guide_pin_points_to_a_target_beyond_the_screen(float offsetX, float angle)
    {
        _driver.GoTo("Area 1");
        GLOBAL.Player.Position = new Vector2(32, 3);
        // At the same height as she is, 30 units to one side: the pin must point straight left at
        // -90 degrees, or straight right at 90.
        DirectionGuidePool.Set(Lane, GLOBAL.Player.Position + new Vector2(offsetX, 0));
        _driver.Wait(seconds: 1);

        Assert.Equal(angle, GuideElement.Children.OfType<Image>().First().Angle, tolerance: 1);
    }

    [Fact]
    public void Guide_pin_is_fully_visible_beside_an_exit_at_the_lower_edge()
    {
        Vector2 leftOfExit = new(24.6f, 2.9f);
        SystemLocator.EnvironmentSystem.Unlock(_driver.Place("Area 5"));
        _driver.FastTravelTo("Area 2");
        DirectionGuidePool.Set(_driver.Place("Area 5"), releaseOnArrival: true);
        GLOBAL.Player.Position = leftOfExit;
        _driver.Wait(seconds: 2);

        // At least 40 pixels remain below the pin, though the exit itself is at the edge.
        Assert.InRange(PinPosition.Y, 0, _driver.Stage.Frame.Size.Y - 40);
    }

    [Fact]
    public void Guide_avoids_a_locked_street_until_it_is_unlocked()
    {
        SceneData street = _driver.Place("Area 3");
        SystemLocator.EnvironmentSystem.Unlock(_driver.Place("Area 4"));
        _driver.FastTravelTo("Area 4");
        Loan<DirectionGuideInstance> toSquare = DirectionGuidePool.Set(_driver.Place("Toserba"), releaseOnArrival: true);
        Loan<DirectionGuideInstance> toTailor = DirectionGuidePool.Set(_driver.Place("Tailor"), releaseOnArrival: true);
        // The way to the one shop begins in the lane and is open. The other has no way while the
        // street is locked, so its guide has no next place.
        Assert.Equal((Lane, null), (toSquare.Item?.Current, toTailor.Item?.Current));

        SystemLocator.EnvironmentSystem.Unlock(street);
        _driver.Wait(seconds: 2);
        // The waiting guide finds the new way by itself, without being set again.
        Assert.Equal(street, toTailor.Item?.Current);
    }

    [Theory]
    [InlineData("06:00", 8)] // closed on Mondays
    [InlineData("23:30", 9)]
    [InlineData("00:30", 10)] // opens only after the player character has slept
    public void Guide_does_not_lead_to_a_place_that_is_closed_until_tomorrow(string hour, int dayOfJanuary)
    {
        SystemLocator.GameClock.Set(Time.Parse(hour), new Date(dayOfJanuary, Month.Jan, 1));
        Loan<DirectionGuideInstance> toCafe = DirectionGuidePool.Set(_driver.Place("Cafe"), releaseOnArrival: true);
        // The guide has not ended: it only has nowhere to lead for now, neither a next place nor a
        // goal.
        Assert.NotNull(toCafe.Item);
        Assert.Null(toCafe.Item.Current);
        Assert.Null(toCafe.Item.Goal); // leaves room for another guide
    }

    [Fact]
    public void Guide_ends_for_today_when_the_place_closes()
    {
        SystemLocator.GameClock.Set(Time.Parse("12:00"), s_tuesday);
        Loan<DirectionGuideInstance> toCafe = DirectionGuidePool.Set(_driver.Place("Cafe"), releaseOnArrival: true);
        Assert.Equal(Lane, toCafe.Item?.Current);

        _driver.SetTime("23:30").Wait(seconds: 2);
        // Holds both for a guide that has ended and for one that merely pauses.
        Assert.Null(toCafe.Item?.Current);
    }

    [Fact]
    public void Guide_names_the_opening_hour_of_a_place_until_it_opens()
    {
        SystemLocator.GameClock.Set(Time.Parse("06:00"), s_tuesday);
        DirectionGuidePool.Set(_driver.Place("Cafe"), releaseOnArrival: true);
        _driver.Wait(seconds: 2);
        // Found once and kept, so the last check looks at the same label after it has been hidden.
        var openingHourLabel = (Tag)GuideElement.Find(GuideLabel)!;
        Assert.EndsWith("09:00", openingHourLabel.Text);

        _driver.SetTime("09:00").Wait(seconds: 2);
        Assert.False(openingHourLabel.IsVisible);
    }

    [Fact]
    public void Guide_to_a_locked_place_pauses_until_it_is_unlocked()
    {
        SceneData hall = _driver.Place("Kantor Pemerintahan");
        SystemLocator.EnvironmentSystem.Lock(hall, reason: default);
        Loan<DirectionGuideInstance> toHall = DirectionGuidePool.Set(hall, releaseOnArrival: true);
        // Null only if the guide has neither a next place nor a goal.
        Assert.Null(toHall.Item?.Current ?? toHall.Item?.Goal);

        SystemLocator.EnvironmentSystem.Unlock(hall);
        // Gives the guide time to notice the unlocking by itself.
        _driver.Wait(seconds: 2);
        Assert.Equal(hall, toHall.Item?.Goal);
    }

    [Fact]
    public void Guide_starts_from_home_after_the_player_character_wakes_up_there()
    {
        _driver.GoTo("Area 1");
        Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(Stall, releaseOnArrival: true);

        PassOut();

        // In the lane the next place was the stall. That it is the lane again shows that the way
        // was sought anew from home.
        Assert.Equal(Lane, guide.Item?.Current);
    }

    [Fact]
    public void Guide_to_the_current_place_ends_at_once()
    {
        Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(GLOBAL.CurrentScene, releaseOnArrival: true);
        // No time has passed: without a target point, being in the place is enough to have
        // arrived.
        Assert.Null(guide.Item);

        _driver.GoTo("Area 1");
        // The ended guide must not come back into view with the change of place.
        Assert.DoesNotContain(_driver.Stage.Persistent.Roots,
            static sceneObject => sceneObject is { Name: "Direction guide", IsActive: true });
    }

    [Fact]
    public void Guide_to_the_current_position_arrives_at_once()
    {
        Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(GLOBAL.CurrentScene, GLOBAL.Player.Position,
            releaseOnArrival: true, arrivalDistance: 1, () => _arrivals.Add("at the target"));
        // With a target point the arrival is noticed only as time passes, even if she stands on it
        // from the beginning.
        _driver.Wait(seconds: 0.1f);
        Assert.Equal(["at the target"], _arrivals);
        Assert.Null(guide.Item);
    }

    [Fact]
    public void Guide_without_releaseOnArrival_stays_at_the_target()
    {
        Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(GLOBAL.CurrentScene, GLOBAL.Player.Position,
            releaseOnArrival: false, arrivalDistance: 1, () => _arrivals.Add("at the target"));
        _driver.Wait(seconds: 0.1f);

        Assert.True(guide.Item?.Object.IsActive);
        // Without the release on arrival the callback is not called either, although she stands at
        // the target.
        Assert.Empty(_arrivals);
    }

    [Fact]
    public void Releasing_a_guide_twice_does_not_end_its_next_use()
    {
        Loan<DirectionGuideInstance> first = DirectionGuidePool.Set(Lane, releaseOnArrival: false);
        first.Release();
        Loan<DirectionGuideInstance> second = DirectionGuidePool.Set(Stall, releaseOnArrival: false);
        // The second guide may be the same pooled object as the first. The old loan is spent, and
        // must not end what now belongs to the new one.
        first.Release();

        Assert.True(second.Item?.Object.IsActive);
    }

    [Fact]
    public void Guide_allocates_no_memory_per_frame()
    {
        // A running clock could move villagers and change the HUD, whose allocations would be
        // counted as well.
        SystemLocator.GameClock.Stop();
        DirectionGuidePool.Set(Stall, releaseOnArrival: true);
        // Lets the guide appear and find its way before the count begins, since only the steady
        // state must be free of allocations.
        _driver.Wait(seconds: 1);
        long before = GC.GetAllocatedBytesForCurrentThread();

        _driver.Wait(seconds: 10);

        // One allocation per frame would be 14,000 bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }

    /// <summary>Lets the player character stay up until she passes out, and closes the message about it.</summary>
    private void PassOut() => _driver.SetTime("01:59").Tap("ok").Wait(seconds: 5);

    /// <summary>
    /// Half the size is the middle in the element's own coordinates; ToWindow turns it into pixels
    /// of the window.
    /// </summary>
    private static Vector2 CenterOf(Element element) => Vector2.Transform(element.Size / 2, element.ToWindow);
}
