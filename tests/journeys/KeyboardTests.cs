/*
 * Plays with simulated key presses and checks which place, position, coins or widgets result. Each
 * test instance begins its own game and disposes of it afterwards. The first test walks the whole
 * way by keys; many others set the time, travel and position directly through StandAt, and then
 * press the one key that matters. The game keeps positions in world units, but the numbers here
 * are mostly drawing units, so StandAt divides by WorldDrawable.DrawingUnits and DrawingPosition
 * multiplies by it. WalkUntil holds a key until a condition is true and fails with the position
 * reached if it never is.
 */
using System.Numerics;
using actor;
using chat;
using core;
using dialog;
using economy;
using environment;
using item;
using time;
using tovarine.util;
using userInterface;

namespace journeys;

/// <summary>Playing with the keyboard alone.</summary>
public sealed class KeyboardTests : IDisposable
{
    /// <summary>
    /// CheckPaysOnlyAfterMoment compares with this amount, so a test must assign it to Coins before
    /// calling that method.
    /// </summary>
    private const int InitialCoins = 100;

    // Position in front of the counter, in drawing units.
    private static readonly Vector2 s_generalStoreCounter = new(472, 136);

    private readonly GameDriver _driver = new GameDriver().BeginGame();

    public void Dispose() => _driver.Dispose();

    private static int Coins
    {
        get => GLOBAL.Player.GetCurrency(Currency.Money);
        set => GLOBAL.Player.SetCurrency(Currency.Money, value);
    }

    private static Vector2 DrawingPosition => GLOBAL.Player.Position * WorldDrawable.DrawingUnits;

    [Fact]
    public void Keys_alone_are_enough_to_walk_talk_and_go_to_bed()
    {
        _driver.SetTime("11:00");
        WalkUntil(Key.A, () => DrawingPosition.X < 360); // above the doormat
        // IsIn also requires that input is enabled, so the next key is not pressed while the
        // change of place is still going on.
        WalkUntil(Key.S, () => IsIn("Area 1"));
        WalkUntil(Key.D, () => DrawingPosition.X > 1330); // in front of the food stall
        WalkUntil(Key.W, () => IsIn("Warteg"));

        WalkUntil(Key.W, () => DrawingPosition.Y > 100);
        WalkUntil(Key.D, () => DrawingPosition.X > 380);
        WalkUntil(Key.W, () => DrawingPosition.Y > 150); // to the counter
        _driver.PressKeys(Key.E).Wait(seconds: 0.5f).PressKeys(Key.D1).WaitFor<Widget>("talk"); // the first choice is to talk
        while (SystemLocator.DialogSystem.Presenter.IsSpeaking) _driver.PressKeys(Key.Down).PressKeys(Key.Enter);

        WalkUntil(Key.A, () => DrawingPosition.X < 80); // above the doormat
        WalkUntil(Key.S, () => IsIn("Area 1"));
        WalkUntil(Key.A, () => DrawingPosition.X < 690); // in front of the mother's house
        WalkUntil(Key.W, () => IsIn("Rumah Ibu"));
        WalkUntil(Key.W, () => DrawingPosition.Y > 60);
        WalkUntil(Key.D, () => DrawingPosition.X > 590); // to the bed
        // The character already stands at the bed here, so only the choice of key decides whether
        // the bed is used.
        _driver.PressKeys(Key.Space).Wait(seconds: 1);
        Assert.False(_driver.CanUse("Tidur")); // Space only continues dialogues
        _driver.PressKeys(Key.E).WaitUntilStanding();
        Assert.True(_driver.CanUse("Tidur"));
        _driver.PressKeys(Key.Escape).Wait(seconds: 0.5f).PressKeys(Key.E).WaitUntilStanding();
        Assert.True(_driver.CanUse("Tidur")); // although the mirror is nearer
    }

    [Fact]
    public void E_key_talks_to_waiting_date_even_behind_his_own_counter()
    {
        _driver.UnlockAllVillagers().StartQuest("Reza Hangout2");
        _driver.Wait(seconds: 10);
        // Picks the first answer by calling its callback, without opening the chat. The ten
        // seconds before are needed for the message to arrive; without it, there are no answers to
        // pick from.
        SystemLocator.ChatSystem.Conversations[GameDriver.Villager("Reza")].Answers!.Choices[0].OnPick!();
        SystemLocator.GameClock.Set(Time.Parse("12:00"), new Date(7, Month.Jan, 1)); // a Sunday
        _driver.FastTravelTo("Cafe");
        StandAt(new Vector2(300, 138)); // in front of the counter

        _driver.PressKeys(Key.E).Wait(seconds: 1);
        Assert.True(_driver.CanUse("talk"));
        _driver.ReadDialog();
        _driver.WaitUntil(static () => GLOBAL.IsScenePlaying);
    }

    [Fact]
    public void E_key_at_counter_opens_shop_while_keeper_is_elsewhere()
    {
        _driver.SetTime("11:00").FastTravelTo("Toserba");
        StandAt(s_generalStoreCounter);

        _driver.PressKeys(Key.E).Wait(seconds: 1);
        // A usable close button is the sign that the shop is open.
        Assert.True(_driver.CanUse("close"));
    }

    [Fact]
    public void E_key_confirms_purchase_only_after_question_was_visible_for_a_moment()
    {
        Coins = InitialCoins;
        _driver.SetTime("11:00").FastTravelTo("Toserba");
        StandAt(s_generalStoreCounter);
        _driver.PressKeys(Key.E).WaitFor<Widget>("close");
        // The question appears with the last key press, and CheckPaysOnlyAfterMoment measures its
        // delay from there. Nothing that takes time may come between them.
        _driver.Wait(seconds: 0.5f).PressKeys(Key.Right).PressKeys(Key.E); // selects an item, and asks whether to buy it

        CheckPaysOnlyAfterMoment();
    }

    [Fact]
    public void E_key_pays_for_training_only_after_offers_were_visible_for_a_moment()
    {
        Coins = InitialCoins;
        _driver.SetTime("11:00").FastTravelTo("Gym");
        StandAt(new Vector2(588, 56)); // near the place for training
        // WaitFor returns when the offers appear, so the delay in the following check counts from
        // that moment.
        _driver.PressKeys(Key.E).WaitFor<Widget>("coin");

        CheckPaysOnlyAfterMoment();
    }

    [Fact]
    public void E_key_prefers_door_marked_by_guide_over_nearer_target()
    {
        SceneData garden = _driver.SetTime("11:00").Place("Kebun Rumah Ibu");
        StandAt(new Vector2(300, 215)); // near the back door, but nearer to an object that talks
        // The first press, without a guide, shows that the talking object wins at this spot. The
        // character does not move afterwards, so the guide alone explains why the second press
        // leads through the door.
        _driver.PressKeys(Key.E).Wait(seconds: 1);
        Assert.True(_driver.CanUse("talk"));
        _driver.ReadDialog();

        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.ShowNow(DirectionGuidePool.Set(garden, releaseOnArrival: true));
        _driver.Wait(seconds: 1).PressKeys(Key.E).WaitUntil(() => GLOBAL.CurrentScene == garden);
    }

    [Theory]
    [InlineData("Warteg", "Bu Nina", true)] // a guest is nearer, so a guide is needed
    [InlineData("Toko Furniture", "Indra", false)]
    public void E_key_at_counter_talks_to_its_keeper(string shop, string keeper, bool hasGuide)
    {
        _driver.UnlockAllVillagers().SetTime("13:30").FastTravelTo(shop);
        // Single makes the test fail if the place has no object with a shop, or more than one.
        PlaceObject counter = GLOBAL.CurrentScene.layout!.things.Single(static placeObject => placeObject.shop is not null);
        using Loan<DirectionGuideInstance> guide = !hasGuide ? default : DirectionGuidePool.ShowNow(DirectionGuidePool.Set(
            GLOBAL.CurrentScene, counter.at / WorldDrawable.DrawingUnits, releaseOnArrival: false, arrivalDistance: 0,
            arrivalAction: null));
        // Both the front of the counter and the shift of 8 to the right are in drawing units, so
        // they are added before the division.
        GLOBAL.Player.Position = (counter.front + new Vector2(8, 0)) / WorldDrawable.DrawingUnits;
        IActor? speaker = null;
        // The handler must be registered before E is pressed, or the start of the talk would be
        // missed and speaker would stay null.
        SystemLocator.ActorSystem.TalkStarted += villager => speaker = villager;

        _driver.Wait(seconds: 0.5f).PressKeys(Key.E).Wait(seconds: 1);
        Assert.Equal(GameDriver.Villager(keeper), speaker);
    }

    [Fact]
    public void E_key_prefers_villager_beside_player_over_door_marked_by_guide()
    {
        _driver.SetTime("16:30").FastTravelTo("Area 1");
        using Loan<DirectionGuideInstance> guide =
            DirectionGuidePool.ShowNow(DirectionGuidePool.Set(_driver.Place("Rumah Ibu"), releaseOnArrival: true));
        Vector2 mother = GameDriver.Villager("Mama").Position;
        Vector2 awayFromDoor = Vector2.Normalize(mother - _driver.Gate("Rumah Ibu").Position2D);
        // Puts the player on the far side of the villager, 1.2 world units away. With her at (10,
        // 3) and the door at (8, 3), the player stands at (11.2, 3): near to her, and 3.2 from the
        // door.
        GLOBAL.Player.Position = mother + awayFromDoor * 1.2f;

        _driver.Wait(seconds: 0.5f).PressKeys(Key.E).Wait(seconds: 1);
        Assert.True(_driver.CanUse("talk"));
    }

    [Fact]
    public void Focus_moves_from_job_to_start_button_and_not_to_close_button()
    {
        _driver.SetTime("10:00").FastTravelTo("Warteg").TapVillager("Bu Nina").Tap("Kerja").WaitFor<Widget>("Cuci Piring");
        // Up brings the focus to the job. From there, a single Right has to reach the start
        // button.
        _driver.Wait(seconds: 0.5f).PressKeys(Key.Up);
        Assert.True(_driver.WaitFor<Widget>("Cuci Piring").IsFocused);
        _driver.PressKeys(Key.Right);
        Assert.True(_driver.WaitFor<Widget>("start").IsFocused);
    }

    [Fact]
    public void Chair_can_be_placed_with_keys_alone()
    {
        const int chairId = 151;
        OwnHouse.MoveIn();
        _driver.FastTravelTo("Rumah Player");
        WorldGrid house = SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.PlayerHouseScene)!;
        GridObjectItem storedChair = house.Objects.First(static gridObject => gridObject.DataId == chairId);
        // The chair leaves the grid before it is stored, so that the same object is not in the
        // room and in storage at once. The editor can then offer it as stored1.
        house.Remove(storedChair, processRelease: true);
        SystemLocator.InventorySystem.StoreItem(storedChair);

        RoomEditorUI.Open();
        Press("stored1"); // now in the middle of the room
        _driver.PressKeys(Key.D, Key.D, Key.S);
        Press("confirm");
        GridPoint center = house.area.WorldToCell(_driver.Stage.World.View.Area.Center);
        // The chair starts one cell left of and below the center; D twice and S once add (2, -1).
        // With the center at (10, 6), it starts at (9, 5) and ends at (11, 4).
        Assert.Equal(center - new GridPoint(1, 1) + new GridPoint(2, -1), storedChair.Cell);
        _driver.PressKeys(Key.Escape).WaitForVillage();

        void Press(string button)
        {
            // Moves the focus on with Tab until the button has it. The limit of 50 keeps a button
            // that never gets the focus from blocking the test forever.
            for (int i = 0; i < 50 && !_driver.WaitFor<Widget>(button).IsFocused; i++) _driver.PressKeys(Key.Tab);
            _driver.PressKeys(Key.Enter);
        }
    }

    [Theory]
    [InlineData("a lamp post", 1360, 168, Key.D)]
    [InlineData("a bench", 1110, 158, Key.D)]
    [InlineData("a row of helmets", 912, 20, Key.W)]
    [InlineData("a motorbike", 1120, 160, Key.A)]
    [InlineData("a bush", 96, 180, Key.W)]
    [InlineData("a well", 560, 90, Key.S)]
    public void Player_character_slides_around_small_obstacles(string obstacle, float x, float y, Key key)
    {
        _driver.GoTo("Area 1");
        GLOBAL.Player.Position = new Vector2(x, y) / WorldDrawable.DrawingUnits;
        // The last case stands for S, so a new row with another key needs its own case here.
        Vector2 direction = key switch { Key.A => -Vector2.UnitX, Key.D => Vector2.UnitX, Key.W => Vector2.UnitY, _ => -Vector2.UnitY };
        Vector2 start = DrawingPosition;
        _driver.HoldKey(key).Wait(seconds: 2).ReleaseKey(key);

        // The dot product counts only progress in the direction of the key. Sliding sideways
        // around the obstacle adds nothing: from (1360, 168) to (1410, 180) with D, the distance
        // is 50.
        float distance = Vector2.Dot(DrawingPosition - start, direction);
        Assert.True(distance > 40, $"The player character is stuck on {obstacle} at {DrawingPosition}.");
    }

    [Fact]
    public void Walking_against_house_stops_and_allocates_no_objects_per_frame()
    {
        _driver.EnableRendering().GoTo("Area 1");
        SystemLocator.GameClock.Stop();
        StandAt(new Vector2(620, 150)); // below the wall of a house
        _driver.HoldKey(Key.W).Wait(seconds: 2);
        // Measuring begins after two seconds of walking against the wall, so what is allocated at
        // the start does not count. The counter covers this thread only, and the key stays held
        // throughout.
        long before = GC.GetAllocatedBytesForCurrentThread();
        _driver.Wait(seconds: 10);

        // Ten seconds are 600 frames, and the smallest object takes 24 bytes in a 64-bit process.
        // The limit of 2000 leaves room for a few single objects, but not for one in each frame.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // one object a frame would be 14,400
        // The character must not slide along the wall either, as it does around small obstacles.
        Assert.InRange(DrawingPosition.X, 619, 621);
    }

    [Fact]
    public void Nearest_sign_shows_key_until_pointer_is_used()
    {
        _driver.GoTo("Area 1");
        Assert.False(IsKeyShown("Rumah Ibu"));

        WalkUntil(Key.D, () => DrawingPosition.X > 720);
        Assert.True(IsKeyShown("Rumah Ibu"));

        // The tap counts as use of the pointer. Its target is only one unit away, so the character
        // stays near the sign and distance does not explain the hidden key.
        _driver.TapWorld(GLOBAL.Player.Position - Vector2.UnitX);
        Assert.False(IsKeyShown("Rumah Ibu"));
    }

    [Fact]
    public void Key_held_through_door_does_not_lead_back()
    {
        StandAt(new Vector2(256, 220)); // in front of the back door
        // The key stays down during the arrival and for three more seconds, long enough to walk
        // back through the door if a held key counted.
        _driver.HoldKey(Key.W).WaitForArrival("Kebun Rumah Ibu").Wait(seconds: 3);
        Assert.True(IsIn("Kebun Rumah Ibu"));

        _driver.ReleaseKey(Key.W);
        WalkUntil(Key.S, () => DrawingPosition.Y < 200);
        // Once released and pressed again, the same key has to work at the door as usual.
        WalkUntil(Key.W, () => IsIn("Rumah Ibu"));
    }

    /// <summary>Presses E too soon, and then late enough.</summary>
    private void CheckPaysOnlyAfterMoment()
    {
        // The first press comes after 0.2 seconds and must neither pay nor close the question,
        // because the second press, about 0.5 seconds after the question appeared, has to confirm
        // it.
        _driver.Wait(seconds: 0.2f).PressKeys(Key.E);
        Assert.Equal(InitialCoins, Coins);

        _driver.Wait(seconds: 0.3f).PressKeys(Key.E);
        // At least one coin must be gone, and the balance must not be negative. The price itself
        // is not checked.
        Assert.InRange(Coins, 0, InitialCoins - 1);
    }

    /// <summary>Puts the player character at this position, in drawing units.</summary>
    private void StandAt(Vector2 position)
    {
        GLOBAL.Player.Position = position / WorldDrawable.DrawingUnits;
        _driver.Wait(seconds: 0.5f);
    }

    /// <summary>Whether the player character has arrived in the place and can walk.</summary>
    private bool IsIn(string place) => GLOBAL.CurrentScene == _driver.Place(place) && SystemLocator.InputService.Enabled;

    private bool IsKeyShown(string place)
    {
        _driver.Wait(seconds: 0.1f);
        // The key cap belongs to the sign even while it is hidden, so Single finds it in both
        // cases and only IsVisible differs.
        return ScreenMeasures.SignOf(_driver.Gate(place)).Children.OfType<KeyCap>().Single().IsVisible;
    }

    private void WalkUntil(Key key, Func<bool> condition)
    {
        _driver.HoldKey(key);
        // The condition is checked before each frame, for at most 1800 frames, which is 30 seconds
        // of play.
        for (int frames = 0; frames < 1800 && !condition(); frames++) _driver.Wait(seconds: 1 / 60f);
        _driver.ReleaseKey(key).Wait(seconds: 0.1f);
        // The condition is checked again after the key is released and 0.1 seconds have passed. It
        // must therefore still hold when the character has gone slightly too far: a limit such as
        // X > 720 works, an exact position would not.
        Assert.True(condition(), $"With {key}, the player character got only to {DrawingPosition} in {GLOBAL.CurrentScene}.");
    }
}
