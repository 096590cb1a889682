/*
 * Plays the game through a GameDriver and checks when advice, the first step banner and the ride
 * tutorial appear and go away. Tests begin a game, bring the story, clock, bag or quests into a
 * certain state, let seconds pass, and look for canvases by name. Cutscenes and the story are
 * switched on by the tests themselves, often only after the preparation, so the order of these
 * calls matters. Waiting times have to fit the two constants for the advice, 8 seconds until it
 * appears and 12 until it has gone.
 */
using System.Numerics;
using actor;
using core;
using cutscene;
using economy;
using environment;
using item;
using player;
using quest;
using relation;
using time;
using static shared.ItemNames;

namespace journeys;

/// <summary>Advice about features of the game, and the banner with the next step of the story: when each is shown, and how often.</summary>
public sealed class AdviceTests : IDisposable
{
    private const string River = "Area 4";
    private const string MotherShoppingQuest = "Belanjaan Ibu";

    // Until the first advice appears in a place, and until advice that the player ignores has disappeared.
    private const float SecondsToAdvice = 8, SecondsToEndOfAdvice = 12;

    private readonly GameDriver _driver = new GameDriver().BeginGame();

    /// <summary>
    /// False both when there is no such canvas and when it exists but can't be used, for example
    /// while it disappears.
    /// </summary>
    private bool IsAdviceShown => _driver.Stage.Canvases.Find("advice") is { IsUsable: true };

    public void Dispose() => _driver.Dispose();

    /// <summary>
    /// The first two rows differ only in the shifts: after one the advice still comes, after two it
    /// doesn't. The other rows have no shifts, so only energy or the hour can hold it back.
    /// </summary>
    [Theory]
    [InlineData("10:00", 80, 1, true)]
    [InlineData("10:00", 80, 2, false)] // has worked often enough
    [InlineData("10:00", 10, 0, false)] // too tired to work
    [InlineData("20:30", 80, 0, false)] // the stall closes too soon
    public void Work_advice_appears_on_first_days_if_player_can_work(string time, int energy, int shifts, bool isAdviceShown)
    {
        // Raising the event counts as a shift without playing one. Energy is set afterwards, so
        // the row's value holds whatever a shift may have changed.
        for (int i = 0; i < shifts; i++) GameEvents.RaiseWorkStarted("Cuci Piring");
        SystemLocator.StatSystem.Energy = energy;
        WaitForWorkAdvice(time);
        Assert.Equal(isAdviceShown, IsAdviceShown);
    }

    [Fact]
    public void Work_advice_disappears_when_player_has_another_goal()
    {
        WaitForWorkAdvice("10:00");
        Assert.True(IsAdviceShown);

        // A guide to another place is the other goal. It is set while the advice is visible, so
        // the advice has to react to it and not only check once at the start.
        DirectionGuidePool.ShowNow(DirectionGuidePool.Set(_driver.Place("Area 2"), releaseOnArrival: true));
        _driver.Wait(seconds: 1);
        Assert.False(IsAdviceShown);
    }

    [Fact]
    public void Shop_advice_appears_only_once()
    {
        _driver.EnableRegisteredCutscenes().FastTravelTo("Toserba");
        // The same shop is opened twice: the first time must show the advice, the second must not.
        foreach (bool isNew in (bool[])[true, false])
        {
            SystemLocator.Get<IShopPanels>()!.OpenShop(_driver.Stage.Content.Get<Shop>("Toserba"), null);
            _driver.Wait(seconds: 1);
            Assert.Equal(isNew, IsAdviceShown);
            _driver.Tap("close").Wait(seconds: 1);
        }
    }

    [Fact]
    public void Shop_advice_is_skipped_after_purchase_in_tutorial()
    {
        // Enough coins for the rice, so that the tutorial can't get stuck on the price.
        GLOBAL.Player.SetCurrency(Currency.Money, 100);
        Shop shop = _driver.Stage.Content.Get<Shop>("Warteg");
        bool isBought = false;
        SystemLocator.Get<IShopPanels>()!.OpenTutorial(shop, _driver.Stage.Content.Get<ItemData>(PackedRice), () => isBought = true);
        // The callback sets the flag, so the test goes on only when the tutorial has really
        // finished.
        _driver.Tap(PackedRice).Tap("yes").WaitUntil(() => isBought);

        // Enabled only now, after the purchase. The usual opening of the shop must therefore know
        // of something that happened earlier.
        _driver.EnableRegisteredCutscenes();
        SystemLocator.Get<IShopPanels>()!.OpenShop(shop, null);
        _driver.Wait(seconds: 1);
        Assert.False(IsAdviceShown);
    }

    [Fact]
    public void Opening_full_bag_shows_advice()
    {
        // Five different items, one for each slot of the first bag.
        _driver.EnableRegisteredCutscenes().AddToBag(Apple, Egg, Flour, Rice, Chicken).Tap("openBag").Wait(seconds: 1);
        Assert.True(IsAdviceShown);
    }

    [Fact]
    public void Second_refused_gift_shows_advice_about_wishes()
    {
        _driver.EnableRegisteredCutscenes().SetTime("10:00").FastTravelTo("Warteg").Wait(SecondsToAdvice);
        IItem unwantedItem = ItemDatabase.CreateItem(_driver.Stage.Content.Get<ItemData>(WateringCan), ItemQuality.Biasa)!;
        // The first refusal must bring no advice, the second must.
        foreach (bool isAgain in (bool[])[false, true])
        {
            // Gives the item by event, so it needn't be in the bag or be dragged to her.
            GameEvents.RaiseItemGiven(GameDriver.Villager("Bu Nina"), unwantedItem);
            _driver.ReadDialog();
            _driver.Wait(seconds: 2);
            Assert.Equal(isAgain, IsAdviceShown);
        }
    }

    [Fact]
    public void Advice_in_village_replaces_advertising_banner_and_disappears_by_itself()
    {
        GameDriver.Villager("Bu Nina").AddRelation(10);
        _driver.EnableRegisteredCutscenes();
        SceneData street = _driver.Place("Area 2");
        GLOBAL.App.FastTravel(street);
        // The six seconds below count from the arrival, so travel has to be completely over first.
        _driver.WaitUntil(() => GLOBAL.CurrentScene == street && !GLOBAL.App.IsInFlow);

        // For six seconds, there is only the name of the place. The advertising banner exists already, but is invisible.
        Assert.NotNull(_driver.Stage.Canvases.Find("banner"));
        Element placeLabel = _driver.Stage.Canvases.Find("place")!;
        // 360 steps of 1/60 second. Checking after each one also catches a banner that flashes up
        // for a single frame.
        for (int frame = 0; frame < 6 * 60; frame++)
        {
            // The pattern fails for null as well, so a banner that is missing passes like one that
            // is invisible.
            Assert.False(_driver.Stage.Canvases.Find("banner") is { Opacity: > 0 });
            Assert.False(placeLabel.IsVisible && IsAdviceShown);
            _driver.Stage.Step(1 / 60f);
        }

        // Then the advice appears in its place.
        Assert.True(IsAdviceShown);
        // Here the banner must be gone altogether, not merely invisible as before.
        Assert.Null(_driver.Stage.Canvases.Find("banner"));

        // The player ignores it.
        _driver.Wait(seconds: 10);
        Assert.False(IsAdviceShown);
    }

    [Fact]
    public void Advice_disappears_at_once_when_first_step_banner_appears()
    {
        _driver.EnableRegisteredCutscenes().SetTime("20:00");
        _driver.StartQuest(MotherShoppingQuest);
        _driver.FastTravelTo("Area 1").Wait(SecondsToAdvice);
        Assert.True(IsAdviceShown);

        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.Now); // next step: the bed
        // Stops at the first frame in which the banner is faintly visible. No time is left for the
        // advice to fade out afterwards.
        _driver.WaitUntil(() => _driver.Stage.Canvases.Find("firstStep") is { Opacity: > 0 });
        Assert.False(IsAdviceShown); // both use the same area of the screen
    }

    [Fact]
    public void Ignored_advice_appears_three_times_at_most()
    {
        _driver.EnableRegisteredCutscenes();
        _driver.StartQuest(MotherShoppingQuest);
        _driver.Wait(SecondsToAdvice);
        // Expects the advice in rounds 1 to 3 and not in round 4. Each round waits until it has
        // gone and then changes the place, to the garden after odd rounds and to the house after
        // even ones, which gives it a new chance to appear.
        for (int times = 1; times <= 4; times++)
        {
            Assert.Equal(times <= 3, IsAdviceShown); // advice about the ringing phone
            _driver.Wait(SecondsToEndOfAdvice).FastTravelTo(times % 2 == 0 ? "Rumah Ibu" : "Kebun Rumah Ibu").Wait(seconds: 4);
        }
    }

    [Fact]
    public void Advice_known_in_one_game_appears_again_in_new_game()
    {
        // One driver plays both games, so anything remembered outside a single game would make the
        // second round fail.
        for (int games = 0; games < 2; games++)
        {
            _driver.EnableRegisteredCutscenes();
            _driver.StartQuest(MotherShoppingQuest);
            _driver.Wait(SecondsToAdvice);
            Assert.True(IsAdviceShown); // advice about the ringing phone
            _driver.Wait(seconds: 10);

            SystemLocator.CutsceneSystem.IsStoryEnabled = false;
            _driver.ReturnToMainMenu().BeginGame();
        }
    }

    [Fact]
    public void Advice_about_handing_over_appears_when_player_has_requested_item()
    {
        foreach (string cutscene in (string[])["Pulang", "Pagi Pertama", "Soang Penjaga", "Shift Pertama"])
        {
            // Marks the cutscenes as seen instead of playing them, which moves the story on at
            // once.
            SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>(cutscene), Date.Now);
        }
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        _driver.StartQuest(MotherShoppingQuest);
        // 8 seconds until advice appears plus 12 until it has gone make 20.
        _driver.FastTravelTo("Rumah Ibu").Wait(seconds: 20); // until the advice about the phone is gone
        Assert.False(IsAdviceShown);

        _driver.AddToBag(Tempeh);
        // After the same 20 seconds ignored advice would have disappeared, so seeing it now shows
        // that it stays.
        _driver.Wait(seconds: 20); // the advice about the item stays while it is useful
        Assert.True(IsAdviceShown);
    }

    [Fact]
    public void Reward_advice_appears_although_player_has_opened_quest_panel_before()
    {
        _driver.EnableRegisteredCutscenes().OpenNoticeBoard().ClosePanels();
        // StartQuest runs first as the argument, then its steps are completed, which leaves the
        // reward to be collected.
        SystemLocator.QuestSystem.CompleteAll(_driver.StartQuest(MotherShoppingQuest));
        _driver.Wait(SecondsToAdvice);

        Assert.True(IsAdviceShown);
    }

    [Fact]
    public void Tap_on_first_step_banner_leads_player_character_there()
    {
        // With all others complete, this cutscene is the only one left to be the next step.
        CompleteAllCutscenesExcept("Utang");
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        SystemLocator.GameClock.Set(Time.Parse("08:00"), new Date(3, Month.Jan, 1)); // the first step leads to the bank
        _driver.Wait(seconds: 4);
        // The point (50, 50) lies within the banner's own coordinates. ToWindow turns it into the
        // window position that the pointer needs.
        _driver.MovePointer(Vector2.Transform(new Vector2(50), _driver.Stage.Canvases.Find("firstStep")!.ToWindow));
        // Held for a tenth of a second, so that press and release fall into different frames.
        _driver.PressPointer().Wait(seconds: 0.1f).ReleasePointer();

        _driver.WaitUntil(() => GLOBAL.CurrentScene == _driver.Place("Area 1"));
    }

    [Fact]
    public void First_ride_to_river_is_free()
    {
        SendToRiver();
        _driver.FastTravelTo("Area 2");
        // Counted after the journey to the starting place, so that only the ride itself can change
        // the number.
        int coins = GLOBAL.Player.GetCurrency(Currency.Money);
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;

        // Chooses another place first and waits for the button without tapping it. The free price
        // must then hold although a paid ride was selected before.
        _driver.Tap("ride").TapOnMap("Area 1").WaitFor<Widget>("ride"); // the usual price for other places
        _driver.TapOnMap(River).Tap("ride").WaitUntil(() => GLOBAL.CurrentScene == _driver.Place(River));

        Assert.Equal(coins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Ride_tutorial_waits_until_player_character_stands_still()
    {
        SendToRiver();
        _driver.FastTravelTo("Area 2");
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;

        // The key stays down for all four seconds, so she is still walking when the button is
        // checked.
        _driver.HoldKey(Key.D).Wait(seconds: 4);
        Assert.False(_driver.CanUse("ride"));

        _driver.ReleaseKey(Key.D);
        _driver.WaitFor<Widget>("ride");
    }

    [Fact]
    public void Ride_tutorial_is_skipped_after_paid_ride()
    {
        SendToRiver();
        GLOBAL.Player.SetCurrency(Currency.Money, 100);
        // Pays for a ride before the story is enabled, so the tutorial finds it already done when
        // it could start.
        _driver.Tap("phone").Tap("ride").TapOnMap("Area 2").Tap("ride").WaitForArrival("Area 2");
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;

        _driver.Wait(seconds: 5);
        Assert.False(_driver.CanUse("ride"));
    }

    /// <summary>Starts the quest to pay the mother's debt, for which the player needs work.</summary>
    private void WaitForWorkAdvice(string time)
    {
        // The quest is started before the cutscenes are enabled and the place is changed, so the
        // need for work exists when advice is chosen.
        _driver.StartQuest("Lunasi Utang Ibu");
        _driver.EnableRegisteredCutscenes().SetTime(time).FastTravelTo("Area 1").Wait(seconds: 20); // until all other advice is gone
    }

    /// <summary>Makes the river the next step of the story.</summary>
    private void SendToRiver()
    {
        // A locked place can't be a destination, so it is unlocked first. Callers switch the story
        // on themselves when their own preparation is done.
        SystemLocator.EnvironmentSystem.Unlock(_driver.Place(River));
        CompleteAllCutscenesExcept("Joran Mbah Karto");
    }

    private void CompleteAllCutscenesExcept(string name)
    {
        // A name that matches no cutscene completes them all, and then no next step remains.
        foreach (CutsceneGraph cutscene in _driver.Stage.Content.All<CutsceneGraph>().Where(cutscene => cutscene.name != name))
        {
            SystemLocator.CutsceneSystem.SetComplete(cutscene, Date.Now);
        }
    }
}
