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

/// <summary>What she is told the first time that it is of use.</summary>
public sealed class AdviceTests : IDisposable
{
    private const string River = "so_Scene - Area 4";

    private readonly Play _play = new Play(seed: 3).BeginGame();

    private bool IsTold => _play.Stage.Canvases.Find("advice") is { IsUsable: true };

    public void Dispose() => _play.Dispose();

    [Theory]
    [InlineData("10:00", 80, 1, true)]
    [InlineData("10:00", 80, 2, false)] // she knows it by now
    [InlineData("10:00", 10, 0, false)] // she is too tired
    [InlineData("20:30", 80, 0, false)] // it closes before she is there
    public void On_her_first_days_she_is_told_where_there_is_work_when_she_has_nothing_else_to_do(
        string time, int energy, int shifts, bool isTold)
    {
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Lunasi Utang Ibu"));
        for (int i = 0; i < shifts; i++) GameEvents.RaiseWorkStarted("Cuci Piring");
        SystemLocator.StatSystem.Energy = energy;
        _play.TellStory().At(time).RideTo("Area 1").Wait(seconds: 20); // however long she looks at it
        Assert.Equal(isTold, IsTold);

        DirectionGuidePool.Follow(DirectionGuidePool.Set(_play.Place("Area 2"), releaseOnArrival: true));
        _play.Wait(seconds: 1);
        Assert.False(IsTold);
    }

    [Fact]
    public void She_is_told_once_how_a_shop_works()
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
    public void Who_has_bought_her_first_meal_in_a_scene_is_not_told_how()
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
    public void In_her_first_bag_she_is_told_that_it_is_full()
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
    public void Whose_presents_nobody_wants_is_told_where_the_wishes_stand()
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
    public void Over_the_village_it_comes_in_place_of_a_poster_and_goes_when_she_has_read_it()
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
    public void It_makes_room_for_a_first_step_that_comes_meanwhile()
    {
        _play.TellStory().At("20:00");
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Belanjaan Ibu"));
        _play.RideTo("Area 1").Wait(seconds: 8);
        Assert.True(IsTold);

        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.Now); // off to bed
        _play.WaitUntil(() => _play.Stage.Canvases.Find("firstStep") is { Opacity: > 0 });
        Assert.False(IsTold); // at once: they hang at the same place
    }

    [Fact]
    public void What_she_does_not_follow_she_is_told_three_times_at_most()
    {
        _play.TellStory();
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Belanjaan Ibu"));
        _play.Wait(seconds: 8);
        for (int times = 1; times <= 4; times++)
        {
            Assert.Equal(times <= 3, IsTold); // her phone rings
            _play.Wait(seconds: 12).RideTo(times % 2 == 0 ? "Rumah Ibu" : "Kebun Rumah Ibu").Wait(seconds: 4);
        }
    }

    [Fact]
    public void What_she_has_read_in_another_life_she_is_told_again()
    {
        for (int lives = 0; lives < 2; lives++)
        {
            _play.TellStory();
            SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Belanjaan Ibu"));
            _play.Wait(seconds: 8);
            Assert.True(IsTold); // her phone rings
            _play.Wait(seconds: 10);

            SystemLocator.CutsceneSystem.TellsStory = false;
            _play.WaitUntil(GLOBAL.App.ToMainMenu).BeginGame();
        }
    }

    [Fact]
    public void With_what_she_was_sent_for_she_is_told_how_to_hand_it_over()
    {
        foreach (string scene in (string[])["Pulang", "Pagi Pertama", "Soang Penjaga", "Shift Pertama"])
        {
            SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>(scene), Date.Now);
        }
        SystemLocator.CutsceneSystem.TellsStory = true;
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Belanjaan Ibu"));
        _play.RideTo("Rumah Ibu").Wait(seconds: 20); // so long she is told that her phone rings
        Assert.False(IsTold);

        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Tempe"), ItemQuality.Biasa);
        _play.Wait(seconds: 20); // as long as her mother waits beside her
        Assert.True(IsTold);
    }

    [Fact]
    public void Who_has_looked_at_her_quests_before_is_still_told_where_her_first_reward_waits()
    {
        QuestData shopping = _play.Stage.Content.Get<QuestData>("Belanjaan Ibu");
        _play.TellStory().Tap("phone").Tap("quest").Wait(seconds: 1).Strike(Key.Escape).Strike(Key.Escape);
        SystemLocator.QuestSystem.StartQuest(shopping);
        SystemLocator.QuestSystem.CompleteAll(shopping);
        _play.Wait(seconds: 8);

        Assert.True(IsTold);
    }

    [Fact]
    public void A_tap_on_what_she_is_told_to_do_takes_her_there()
    {
        foreach (CutsceneGraph scene in _play.Stage.Content.All<CutsceneGraph>().Where(static scene => scene.name != "Utang"))
        {
            SystemLocator.CutsceneSystem.SetComplete(scene, Date.Now);
        }
        SystemLocator.CutsceneSystem.TellsStory = true;
        SystemLocator.GameClock.Set(Time.Parse("08:00"), new Date(3, Month.Jan, 1)); // off to the Bank
        _play.Wait(seconds: 4);
        _play.Stage.Input.MovePointer(Vector2.Transform(new Vector2(50), _play.Stage.Canvases.Find("firstStep")!.ToWindow));
        _play.Stage.Input.Press();
        _play.Wait(seconds: 0.1f).Stage.Input.Release();

        _play.WaitUntil(static () => GLOBAL.CurrentScene.name == "so_Scene - Area 1");
    }

    [Fact]
    public void On_her_way_to_the_river_Mang_Pepeng_takes_her_for_nothing()
    {
        SendToRiver();
        _play.RideTo("Area 2");
        int coins = GLOBAL.Player.GetCurrency(Currency.Money);
        SystemLocator.CutsceneSystem.TellsStory = true;

        _play.Stage.Input.KeyDown(Key.D);
        _play.Wait(seconds: 4);
        Assert.False(_play.Has("ride")); // she is on her way
        _play.Stage.Input.KeyUp(Key.D);

        _play.Tap("ride").Tap("so_Scene - Area 1").See<Widget>("ride"); // that would cost her as ever
        _play.Tap(River).Tap("ride").WaitUntil(static () => GLOBAL.CurrentScene.name == River);

        Assert.Equal(coins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Who_has_paid_Mang_Pepeng_for_a_ride_is_not_taught_how()
    {
        SendToRiver();
        GLOBAL.Player.SetCurrency(Currency.Money, 100);
        _play.Tap("phone").Tap("ride").Tap("so_Scene - Area 2").Tap("ride").Arrive("Area 2");
        SystemLocator.CutsceneSystem.TellsStory = true;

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
