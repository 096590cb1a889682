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

namespace journeys;

/// <summary>Hints about features of the game: when each is shown, and how often.</summary>
public sealed class AdviceTests : IDisposable
{
    private const string River = "so_Scene - Area 4";

    private readonly Play _play = new Play(seed: 3).BeginGame();

    private bool IsTold => _play.Stage.Canvases.Find("advice") is { IsUsable: true };

    public void Dispose() => _play.Dispose();

    [Theory]
    [InlineData("10:00", 80, 1, true)]
    [InlineData("10:00", 80, 2, false)] // has worked often enough
    [InlineData("10:00", 10, 0, false)] // too tired to work
    [InlineData("20:30", 80, 0, false)] // the stall closes too soon
    public void Work_hint_appears_on_first_days_if_player_can_work_and_has_no_other_goal(
        string time, int energy, int shifts, bool isTold)
    {
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Lunasi Utang Ibu"));
        for (int i = 0; i < shifts; i++) GameEvents.RaiseWorkStarted("Cuci Piring");
        SystemLocator.StatSystem.Energy = energy;
        _play.TellStory().At(time).RideTo("Area 1").Wait(seconds: 20); // longer than other hints stay
        Assert.Equal(isTold, IsTold);

        DirectionGuidePool.Follow(DirectionGuidePool.Set(_play.Place("Area 2"), releaseOnArrival: true));
        _play.Wait(seconds: 1);
        Assert.False(IsTold);
    }

    [Fact]
    public void Shop_hint_appears_only_once()
    {
        _play.TellStory().RideTo("Toserba");
        foreach (bool isNew in (bool[])[true, false])
        {
            SystemLocator.Get<IShopPanels>()!.OpenShop(_play.Stage.Content.Get<Shop>("Toserba"), null);
            _play.Wait(seconds: 1);
            Assert.Equal(isNew, IsTold);
            _play.Tap("close").Wait(seconds: 1);
        }
    }

    [Fact]
    public void Shop_hint_is_skipped_after_purchase_in_tutorial()
    {
        const string Meal = "Nasi Bungkus";
        GLOBAL.Player.SetCurrency(Currency.Money, 100);
        Shop shop = _play.Stage.Content.Get<Shop>("Warteg");
        bool isBought = false;
        SystemLocator.Get<IShopPanels>()!.OpenLesson(shop, _play.Stage.Content.Get<ItemData>(Meal), () => isBought = true);
        _play.Tap(Meal).Tap("yes").WaitUntil(() => isBought);

        _play.TellStory();
        SystemLocator.Get<IShopPanels>()!.OpenShop(shop, null);
        _play.Wait(seconds: 1);
        Assert.False(IsTold);
    }

    [Fact]
    public void Opening_full_bag_shows_hint()
    {
        _play.TellStory();
        foreach (string thing in (string[])["Apel", "Telur", "Tepung", "Beras", "Ayam"])
        {
            SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>(thing), ItemQuality.Biasa);
        }
        _play.Tap("openBag").Wait(seconds: 1);
        Assert.True(IsTold);
    }

    [Fact]
    public void Second_refused_gift_shows_hint_about_wishes()
    {
        _play.TellStory().At("10:00").RideTo("Warteg").Wait(seconds: 8);
        IItem soap = ItemDatabase.CreateItem(_play.Stage.Content.Get<ItemData>("Sabun Colek"), ItemQuality.Biasa)!;
        foreach (bool isAgain in (bool[])[false, true])
        {
            GameEvents.RaiseItemGiven(Play.Villager("Bu Nina"), soap);
            _play.Hear();
            _play.Wait(seconds: 2);
            Assert.Equal(isAgain, IsTold);
        }
    }

    [Fact]
    public void Hint_in_village_replaces_advertising_banner_and_disappears_by_itself()
    {
        Play.Villager("Bu Nina").AddRelation(10);
        _play.TellStory().RideTo("Area 2");
        Assert.NotNull(_play.Stage.Canvases.Find("banner"));
        Element place = _play.Stage.Canvases.Find("place")!;
        for (int frame = 0; frame < 300; frame++)
        {
            Assert.False(_play.Stage.Canvases.Find("banner") is { Opacity: > 0 });
            Assert.False(place.IsVisible && IsTold);
            _play.Stage.Step(1 / 60f);
        }

        Assert.True(IsTold);
        Assert.Null(_play.Stage.Canvases.Find("banner"));
        _play.Wait(seconds: 10);
        Assert.False(IsTold);
    }

    [Fact]
    public void Hint_disappears_at_once_when_first_step_banner_appears()
    {
        _play.TellStory().At("20:00");
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Belanjaan Ibu"));
        _play.RideTo("Area 1").Wait(seconds: 8);
        Assert.True(IsTold);

        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.Now); // next step: the bed
        _play.WaitUntil(() => _play.Stage.Canvases.Find("firstStep") is { Opacity: > 0 });
        Assert.False(IsTold); // both use the same area of the screen
    }

    [Fact]
    public void Ignored_hint_appears_three_times_at_most()
    {
        _play.TellStory();
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Belanjaan Ibu"));
        _play.Wait(seconds: 8);
        for (int times = 1; times <= 4; times++)
        {
            Assert.Equal(times <= 3, IsTold); // hint about the ringing phone
            _play.Wait(seconds: 12).RideTo(times % 2 == 0 ? "Rumah Ibu" : "Kebun Rumah Ibu").Wait(seconds: 4);
        }
    }

    [Fact]
    public void Hint_known_in_one_game_appears_again_in_new_game()
    {
        for (int lives = 0; lives < 2; lives++)
        {
            _play.TellStory();
            SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Belanjaan Ibu"));
            _play.Wait(seconds: 8);
            Assert.True(IsTold); // hint about the ringing phone
            _play.Wait(seconds: 10);

            SystemLocator.CutsceneSystem.IsStoryEnabled = false;
            _play.WaitUntil(GLOBAL.App.ToMainMenu).BeginGame();
        }
    }

    [Fact]
    public void Hint_about_handing_over_appears_when_player_has_requested_item()
    {
        foreach (string scene in (string[])["Pulang", "Pagi Pertama", "Soang Penjaga", "Shift Pertama"])
        {
            SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>(scene), Date.Now);
        }
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Belanjaan Ibu"));
        _play.RideTo("Rumah Ibu").Wait(seconds: 20); // until the hint about the phone is gone
        Assert.False(IsTold);

        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Tempe"), ItemQuality.Biasa);
        _play.Wait(seconds: 20); // this hint stays while it is useful
        Assert.True(IsTold);
    }

    [Fact]
    public void Reward_hint_appears_although_player_has_opened_quest_panel_before()
    {
        QuestData shopping = _play.Stage.Content.Get<QuestData>("Belanjaan Ibu");
        _play.TellStory().Tap("phone").Tap("quest").Wait(seconds: 1).Strike(Key.Escape).Strike(Key.Escape);
        SystemLocator.QuestSystem.StartQuest(shopping);
        SystemLocator.QuestSystem.CompleteAll(shopping);
        _play.Wait(seconds: 8);

        Assert.True(IsTold);
    }

    [Fact]
    public void Tap_on_first_step_banner_leads_player_character_there()
    {
        foreach (CutsceneGraph scene in _play.Stage.Content.All<CutsceneGraph>().Where(static scene => scene.name != "Utang"))
        {
            SystemLocator.CutsceneSystem.SetComplete(scene, Date.Now);
        }
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        SystemLocator.GameClock.Set(Time.Parse("08:00"), new Date(3, Month.Jan, 1)); // the first step leads to the bank
        _play.Wait(seconds: 4);
        _play.Stage.Input.MovePointer(Vector2.Transform(new Vector2(50), _play.Stage.Canvases.Find("firstStep")!.ToWindow));
        _play.Stage.Input.Press();
        _play.Wait(seconds: 0.1f).Stage.Input.Release();

        _play.WaitUntil(static () => GLOBAL.CurrentScene.name == "so_Scene - Area 1");
    }

    [Fact]
    public void First_ride_to_river_is_free_and_offered_only_while_player_stands_still()
    {
        SendToRiver();
        _play.RideTo("Area 2");
        int coins = GLOBAL.Player.GetCurrency(Currency.Money);
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;

        _play.Stage.Input.KeyDown(Key.D);
        _play.Wait(seconds: 4);
        Assert.False(_play.Has("ride")); // not while the player character walks
        _play.Stage.Input.KeyUp(Key.D);

        _play.Tap("ride").Tap("so_Scene - Area 1").See<Widget>("ride"); // the usual price for other places
        _play.Tap(River).Tap("ride").WaitUntil(static () => GLOBAL.CurrentScene.name == River);

        Assert.Equal(coins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Ride_tutorial_is_skipped_after_paid_ride()
    {
        SendToRiver();
        GLOBAL.Player.SetCurrency(Currency.Money, 100);
        _play.Tap("phone").Tap("ride").Tap("so_Scene - Area 2").Tap("ride").Arrive("Area 2");
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;

        _play.Wait(seconds: 5);
        Assert.False(_play.Has("ride"));
    }

    private void SendToRiver()
    {
        SystemLocator.EnvironmentSystem.Unlock(_play.Stage.Content.Get<SceneData>(River));
        foreach (CutsceneGraph scene in _play.Stage.Content.All<CutsceneGraph>().Where(static scene => scene.name != "Joran Mbah Karto"))
        {
            SystemLocator.CutsceneSystem.SetComplete(scene, Date.Now);
        }
    }
}
