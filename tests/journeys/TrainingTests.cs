using actor;
using ads;
using core;
using economy;
using gameEvent;
using online;
using outfit;
using player;
using time;
using tovarine.util;
using userInterface;

namespace journeys;

/// <summary>She pays to learn, and an hour passes.</summary>
public sealed class TrainingTests : IDisposable
{
    private readonly Play _play = new();

    public TrainingTests() => _play.BeginGame();

    public void Dispose()
    {
        EVENT.Clear<RewardedAdRequestEvent>();
        _play.Dispose();
    }

    private static int Fitness => GLOBAL.Player.GetStatLevel(StatType.Fitness).totalExp;

    private static (int Coins, int Tickets, int Energy, int Fitness, string Time) Now =>
        (Purse(Currency.Money), Purse(Currency.Ticket), GLOBAL.Player.Energy, Fitness, $"{Time.Now}");

    private static int Purse(Currency currency) => GLOBAL.Player.GetCurrency(currency);
    private string Said => ((Label)_play.Stage.Canvases.Find("keeperSays")!).Text;

    [Fact]
    public void She_trains_until_a_level_rises_and_finds_it_after_a_load()
    {
        _play.RideTo("Gym").At("08:00");
        GLOBAL.Player.SetCurrency(Currency.Money, 120);
        Wear("Kaus Kaki Putih"); // outweigh her flip-flops
        for (int runs = 0; runs < 4; runs++)
        {
            _play.TapVillager("Bang Togar").Tap("Latihan Kebugaran").DoubleTap("coin").See<Widget>("phone");
            _play.Wait(seconds: 1);
        }
        Assert.Equal((0, 0, 0, 120, "12:0"), Now with { Time = Now.Time[..4] });
        Assert.Equal(1, GLOBAL.Player.GetStatLevel(StatType.Fitness).level);

        _play.Save("Local_0").Restart().Load("Local_0").Tap("phone").Tap("profile").Wait(seconds: 0.5f);
        Assert.Equal((0, 0, 0, 120, "12:0"), Now with { Time = Now.Time[..4] });
        Assert.Equal("20/200", ((Gauge)_play.Stage.Canvases.Find("progress of Kebugaran")!).Text); // on her card
    }

    [Theory]
    [InlineData(29, 0, 80, "coin", "KURANG! ...Bukan semangatmu. Isi dompetmu.")]
    [InlineData(30, 0, 80, "kupon", "KURANG! ...Bukan semangatmu. Isi dompetmu.")]
    [InlineData(30, 1, 19, "coin", "UDAH! ...Otot juga perlu dibacakan dongeng.")]
    [InlineData(30, 1, 19, "kupon", "UDAH! ...Otot juga perlu dibacakan dongeng.")]
    [InlineData(30, 1, 19, "ads", "UDAH! ...Otot juga perlu dibacakan dongeng.")]
    public void For_want_of_one_she_does_not_train_and_hears_why(int coins, int tickets, int energy, string way, string why)
    {
        Begin(coins, tickets, energy);

        _play.DoubleTap(way).Wait(seconds: 1);

        Assert.Equal((coins, tickets, energy, 0, "08:00"), Now);
        Assert.Equal(why, Said);
    }

    [Fact]
    public void With_just_enough_she_trains_twice_as_hard_for_a_ticket()
    {
        Begin(coins: 0, tickets: 1, energy: 20);
        _play.Tap("kupon").See<Widget>("phone");
        Assert.Equal((0, 0, 0, 59, "09:00"), Now); // in flip-flops
    }

    [Fact]
    public void For_an_advertisement_she_trains_as_soon_as_somebody_shows_one()
    {
        Begin(coins: 0, tickets: 0, energy: 80);
        AdSystem.IsWanted = false;
        _play.Tap("ads").Tap("ok");
        Assert.Equal((0, 0, 80, 0, "08:00"), Now);

        var seen = new TaskCompletionSource<Result>();
        EVENT.Register<RewardedAdRequestEvent>(request => request.result = seen.Task);
        _play.DoubleTap("ads").Tap("close"); // it may answer when she has left the panel
        seen.SetResult(Result.Success());
        _play.Wait(seconds: 6);
        Assert.Equal((0, 0, 60, 9, "09:0"), Now with { Time = Now.Time[..4] });
    }

    [Fact]
    public void What_she_has_watched_in_one_game_is_no_use_in_another()
    {
        Begin(coins: 0, tickets: 0, energy: 80);
        AdSystem.IsWanted = false; // somebody else shows one here
        var seen = new TaskCompletionSource<Result>();
        EVENT.Register<RewardedAdRequestEvent>(request => request.result = seen.Task);
        _play.Tap("ads").WaitUntil(GLOBAL.App.ToMainMenu).BeginGame("Sari");

        seen.SetResult(Result.Success());
        _play.Wait(seconds: 6);

        Assert.Equal((0, 0, 80, 0), (Now.Coins, Now.Tickets, Now.Energy, Now.Fitness));
    }

    [Theory]
    [InlineData("Gym", "20:30", "Area 5")]       // it closes at nine: she is seen to the door
    [InlineData("Area 5", "01:30", "Rumah Ibu")] // nobody can stay up after two: somebody carries her home
    public void Whatever_comes_after_the_hour_she_has_learnt_it_and_is_told(string from, string time, string to)
    {
        Begin(coins: 30, tickets: 0, energy: 80, from);
        _play.At(time).Tap("coin").Tap("ok").Arrive(to).See<Widget>("phone");
        Assert.Equal((0, 29), (Now.Coins, Now.Fitness));
    }

    [Fact]
    public void The_library_wants_to_see_a_card_which_she_buys_once()
    {
        _play.RideTo("Perpus").At("08:30");
        GLOBAL.Player.SetCurrency(Currency.Money, 499);
        Open(ActivityType.PerpusPengetahuan);
        _play.DoubleTap("join");
        Assert.Equal((499, false), (Now.Coins, GLOBAL.LibraryMember));

        GLOBAL.Player.SetCurrency(Currency.Money, 515);
        _play.DoubleTap("join").Tap("coin").See<Widget>("phone");
        Assert.Equal((0, true, 25), (Now.Coins, GLOBAL.LibraryMember, GLOBAL.Player.GetStatLevel(StatType.Intelligence).totalExp));

        Open(ActivityType.PerpusPengetahuan);
        Assert.True(_play.Has("coin"));
    }

    [Fact]
    public void A_lesson_trains_her_for_nothing_and_goes_on()
    {
        _play.RideTo("Gym").At("08:00");
        int done = 0;
        SystemLocator.Get<IActivityPanels>()!.OpenLesson(ActivityType.Gym, () => done++);

        Assert.False(_play.Has("close"));
        _play.Tap("train").WaitUntil(() => done > 0);

        Assert.Equal((0, 0, 60, 29, "09:0"), Now with { Time = Now.Time[..4] });
    }

    [Theory]
    [InlineData(ActivityType.Gym, "Gym")]
    [InlineData(ActivityType.LesKomunikasi, "Les")]
    [InlineData(ActivityType.LesPengetahuan, "Les")]
    [InlineData(ActivityType.PerpusPengetahuan, "Perpus")]
    [InlineData(ActivityType.SalonKecantikan, "Salon")]
    public void Each_training_has_its_spot(ActivityType activity, string place)
    {
        _play.RideTo(place).At("10:00");
        IEnumerable<SceneObject> things = _play.Stage.Scenes.SelectMany(static scene => scene.Roots);
        SceneObject spot = things.Single(thing => thing.Name == $"training of {activity}");
        spot.Get<environment.WorldButton>()!.OnTouch(new Touch(TouchKind.Click, default));
        _play.WaitUntil(() => UISystem.Panels.TopType == typeof(screens.SkillActivity));
    }

    private void Begin(int coins, int tickets, int energy, string place = "Gym")
    {
        _play.RideTo(place).At("08:00");
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        GLOBAL.Player.SetCurrency(Currency.Ticket, tickets);
        GLOBAL.Player.Energy = energy;
        Open(ActivityType.Gym);
    }

    private void Open(ActivityType activity)
    {
        SystemLocator.Get<IActivityPanels>()!.OpenActivity(activity);
        _play.Wait(seconds: 0.2f);
    }

    private void Wear(string name)
    {
        CostumeData costume = _play.Stage.Content.Get<CostumeData>(name);
        SystemLocator.CostumeSystem.AddCostume(costume);
        SystemLocator.CostumeSystem.Loadout.Equip(costume);
    }
}
