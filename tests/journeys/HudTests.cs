/*
 * Checks what the HUD and the signs in the world show, and measures that they leave faces and each
 * other uncovered. Characters, FaceBounds and speech bubbles are measured in world units, HUD
 * elements and BoundsOf in pixels of the window. ToPixels, ToWorld and OnScreen convert between
 * them, and two areas must be in the same units before they are compared. Layout and fading take
 * time, so a test moves something, waits, and only then measures. The constructor begins the game
 * in Area 1, without unlocking the villagers.
 */
using System.Numerics;
using actor;
using core;
using cutscene;
using economy;
using environment;
using localization;
using phone;
using player;
using time;
using userInterface;
using static journeys.ScreenMeasures;
using static shared.ItemNames;

namespace journeys;

/// <summary>
/// The HUD: clock, notifications and advice, and the texts and signs in the world. For the item bar see <see cref="ItemBarTests"/>.
/// </summary>
public sealed class HudTests : IDisposable
{
    private readonly GameDriver _driver = new();

    public HudTests() => _driver.BeginGame().GoTo("Area 1");

    public void Dispose()
    {
        // The language is static and would outlive the test, and others expect Indonesian texts.
        Localization.SetLocale(Locale.Indonesia);
        _driver.Dispose();
    }

    [Fact]
    public void HUD_shows_changed_coins_tickets_and_energy_while_clock_is_stopped()
    {
        // With the clock stopped, no passing minute can refresh the HUD, so the changes themselves
        // have to do it.
        SystemLocator.GameClock.Stop();
        GLOBAL.Player.SetCurrency(Currency.Money, 1250);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 12);
        GLOBAL.Player.Energy = 16;
        _driver.Wait(seconds: 0.5f);

        Assert.Equal("1.250", _driver.Find<Chip>("coins").Text);
        Assert.Equal("12", _driver.Find<Chip>("tickets").Text);
        Assert.Equal("16/80", _driver.Find<Gauge>("energy").Text);
    }

    [Fact]
    public void Clock_shows_time_of_work_shift_and_then_game_time()
    {
        _driver.SetTime("23:30");
        // A view of the test's own, apart from the one in the HUD, so the test has to subscribe
        // and unsubscribe it.
        var timeView = new TimeView(new UITheme(_driver.Stage));
        ClockView clock = timeView.Children.OfType<ClockView>().Single();
        // Each step takes 1.2 seconds and adds an hour. The three seconds below hold two steps, at
        // 1.2 and 2.4 seconds: 23:30, 00:30, 01:30. Midnight lies between them, so the date must
        // change as well.
        var shift = new TimeRunner(Time.Now, Date.Now, secondsPerStep: 1.2f, minutesPerStep: 60);
        timeView.Subscribe();

        // During the shift, game time passes as well, but the clock must not show it.
        timeView.Set(shift);
        shift.Start();
        _driver.Wait(seconds: 3);
        shift.Stop();
        Assert.Equal(("01:30", "Rabu, 3 Januari"), (clock.Time, clock.Date));

        // The clock must not jump back until the game has taken over the time of the shift.
        timeView.Unset();
        Assert.Equal("01:30", clock.Time);

        // From the next minute on, the clock shows game time.
        SystemLocator.GameClock.Set(shift.Time, shift.Date);
        // Just over the length of one game minute, so the clock moves on by a single minute, to
        // 01:31.
        _driver.Wait(seconds: 1.1f);
        Assert.Equal(("01:31", "Rabu, 3 Januari"), (clock.Time, clock.Date));
        timeView.Unsubscribe();
    }

    [Theory]
    [InlineData("Area 4", "Area 3")]
    [InlineData("Area 5", "Area 2")]
    public void Arrow_at_street_end_fades_where_it_would_cover_face_of_player_character(string street, string neighbor)
    {
        _driver.SetTime("11:00").FastTravelTo(street);
        SceneObject gate = _driver.Gate(neighbor), sign = gate.Children.Single(static child => child.Name == "Sign");
        Element arrow = SignOf(gate);
        Assert.Equal(1, OpacityWhenAt(gate.Get<SceneGate>()!.SpawnPosition)); // just arrived
        // Puts the middle of the face half a unit above the sign. FaceBounds.At(default).Center is
        // the distance from a character's position to the face: with a sign at (10, 3) and a face
        // at (0, 2), the player would stand at (10, 1.5). The range demands an arrow that is faded
        // but can still be seen.
        Assert.InRange(OpacityWhenAt(sign.Position2D + new Vector2(0, 0.5f) - FaceBounds.At(default).Center), 0.1f, 0.5f);

        float OpacityWhenAt(Vector2 position)
        {
            GLOBAL.Player.Position = position;
            _driver.Wait(seconds: 0.5f);
            return arrow.Opacity;
        }
    }

    [Fact]
    public void Door_arrow_below_clock_moves_beside_player_character_and_can_be_tapped()
    {
        _driver.FastTravelTo("Kebun Rumah Ibu");
        SceneObject gate = _driver.Gate("Rumah Ibu");
        GLOBAL.Player.Position = gate.Get<SceneGate>()!.SpawnPosition;
        _driver.Wait(seconds: 1);
        // Measured only after the arrow has had a second to move aside.
        Rect arrow = BoundsOf(SignOf(gate));
        Assert.False(arrow.Overlaps(_driver.OnScreen(FaceBounds.At(GLOBAL.Player.Position))));

        // Taps the arrow where it is now, not the door, to show that the touch area has moved
        // along with it.
        _driver.TapWorld(_driver.Stage.World.View.ToWorld(arrow.Center)).WaitForArrival("Rumah Ibu");
    }

    [Fact]
    public void Sign_with_key_stays_opaque_but_does_not_cover_face()
    {
        _driver.GoTo("Rumah Ibu");
        IEnumerable<SceneObject> roots = _driver.Stage.Scenes.SelectMany(static scene => scene.Roots);
        // Searches the roots of the loaded scenes, and throws if more than one of them is called
        // "Inventory".
        SceneObject chest = roots.Single(static sceneObject => sceneObject.Name == "Inventory");
        SceneObject sign = chest.Children.Single(static child => child.Name == "Sign");
        Element chestSign = SignOf(chest);
        // A short press makes the keyboard the device used last. It comes before the position is
        // set, so a step that it causes does no harm.
        _driver.HoldKey(Key.A).Wait(seconds: 0.1f).ReleaseKey(Key.A);
        GLOBAL.Player.Position = sign.Position2D + new Vector2(0, 0.5f) - FaceBounds.At(default).Center;
        _driver.Wait(seconds: 1);

        Assert.Equal(1, chestSign.Opacity);
        // This sign may not fade like an arrow, so it has to make room for the face.
        Assert.False(BoundsOf(chestSign).Overlaps(_driver.OnScreen(FaceBounds.At(GLOBAL.Player.Position))));
    }

    [Theory]
    [InlineData(36, 5.5f)]
    [InlineData(70, 9.4f)] // at the right edge, below the coins
    [InlineData(1, 9.4f)]
    [InlineData(36, 11)] // the highest position in a room
    public void Floating_text_stays_in_window_and_overlaps_no_HUD_element(float x, float y)
    {
        GLOBAL.Player.Position = new Vector2(x, y);
        // The player has jumped, and bounds in pixels depend on where the camera looks.
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        GLOBAL.Player.ShowFloatingText("Bawang: pegang, lalu seret", sound: null);
        _driver.Wait(seconds: 0.7f);

        Rect textBounds = BoundsOf(_driver.Find<Label>("overHead")), window = new(default, _driver.Stage.Frame.Size);
        // The intersection equals the text's own bounds only if no part of it lies outside the
        // window.
        Assert.Equal(textBounds, textBounds.Intersect(window));
        Assert.DoesNotContain(SystemLocator.UISystem.HudElements, hudElement => BoundsOf(hudElement).Overlaps(textBounds));
        // A text that is pushed away from an edge or a HUD element must not land on the player
        // character's head.
        Assert.False(textBounds.Contains(_driver.Stage.World.View.ToPixels(GLOBAL.Player.Position + new Vector2(0, 2.5f))));
    }

    [Fact]
    public void Floating_text_of_others_does_not_cover_face_of_player_character()
    {
        SceneObject speaker = _driver.Stage.ActiveScene.Add("Voice");
        // The speaker is put right on the face, the worst place for a text that appears there.
        speaker.Position = new Vector3(FaceBounds.At(GLOBAL.Player.Position).Center, 0);
        speaker.Add(new FloatingSpawner(_driver.Stage.Theme)).Emit("Hangat... hangat...", sound: null);
        _driver.Wait(seconds: 0.5f);

        Rect textBounds = BoundsOf(speaker.Get<Canvas>()!.Children.Single());
        Assert.False(textBounds.Overlaps(_driver.OnScreen(FaceBounds.At(GLOBAL.Player.Position))));
    }

    [Fact]
    public void Repeated_floating_text_is_not_queued()
    {
        for (int tries = 0; tries < 9; tries++) GLOBAL.Player.ShowFloatingText("Ini bukan makanan", sound: null);
        _driver.Wait(seconds: 0.5f);
        Assert.Equal(1, _driver.Find<Label>("overHead").Opacity);

        // Four seconds after the calls, a queue of nine texts would still be showing one of them.
        _driver.Wait(seconds: 3.5f);
        Assert.Equal(0, _driver.Find<Label>("overHead").Opacity);
    }

    [Theory]
    [InlineData(2, 0)]
    [InlineData(0.6f, 1.6f)] // behind the villager
    [InlineData(-0.6f, 1.6f)]
    [InlineData(0, 2.2f)]
    public void Villager_bubble_covers_no_face(float x, float y)
    {
        WorldNpcActor villager = StandBesidePepeng(x, y);
        // Bubble and face are both in world units, so nothing has to be converted.
        Assert.False(BubbleOf(villager).Overlaps(FaceBounds.At(villager.Position)));
        Assert.False(BubbleOf(villager).Overlaps(FaceBounds.At(GLOBAL.Player.Position)));
    }

    [Theory]
    [InlineData(2, 0)]
    [InlineData(0.4f, -0.8f)] // the text would reach the bubble
    [InlineData(0.4f, -2.2f)] // the text would reach the face
    public void Floating_text_covers_neither_bubble_nor_face_of_villager(float x, float y)
    {
        WorldNpcActor villager = StandBesidePepeng(x, y);
        GLOBAL.Player.ShowFloatingText("Mang Pepeng +5", sound: null);
        _driver.Wait(seconds: 0.5f);

        Rect textBounds = BoundsOf(_driver.Find<Label>("overHead"));
        // The bubble is known in world units, so the middle of the text's lower edge is converted
        // to them. Only this point is checked against the bubble, but the whole text against the
        // face.
        Vector2 lowerEdge = _driver.Stage.World.View.ToWorld(new Vector2(textBounds.Center.X, textBounds.Bottom));
        Assert.False(BubbleOf(villager).Contains(lowerEdge));
        Assert.False(textBounds.Overlaps(_driver.OnScreen(FaceBounds.At(villager.Position))));
    }

    [Fact]
    public void Place_name_is_shown_for_some_seconds_after_arrival()
    {
        _driver.GoTo("Rumah Ibu");
        Assert.True(_driver.Find<TitleSign>("place") is { IsVisible: true, Text: "Rumah Ibu" });

        _driver.Wait(seconds: 4);
        Assert.False(_driver.Find<TitleSign>("place").IsVisible);
    }

    [Fact]
    public void Place_name_is_not_shown_again_after_phone()
    {
        // The name shown on arrival has to be gone first, or it would be taken for a second one.
        _driver.Wait(seconds: 4).PressKeys(Key.Escape).PressKeys(Key.Escape).Wait(seconds: 0.1f); // opens and closes the phone
        Assert.False(_driver.Find<TitleSign>("place").IsVisible);
    }

    [Fact]
    public void Saving_shows_short_notification_that_phone_does_not_move()
    {
        _driver.Save("Local_0").Wait(seconds: 0.5f);
        Assert.Equal("Tersimpan", _driver.Find<Banner>("notification").Children.OfType<Label>().Single().Text);
        float notificationY = _driver.Find<Banner>("notification").Y;
        _driver.PressKeys(Key.Escape).Wait(seconds: 0.2f).PressKeys(Key.Escape).Wait(seconds: 0.2f); // opens and closes the phone
        Assert.Equal(notificationY, _driver.Find<Banner>("notification").Y);

        _driver.Wait(seconds: 2.1f);
        // 0.5 + 0.2 + 0.2 + 2.1 = 3 seconds after saving, the banner must have been removed, not
        // just hidden.
        Assert.Null(_driver.Stage.Canvases.Find("notification"));
    }

    /// <summary>Puts the player character at this distance from Mang Pepeng, who has a speech bubble then.</summary>
    private WorldNpcActor StandBesidePepeng(float x, float y)
    {
        _driver.FastTravelTo("Area 2").SetTime("16:00").Wait(seconds: 1);
        WorldNpcActor villager = GameDriver.Villager("Mang Pepeng");
        // The offset counts from where the villager stands at this moment, so he must have arrived
        // before. The wait afterwards lets the bubble find its place.
        GLOBAL.Player.Position = villager.Position + new Vector2(x, y);
        _driver.Wait(seconds: 0.5f);
        return villager;
    }

    /// <summary>Area of a villager's speech bubble in the world.</summary>
    private static Rect BubbleOf(WorldNpcActor villager)
    {
        Sprite bubble = villager.SceneObject!.Children.Single(static child => child.Name == "Bubble").Get<Sprite>()!;
        // Without this check, a test that the bubble covers no face would also pass when no bubble
        // is shown.
        Assert.True(bubble.IsRunning);
        var box = (Shape.Box)bubble.TouchShape!;
        Vector2 size = new(box.Width, box.Height), foot = new(bubble.Object.Position.X, bubble.Object.Position.Y + bubble.Lift);
        // The center of the box is relative to the foot of the sprite, which Lift raises, while
        // Rect starts at a corner. With a foot at (4, 2), a box center of (0, 1) and a size of (2,
        // 1), the corner is (3, 2.5).
        return new Rect(foot + box.Center - size / 2, size);
    }

    [Fact]
    public void Date_label_names_weekday_and_from_second_year_also_the_year()
    {
        Date[] days = [Date.DayOne, new(30, Month.Oct, 2)];
        Assert.Equal(["Senin, 1 Januari", "Sabtu, 30 Oktober, tahun 2"], days.Select(day => day.GetDateLabel()));
        Localization.SetLocale(Locale.English);
        // The same dates are labelled again, so the language has to be looked up at each call and
        // not when the date is made.
        Assert.Equal(["Monday, 1 January", "Saturday, 30 October, year 2"], days.Select(day => day.GetDateLabel()));
    }

    [Theory]
    [InlineData(9.4f)] // the upper right corner of the lane
    [InlineData(9.1f)] // covers only the hair
    public void HUD_element_fades_where_it_covers_head_of_player_character(float y)
    {
        // The parent is measured, as the whole element fades and not the gauge within it.
        Element hudElement = _driver.Find<Gauge>("energy").Parent!;
        Vector2 initialPosition = GLOBAL.Player.Position;

        GLOBAL.Player.Position = new Vector2(68, y);
        _driver.Wait(seconds: 1);
        Assert.InRange(hudElement.Opacity, 0.1f, 0.5f);

        GLOBAL.Player.Position = initialPosition;
        _driver.Wait(seconds: 1);
        // Fading has to be undone once the head is no longer covered.
        Assert.Equal(1, hudElement.Opacity);
    }

    [Fact]
    public void HUD_elements_stay_opaque_and_cover_no_villager_in_any_street()
    {
        // Gives the banner of the first step something to show, so that it takes up its space in
        // the streets.
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Utang"), Date.DayOne); // next step: the river
        _driver.UnlockAllVillagers();
        foreach (string street in (string[])["Area 2", "Area 3", "Area 4", "Area 5", "Area 1"])
        {
            _driver.SetTime("17:30").FastTravelTo(street);
            // Doors are placed in drawing units, and the division turns these into world units.
            // The rightmost door marks the end of the street: at 30, the loop would check 2, 6,
            // 10, 14, 18, 22 and 26.
            float end = GLOBAL.CurrentScene.doors.Max(static door => door.at.X) / WorldDrawable.DrawingUnits;
            for (float x = 2; x < end; x += 4) CheckFrom(x);
        }

        void CheckFrom(float x)
        {
            GLOBAL.Player.Position = new Vector2(x, 5.5f);
            GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
            _driver.Wait(seconds: 0.3f);
            Element[] hudElements = [.. SystemLocator.UISystem.HudElements.Where(static hudElement => hudElement.IsVisible)];
            Assert.All(hudElements, static hudElement => Assert.Equal(1, hudElement.Opacity));
            // The banner is added by name, so that its area is checked even if HudElements does
            // not hold it.
            Rect[] coveredAreas = [.. hudElements.Append(_driver.Find<Element>("firstStep")).Select(BoundsOf)];
            foreach (WorldNpcActor villager in SystemLocator.ActorSystem.worldActors)
            {
                // Positions count within a scene, so those of villagers elsewhere would mean
                // nothing on this screen.
                if (villager.Scene != GLOBAL.CurrentScene) continue;
                Rect face = _driver.OnScreen(FaceBounds.At(villager.Position));
                // Checks a single point, the middle of the face's edge at Y. An element that
                // touches only a corner of the face passes.
                Assert.DoesNotContain(coveredAreas, area => area.Contains(new Vector2(face.Center.X, face.Y)));
            }
        }
    }

    [Theory]
    [InlineData("10:00", Locale.Indonesia)]
    [InlineData("15:30", Locale.English)] // "Afternoon" makes the clock wider
    public void Advice_in_own_house_overlaps_no_HUD_element(string time, Locale language)
    {
        // Set before the place is entered, so that the widths measured are those of the texts in
        // this language.
        Localization.SetLocale(language);
        _driver.StartQuest("Lunasi Utang Ibu");
        _driver.EnableRegisteredCutscenes().SetTime(time).FastTravelTo("Rumah Player").Wait(seconds: 5);
        Assert.True(_driver.Find<Element>("furnish").IsVisible);
        Rect adviceBounds = BoundsOf(_driver.Find<Element>("advice"));
        // Hidden elements are left out, since they can have bounds without covering anything.
        Assert.DoesNotContain(
            SystemLocator.UISystem.HudElements, hudElement => hudElement.IsVisible && BoundsOf(hudElement).Overlaps(adviceBounds));
    }

    [Theory]
    [InlineData("Area 1", 3, 7.6f)]
    [InlineData("Rumah Ibu", 10.2f, 9.9f)] // at the back door
    public void First_step_banner_stays_opaque_and_does_not_cover_player_character(string place, float x, float y)
    {
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.DayOne);
        // The constructor has already brought the player to Area 1.
        if (place != "Area 1") _driver.FastTravelTo(place);
        GLOBAL.Player.Position = new Vector2(x, y);
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        _driver.Wait(seconds: 4);

        Element banner = _driver.Find<Element>("firstStep");
        Assert.Equal(1, banner.Opacity);
        Assert.False(BoundsOf(banner).Contains(_driver.Stage.World.View.ToPixels(FaceBounds.At(GLOBAL.Player.Position).Center)));
    }

    [Fact]
    public void Phone_greets_player_and_counts_news()
    {
        NPCData sender = GLOBAL.Npcs[0];
        // Enters the sender directly in the state that the badges count, so no message has to be
        // sent.
        SystemLocator.NotificationState.ChatActors.Add(SystemLocator.ActorSystem.FindActor(sender)!);
        _driver.SetTime("09:00").Wait(seconds: 0.1f);
        Assert.Equal(2, _driver.Find<IconButton>("phone").Badge.Count); // the message and the daily present

        _driver.Tap("phone").Wait(seconds: 0.5f);
        Assert.Equal("Selamat pagi, Ayu!", _driver.Find<PhoneFrame>("phoneFrame").Greeting);
        // The badge of the chat leaves out the present, which only the phone as a whole counts.
        Assert.Equal(1, _driver.Find<IconButton>("chat").Badge.Count);
    }

    [Fact]
    public void Game_time_stands_still_while_phone_is_open()
    {
        _driver.SetTime("09:00").PressKeys(Key.Escape).Wait(seconds: 3); // opens the phone
        // Three seconds are long enough for the clock to pass a minute, so an equal time shows
        // that it stood still.
        Assert.Equal(Time._9AM, Time.Now);

        _driver.Tap("settings").PressKeys(Key.Escape).PressKeys(Key.Escape).Wait(seconds: 3); // closes the settings and the phone
        Assert.True(_driver.IsInVillage);
        // Proves that closing the phone starts the clock again.
        Assert.True(Time.Now.IsAfter(Time._9AM));
    }

    [Fact]
    public void HUD_allocates_no_objects_per_frame()
    {
        // A passing minute would change the text of the clock, and the new strings would be
        // counted as well.
        SystemLocator.GameClock.Stop();
        _driver.AddToBag(Apple);
        _driver.EnableRendering().Wait(seconds: 4); // until the place name is gone
        // The counter knows only the current thread, so it measures the work that Wait does on the
        // thread of the test.
        long before = GC.GetAllocatedBytesForCurrentThread();

        _driver.Wait(seconds: 10);

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // one object a frame would be 14,000 bytes
    }
}
