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

/// <summary>Trainings, which raise a stat for coins, tickets or advertising, and take an hour.</summary>
public sealed class TrainingTests : IDisposable
{
    private const int FirstLevel = 100;

    private readonly Play _play = new();

    public TrainingTests() => _play.BeginGame();

    public void Dispose()
    {
        EVENT.Clear<RewardedAdRequestEvent>();
        _play.Dispose();
    }

    private ActivitySetting Trainings => _play.Stage.Content.Get<ActivitySetting>("Trainings");
    private ActivitySetting.Entry Gym => Trainings.gym;
    private static int Fitness => GLOBAL.Player.GetStatLevel(StatType.Fitness).totalExp;

    private static (int Coins, int Tickets, int Energy, int Fitness, string Time) Now =>
        (Purse(Currency.Money), Purse(Currency.Ticket), GLOBAL.Player.Energy, Fitness, $"{Time.Now}");

    private static int Purse(Currency currency) => GLOBAL.Player.GetCurrency(currency);
    private string Said => ((Label)_play.Stage.Canvases.Find("keeperSays")!).Text;

    [Fact]
    public void Training_raises_level_and_survives_save_and_load()
    {
        _play.RideTo("Gym").At("08:00");
        int learnt = 0;
        for (; learnt < FirstLevel; learnt += LearntBy(Gym.coin))
        {
            GLOBAL.Player.SetCurrency(Currency.Money, Gym.coin.cost);
            GLOBAL.Player.Energy = -Gym.coin.energyLost;
            _play.TapVillager("Bang Togar").Tap("Latihan Kebugaran").DoubleTap("coin").See<Widget>("phone");
            _play.Wait(seconds: 1);
        }
        Assert.Equal(1, GLOBAL.Player.GetStatLevel(StatType.Fitness).level);

        _play.Save("Local_0").Restart().Load("Local_0").Tap("phone").Tap("profile").Wait(seconds: 0.5f);
        Assert.Equal((0, 0, 0, learnt), (Now.Coins, Now.Tickets, Now.Energy, Now.Fitness));
        Assert.Equal($"{learnt - FirstLevel}/200", ((Gauge)_play.Stage.Canvases.Find("progress of Kebugaran")!).Text); // on the card
    }

    [Theory]
    [InlineData("coin", true)]
    [InlineData("kupon", true)]
    [InlineData("coin", false)]
    [InlineData("kupon", false)]
    [InlineData("ads", false)]
    public void Training_without_enough_money_or_energy_is_refused_with_reason(string way, bool isPoor)
    {
        ActEntry run = way switch { "coin" => Gym.coin, "kupon" => Gym.kupon, _ => Gym.ads };
        int purse = run.cost - (isPoor ? 1 : 0), energy = -run.energyLost - (isPoor ? 0 : 1);
        (int coins, int tickets) = way == "coin" ? (purse, 0) : (0, purse);
        Begin(coins, tickets, energy);

        _play.DoubleTap(way).Wait(seconds: 1);

        Assert.Equal((coins, tickets, energy, 0, "08:00"), Now);
        Assert.Equal((isPoor ? Gym.says.poor : Gym.says.tired).Indonesia, Said);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Texts_after_training_appear_only_if_player_stays_in_place(bool stays)
    {
        Begin(Gym.coin.cost, tickets: 0, energy: 80);
        _play.Tap("coin").See<Widget>("phone");
        if (!stays) _play.WaitUntil(() => GLOBAL.App.LoadArea(_play.Place("Area 5"))).Arrive("Area 5");

        HashSet<string> read = [];
        for (int looks = 0; looks < 50; looks++)
        {
            _play.Wait(seconds: 0.2f);
            IEnumerable<Element> seen = SystemLocator.UISystem.News.SelectMany(static news => news.Children);
            read.UnionWith(seen.OfType<Label>().Select(static words => words.Text));
            read.Add(((Label)_play.Stage.Canvases.Find("overHead")!).Text);
        }
        Assert.Equal(stays, read.Contains(Gym.says.after.Indonesia));
        Assert.Equal(stays, read.Contains($"<sprite=8> {Gym.coin.energyLost}"));
    }

    [Fact]
    public void Training_for_ticket_works_with_just_enough_tickets_and_energy()
    {
        Begin(coins: 0, Gym.kupon.cost, -Gym.kupon.energyLost);
        _play.Tap("kupon").See<Widget>("phone");
        AssertDone(Gym.kupon);
    }

    [Fact]
    public void Training_for_advertisement_starts_only_after_it_was_shown()
    {
        Begin(coins: 0, tickets: 0, -Gym.ads.energyLost);
        AdSystem.IsWanted = false;
        _play.Tap("ads").Tap("ok");
        Assert.Equal((0, 0, -Gym.ads.energyLost, 0, "08:00"), Now);

        var seen = new TaskCompletionSource<Result>();
        EVENT.Register<RewardedAdRequestEvent>(request => request.result = seen.Task);
        _play.DoubleTap("ads").Tap("close"); // the result may come after the panel
        seen.SetResult(Result.Success());
        _play.Wait(seconds: 6);
        AssertDone(Gym.ads);
    }

    [Fact]
    public void Each_training_offer_has_the_displayed_effects()
    {
        AdSystem.IsWanted = false;
        EVENT.Register<RewardedAdRequestEvent>(static request => request.result = Task.FromResult(Result.Success()));
        // The blouse raises two of the stats, the flip-flops lower a third one, and nothing changes the last one.
        SystemLocator.CostumeSystem.SetSlot(CostumeType.Dress, _play.Stage.Content.Get<CostumeData>("Blus Batik"));
        foreach (ActivityType activity in Enum.GetValues<ActivityType>())
        {
            foreach (string way in (string[])["coin", "kupon", "ads"])
            {
                _play.At("10:00");
                GLOBAL.Player.SetCurrency(Currency.Money, 1000);
                GLOBAL.Player.SetCurrency(Currency.Ticket, 1);
                GLOBAL.Player.Energy = 80;
                int learnt = LearntFor(activity);
                Open(activity);
                if (_play.Has("join")) _play.Tap("join");
                int gain = LastNumber(_play.See<Widget>(way).Find("gain"));
                int energy = LastNumber(_play.Stage.Canvases.Find("energyLost"));

                _play.Tap(way).See<Widget>("phone");

                Assert.Equal((activity, way, learnt + gain, 80 - energy), (activity, way, LearntFor(activity), GLOBAL.Player.Energy));
            }
        }
    }

    [Fact]
    public void Advertisement_watched_in_one_game_pays_nothing_in_next()
    {
        Begin(coins: 0, tickets: 0, energy: 80);
        AdSystem.IsWanted = false; // this test answers the request itself
        var seen = new TaskCompletionSource<Result>();
        EVENT.Register<RewardedAdRequestEvent>(request => request.result = seen.Task);
        _play.Tap("ads").WaitUntil(GLOBAL.App.ToMainMenu).BeginGame("Sari");

        seen.SetResult(Result.Success());
        _play.Wait(seconds: 6);

        Assert.Equal((0, 0, 80, 0), (Now.Coins, Now.Tickets, Now.Energy, Now.Fitness));
    }

    [Theory]
    [InlineData("Gym", "20:30", "Area 5")]       // the gym closes at 21:00
    [InlineData("Area 5", "01:30", "Rumah Ibu")] // falls asleep outside at 2:00
    public void Training_counts_even_if_player_is_sent_away_right_after_it(string from, string time, string to)
    {
        Begin(Gym.coin.cost, tickets: 0, energy: 80, from);
        _play.At(time).Tap("coin").Tap("ok").Arrive(to).See<Widget>("phone");
        Assert.Equal((0, LearntBy(Gym.coin)), (Now.Coins, Now.Fitness));
    }

    [Fact]
    public void Library_demands_membership_card_which_is_bought_once()
    {
        (int card, ActEntry run) = (Trainings.perpusMemberCost, Trainings.perpusKnowledge.coin);
        _play.RideTo("Perpus").At("08:30");
        GLOBAL.Player.SetCurrency(Currency.Money, card - 1);
        Open(ActivityType.PerpusPengetahuan);
        _play.DoubleTap("join");
        Assert.Equal((card - 1, false), (Now.Coins, GLOBAL.LibraryMember));

        GLOBAL.Player.SetCurrency(Currency.Money, card + run.cost);
        GLOBAL.Player.SetCurrency(Currency.Ticket, Trainings.perpusKnowledge.kupon.cost);
        _play.DoubleTap("join").See<Widget>("coin");
        _play.Wait(seconds: 0.5f).Strike(Key.Enter).See<Widget>("phone"); // Enter picks the first offer
        Assert.Equal((0, true, LearntBy(run)),
            (Now.Coins, GLOBAL.LibraryMember, GLOBAL.Player.GetStatLevel(StatType.Intelligence).totalExp));

        Open(ActivityType.PerpusPengetahuan);
        Assert.True(_play.Has("coin"));
    }

    [Fact]
    public void Training_tutorial_is_free_and_cannot_be_closed()
    {
        _play.RideTo("Gym").At("08:00");
        GLOBAL.Player.Energy = -Gym.coin.energyLost;
        int done = 0;
        SystemLocator.Get<IActivityPanels>()!.OpenLesson(ActivityType.Gym, () => done++);

        Assert.False(_play.Has("close"));
        _play.Tap("train").WaitUntil(() => done > 0);

        AssertDone(Gym.coin);
    }

    [Theory]
    [InlineData(ActivityType.Gym, "Gym")]
    [InlineData(ActivityType.LesKomunikasi, "Les")]
    [InlineData(ActivityType.LesPengetahuan, "Les")]
    [InlineData(ActivityType.PerpusPengetahuan, "Perpus")]
    [InlineData(ActivityType.SalonKecantikan, "Salon")]
    public void Each_training_can_be_started_at_its_spot(ActivityType activity, string place)
    {
        _play.RideTo(place).At("11:00");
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

    private int LearntFor(ActivityType activity) => GLOBAL.Player.GetStatLevel(Trainings[activity].coin.statType).totalExp;

    /// <summary>The last number of a text: 29 in "+30 –1 = 29".</summary>
    private static int LastNumber(Element? words) => int.Parse(((Label)words!).Text.Split(' ', '+', '–')[^1]);

    /// <summary>Checks the result of a training that began at 8:00, with just enough to pay for it.</summary>
    private static void AssertDone(ActEntry run)
    {
        Assert.Equal((0, 0, 0, LearntBy(run)), (Now.Coins, Now.Tickets, Now.Energy, Now.Fitness));
        Assert.InRange(new Time(8, 0).MinutesUntil(Time.Now), run.time, run.time + 9);
    }

    /// <summary>Experience from a training, including the bonus or malus of the clothes.</summary>
    private static int LearntBy(ActEntry run) => run.gain + SystemLocator.CostumeSystem.GetBonus(run.statType);
}
