using System.Numerics;
using core;
using cutscene;
using environment;
using journeys;
using time;
using tovarine.util;
using userInterface;

namespace actor.tests;

public sealed class DirectionGuideTests : IDisposable
{
    private readonly GameDriver _driver = new();
    private readonly List<string> _arrivals = [];

    public DirectionGuideTests() => _driver.BeginGame();

    private SceneData Lane => _driver.Place("Area 1");
    private SceneData Stall => _driver.Place("Warteg");

    private Element GuideElement => _driver.Stage.Persistent.Roots
        .Single(static sceneObject => sceneObject is { Name: "Direction guide", IsActive: true }).Get<Canvas>()!.Children[0];

    private static Vector2 CenterOf(Element element) => Vector2.Transform(element.Size / 2, element.ToWindow);
    private Vector2 PinPosition => Vector2.Transform(Vector2.Zero, GuideElement.ToWindow);

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Guide_leads_from_door_to_door_and_then_to_the_target_point()
    {
        Vector2 counter = Stall.defaultSpawnPosition;
        Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(Stall, counter,
            releaseOnArrival: true, arrivalDistance: 1, () => _arrivals.Add("there"));
        Assert.Equal(Lane, guide.Item?.Current);

        _driver.GoTo("Area 1");
        Assert.Equal(Stall, guide.Item?.Current);
        GLOBAL.Player.Position = counter; // same coordinates, but another place
        _driver.Wait(seconds: 0.5f).GoTo("Warteg");
        Assert.Empty(_arrivals);

        GLOBAL.Player.Position = counter;
        _driver.Wait(seconds: 0.5f);
        Assert.Equal(["there"], _arrivals);
        Assert.Null(guide.Item);
    }

    [Fact]
    public void Guide_pin_hangs_above_the_target_door_indoors()
    {
        DirectionGuidePool.Set(Lane, releaseOnArrival: true);
        _driver.Wait(seconds: 0.1f);

        Vector2 door = _driver.Stage.World.View.ToPixels(GameDriver.CenterOf(_driver.Gate("Area 1")));
        Assert.InRange(MathF.Abs(PinPosition.X - door.X), 0, 1);
        Assert.InRange(door.Y - PinPosition.Y, 0, 100);
    }

    [Fact]
    public void Tap_on_the_guide_pin_reaches_the_door_or_villager_below_it()
    {
        DirectionGuidePool.Set(Lane, releaseOnArrival: true);
        _driver.Wait(seconds: 4).TapWorld(_driver.Stage.World.PointAt(PinPosition)).WaitForArrival("Area 1");

        WorldNpcActor villager = GameDriver.Villager("Mang Pepeng");
        DirectionGuidePool.Set(villager);
        GLOBAL.Player.Position = villager.Position - new Vector2(4, 0);
        _driver.Wait(seconds: 4).TapWorld(_driver.Stage.World.PointAt(PinPosition)).WaitFor<Widget>("talk");
    }

    [Fact]
    public void Guide_pin_follows_the_villager_that_it_marks()
    {
        _driver.GoTo("Area 1");
        SystemLocator.GameClock.Stop();
        WorldNpcActor villager = GameDriver.Villager("Mang Pepeng");
        GLOBAL.Player.Position = villager.Position - new Vector2(4, 0);
        DirectionGuidePool.Set(villager);
        _driver.Wait(seconds: 1);
        float before = PinPosition.X;

        villager.SceneObject!.Position += new Vector3(2, 0, 0);
        _driver.Wait(seconds: 0.1f);
        Assert.InRange(PinPosition.X, before + 50, before + 500);
    }

    [Fact]
    public void Guide_pin_is_hidden_where_it_would_cover_an_interaction_bubble()
    {
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.DayOne);
        _driver.GoTo("Area 1").GoTo("Rumah Ibu").WalkTo(new Vector2(10, 5)).Wait(seconds: 4);
        Assert.Equal(1, GuideElement.Opacity);

        GLOBAL.Player.Position = new Vector2(16.4f, 2.1f);
        _driver.Wait(seconds: 1);
        Assert.Equal(0, GuideElement.Opacity);
    }

    [Fact]
    public void Guide_label_does_not_cover_the_HUD()
    {
        SystemLocator.EnvironmentSystem.Unlock(_driver.Place("Area 4"));
        _driver.FastTravelTo("Area 4").SetTime("11:00");
        DirectionGuidePool.Set(GameDriver.Villager("Mbah Karto"), "Jual barang");
        GLOBAL.Player.Position = new Vector2(47, 7);
        _driver.Wait(seconds: 4);

        Element label = _driver.Stage.Canvases.Find("guideLabel")!;
        Assert.DoesNotContain(SystemLocator.UISystem.HudElements,
            hudElement => hudElement.IsVisible && hudElement.BoundsIn(label).Overlaps(new Rect(default, label.Size)));
    }

    [Fact]
    public void Guide_is_hidden_when_its_label_would_cover_the_face_of_the_player_character()
    {
        _driver.GoTo("Area 1").WalkTo(new Vector2(32, 6));
        DirectionGuidePool.Set(Lane, new Vector2(30, 8), releaseOnArrival: false, arrivalDistance: 0, null, "Jual barang");
        _driver.Wait(seconds: 4);
        Element label = _driver.Stage.Canvases.Find("guideLabel")!;
        Vector2 labelPosition = _driver.Stage.World.PointAt(CenterOf(label));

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
        GLOBAL.Player.Position = villager.Position - new Vector2(6, 0);
        DirectionGuidePool.Set(Lane, villager.Position + new Vector2(0, 1.6f), releaseOnArrival: false, arrivalDistance: 0, null);
        _driver.Wait(seconds: 4);
        Assert.InRange(GuideElement.Opacity, 0.3f, 0.7f);

        villager.SceneObject!.Position += new Vector3(4, 0, 0);
        _driver.Wait(seconds: 1);
        Assert.Equal(1, GuideElement.Opacity);
    }

    [Fact]
    public void Guide_pin_does_not_cover_floating_text()
    {
        _driver.GoTo("Area 1").WalkTo(new Vector2(32, 4)).Wait(seconds: 4);
        GLOBAL.Player.ShowFloatingText("Sudah minum. Kamu sudah?", sound: null);
        _driver.Wait(seconds: 0.3f);
        Element floatingText = _driver.Stage.Canvases.Find("overHead")!;
        Vector2 textStart = _driver.Stage.World.PointAt(Vector2.Transform(new Vector2(0, floatingText.Size.Y / 2), floatingText.ToWindow));

        DirectionGuidePool.ShowNow(DirectionGuidePool.Set(
            Lane, textStart - new Vector2(0, 0.8f), releaseOnArrival: false, arrivalDistance: 0, arrivalAction: null, "Jual barang"));
        _driver.Wait(seconds: 0.5f);
        Assert.Equal((1, 1), (floatingText.Opacity, GuideElement.Opacity));
        Element label = _driver.Stage.Canvases.Find("guideLabel")!;
        Rect textBounds = new Rect(default, floatingText.Size).Inset(-20);
        Assert.False(textBounds.Contains(floatingText.FromWindow(PinPosition))
            || textBounds.Contains(floatingText.FromWindow(CenterOf(label))));
    }

    [Fact]
    public void Guide_pin_hangs_above_the_exit_arrow_at_the_end_of_a_street()
    {
        _driver.GoTo("Area 1");
        DirectionGuidePool.Set(_driver.Place("Area 2"), releaseOnArrival: true);
        GLOBAL.Player.Position = GameDriver.CenterOf(_driver.Gate("Area 2")) - new Vector2(3, 0);
        _driver.Wait(seconds: 2);

        Vector2 exit = _driver.Stage.World.View.ToPixels(GameDriver.CenterOf(_driver.Gate("Area 2")));
        Assert.InRange(MathF.Abs(PinPosition.X - exit.X), 0, 100);
        Element arrow = _driver.Gate("Area 2").Children.Single(static part => part.Name == "Sign").Get<WorldCanvas>()!.Children[0];
        Assert.InRange(PinPosition.Y, 0, Vector2.Transform(default, arrow.ToWindow).Y - 60); // above the arrow of the exit
    }

    [Theory]
    [InlineData(-30, -90)]
    [InlineData(30, 90)]
    public void Guide_pin_points_to_the_target(float offsetX, float angle)
    {
        _driver.GoTo("Area 1");
        GLOBAL.Player.Position = new Vector2(32, 3);
        DirectionGuidePool.Set(Lane, GLOBAL.Player.Position + new Vector2(offsetX, 0), releaseOnArrival: false, arrivalDistance: 1, null);
        _driver.Wait(seconds: 1);

        Assert.Equal(angle, GuideElement.Children.OfType<Image>().First().Angle, tolerance: 1);
    }

    [Fact]
    public void Guide_pin_is_fully_visible_beside_an_exit_at_the_lower_edge()
    {
        SystemLocator.EnvironmentSystem.Unlock(_driver.Place("Area 5"));
        _driver.FastTravelTo("Area 2");
        DirectionGuidePool.Set(_driver.Place("Area 5"), releaseOnArrival: true);
        GLOBAL.Player.Position = new Vector2(24.6f, 2.9f);
        _driver.Wait(seconds: 2);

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
        Assert.Equal((Lane, null), (toSquare.Item?.Current, toTailor.Item?.Current));

        SystemLocator.EnvironmentSystem.Unlock(street);
        _driver.Wait(seconds: 2);
        Assert.Equal(street, toTailor.Item?.Current);
    }

    [Fact]
    public void Guide_does_not_lead_to_a_place_that_has_closed_for_today()
    {
        var monday = new Date(8, Month.Jan, 1);
        SystemLocator.GameClock.Set(Time.Parse("06:00"), monday);
        Loan<DirectionGuideInstance> toCafe = DirectionGuidePool.Set(_driver.Place("Cafe"), releaseOnArrival: true);
        Assert.Null(toCafe.Item?.Current ?? toCafe.Item?.Goal); // leaves room for another guide

        SystemLocator.GameClock.Set(Time.Parse("06:00"), monday with { date = 9 });
        _driver.Wait(seconds: 2);
        Assert.Equal(Lane, toCafe.Item?.Current); // opens later today
        var openingHourLabel = (Tag)GuideElement.Find("guideLabel")!;
        Assert.EndsWith("09:00", openingHourLabel.Text);
        _driver.SetTime("09:00").Wait(seconds: 2);
        Assert.False(openingHourLabel.IsVisible);

        _driver.SetTime("23:30").Wait(seconds: 2);
        Assert.Null(toCafe.Item?.Current);

        _driver.SetTime("00:30").Wait(seconds: 2); // opens again only after sleep
        Assert.Null(toCafe.Item?.Current);
    }

    [Fact]
    public void Guide_to_a_locked_place_pauses_until_it_is_unlocked()
    {
        SceneData hall = _driver.Place("Kantor Pemerintahan");
        SystemLocator.EnvironmentSystem.Lock(hall, reason: default);
        Loan<DirectionGuideInstance> toHall = DirectionGuidePool.Set(hall, releaseOnArrival: true);
        Assert.Null(toHall.Item?.Current ?? toHall.Item?.Goal);

        SystemLocator.EnvironmentSystem.Unlock(hall);
        _driver.Wait(seconds: 2);
        Assert.Equal(hall, toHall.Item?.Goal);
    }

    [Fact]
    public void Guide_starts_from_home_after_the_player_character_wakes_up_there()
    {
        _driver.GoTo("Area 1");
        Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(Stall, releaseOnArrival: true);

        _driver.SetTime("01:59").Tap("ok").Wait(seconds: 5); // the player character has passed out

        Assert.Equal(Lane, guide.Item?.Current);
    }

    [Fact]
    public void Guide_ends_at_once_if_the_target_is_already_reached()
    {
        SceneData home = GLOBAL.CurrentScene;
        Loan<DirectionGuideInstance> toPlace = DirectionGuidePool.Set(home, releaseOnArrival: true);
        Loan<DirectionGuideInstance> toPoint = DirectionGuidePool.Set(home, GLOBAL.Player.Position,
            releaseOnArrival: true, arrivalDistance: 1, () => _arrivals.Add("there"));
        _driver.Wait(seconds: 0.1f);

        Assert.Equal(["there"], _arrivals);
        Assert.Null(toPlace.Item ?? toPoint.Item);

        _driver.GoTo("Area 1");
        Assert.DoesNotContain(_driver.Stage.Persistent.Roots,
            static sceneObject => sceneObject is { Name: "Direction guide", IsActive: true });
    }

    [Fact]
    public void Guide_without_releaseOnArrival_stays_at_the_target()
    {
        Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(GLOBAL.CurrentScene,
            GLOBAL.Player.Position, releaseOnArrival: false, arrivalDistance: 1, () => _arrivals.Add("there"));
        _driver.Wait(seconds: 0.1f);

        Assert.True(guide.Item?.Object.IsActive);
        Assert.Empty(_arrivals);
    }

    [Fact]
    public void Releasing_a_guide_twice_does_not_end_its_next_use()
    {
        Loan<DirectionGuideInstance> first = DirectionGuidePool.Set(Lane, releaseOnArrival: false);
        first.Release();
        Loan<DirectionGuideInstance> second = DirectionGuidePool.Set(Stall, releaseOnArrival: false);
        first.Release();

        Assert.True(second.Item?.Object.IsActive);
    }

    [Fact]
    public void Guide_allocates_no_memory_per_frame()
    {
        SystemLocator.GameClock.Stop();
        DirectionGuidePool.Set(Stall, releaseOnArrival: true);
        _driver.Wait(seconds: 1);
        long before = GC.GetAllocatedBytesForCurrentThread();

        _driver.Wait(seconds: 10);

        // One allocation per frame would be 14,000 bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }
}
