/*
 * Buys trainings with coins, tickets and advertisements, and compares coins, tickets, energy,
 * experience and time with the values of the offer. Most tests call OpenTraining, which travels,
 * sets the clock to 8:00, fills the purse and opens the panel, then they tap an offer and wait
 * until the village is back. AssertResult relies on this start: it expects everything to be used
 * up and counts the minutes from 8:00. Advertisements are replaced by handlers of
 * RewardedAdRequestEvent, which Dispose removes again.
 */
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
    /// <summary>
    /// Experience needed for level 1. The gauge of the next level starts again from 0 at this
    /// value.
    /// </summary>
    private const int FirstLevel = 100;

    private readonly GameDriver _driver = new();

    public TrainingTests() => _driver.BeginGame();

    public void Dispose()
    {
        // The handlers are registered on EVENT, not on the driver, so they would otherwise answer
        // requests in later tests.
        EVENT.Clear<RewardedAdRequestEvent>();
        _driver.Dispose();
    }

    private ActivitySetting Trainings => _driver.Stage.Content.Get<ActivitySetting>("Trainings");
    private ActivitySetting.Entry Gym => Trainings.gym;
    private static int Fitness => GLOBAL.Player.GetStatLevel(StatType.Fitness).totalExp;

    /// <summary>
    /// The values a training can change, as one tuple, so that a failed comparison shows all of
    /// them together.
    /// </summary>
    private static (int Coins, int Tickets, int Energy, int Fitness, string Time) CurrentState =>
        (AmountOf(Currency.Money), AmountOf(Currency.Ticket), GLOBAL.Player.Energy, Fitness, $"{Time.Now}");

    private static int AmountOf(Currency currency) => GLOBAL.Player.GetCurrency(currency);

    [Fact]
    public void Training_raises_level_and_survives_save_and_load()
    {
        _driver.FastTravelTo("Gym").SetTime("08:00");
        int experience = 0;
        // Trains until the expected experience reaches the first level. If one training gave 30,
        // the loop would run four times and end at 120. The sum comes from the offer, not from the
        // game, so the later comparison is a real check.
        for (; experience < FirstLevel; experience += ExperienceFrom(Gym.coin))
        {
            // Each round gets just the price of one training. Nothing may be left over, because
            // the test expects 0 coins and 0 energy at the end. The offer states its energy as a
            // negative change, hence the minus sign.
            GLOBAL.Player.SetCurrency(Currency.Money, Gym.coin.cost);
            GLOBAL.Player.Energy = -Gym.coin.energyLost;
            _driver.TapVillager("Bang Togar").Tap("Latihan Kebugaran").DoubleTap("coin").WaitForVillage();
            _driver.Wait(seconds: 1);
        }
        Assert.Equal(1, GLOBAL.Player.GetStatLevel(StatType.Fitness).level);

        // After the restart, all values must come from the saved game.
        _driver.Save("Local_0").Restart().Load("Local_0").Tap("phone").Tap("profile").Wait(seconds: 0.5f);
        Assert.Equal((0, 0, 0, experience), (CurrentState.Coins, CurrentState.Tickets, CurrentState.Energy, CurrentState.Fitness));
        // The gauge shows only the experience gained since level 1: with a total of 120, it reads
        // "20/200".
        Assert.Equal($"{experience - FirstLevel}/200", ((Gauge)_driver.Stage.Canvases.Find("progress of Kebugaran")!).Text); // on the card
    }

    [Theory]
    [InlineData("coin", true)]
    [InlineData("ticket", true)]
    [InlineData("coin", false)]
    [InlineData("ticket", false)]
    [InlineData("ads", false)]
    public void Training_without_enough_money_or_energy_is_refused_with_reason(string payment, bool isPoor)
    {
        ActEntry offer = payment switch { "coin" => Gym.coin, "ticket" => Gym.kupon, _ => Gym.ads };
        // Exactly one unit is missing, either of the currency or of energy. For a cost of 50 and
        // an energy change of -20, the poor player has 49 and 20, the tired one 50 and 19.
        int amount = offer.cost - (isPoor ? 1 : 0), energy = -offer.energyLost - (isPoor ? 0 : 1);
        (int coins, int tickets) = payment == "coin" ? (amount, 0) : (0, amount);
        OpenTraining(coins, tickets, energy);

        // Tapping twice checks that a repeated attempt doesn't get through either.
        _driver.DoubleTap(payment).Wait(seconds: 1);

        // A refusal takes nothing, and the clock still shows the time set by OpenTraining.
        Assert.Equal((coins, tickets, energy, 0, "08:00"), CurrentState);
        Assert.Equal((isPoor ? Gym.says.poor : Gym.says.tired).Indonesia, _driver.KeeperText);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Texts_after_training_appear_only_if_player_stays_in_place(bool staysInPlace)
    {
        OpenTraining(Gym.coin.cost, tickets: 0, energy: 80);
        _driver.Tap("coin").WaitForVillage();
        // Leaves as soon as the training is over, before the texts are collected.
        if (!staysInPlace) _driver.StartFlow(() => GLOBAL.App.LoadArea(_driver.Place("Area 5"))).WaitForArrival("Area 5");

        // The texts are gathered over 50 checks of 0.2 seconds, ten seconds in all, since a text
        // may be gone again before the last check.
        HashSet<string> shownTexts = [];
        for (int checks = 0; checks < 50; checks++)
        {
            _driver.Wait(seconds: 0.2f);
            IEnumerable<Label> labels = SystemLocator.UISystem.VisibleNotifications
                .SelectMany(static notification => notification.Children).OfType<Label>();
            shownTexts.UnionWith(labels.Select(static label => label.Text));
            shownTexts.Add(_driver.FloatingText);
        }
        Assert.Equal(staysInPlace, shownTexts.Contains(Gym.says.after.Indonesia));
        // The energy change is negative, so its minus sign is part of the expected text.
        Assert.Equal(staysInPlace, shownTexts.Contains($"<sprite=8> {Gym.coin.energyLost}")); // with the icon of energy
    }

    [Fact]
    public void Training_for_ticket_works_with_just_enough_tickets_and_energy()
    {
        // Coins are 0, so only the tickets can pay. Both tickets and energy must come out at
        // exactly 0.
        OpenTraining(coins: 0, Gym.kupon.cost, -Gym.kupon.energyLost);
        _driver.Tap("ticket").WaitForVillage();
        AssertResult(Gym.kupon);
    }

    [Fact]
    public void Training_for_advertisement_starts_only_after_it_was_shown()
    {
        OpenTraining(coins: 0, tickets: 0, -Gym.ads.energyLost);
        // No handler is registered yet, so with the advertisements switched off, nothing can
        // answer the request.
        AdSystem.IsEnabled = false;
        _driver.Tap("ads").Tap("ok"); // the message that there is no advertisement
        // The failed attempt must cost neither energy nor time.
        Assert.Equal((0, 0, -Gym.ads.energyLost, 0, "08:00"), CurrentState);

        var adResult = new TaskCompletionSource<Result>();
        // The request gets a task that is still open, so the test decides when the advertisement
        // ends.
        EVENT.Register<RewardedAdRequestEvent>(request => request.result = adResult.Task);
        // The panel is closed while the result is pending. The training must start all the same
        // once the result arrives.
        _driver.DoubleTap("ads").Tap("close"); // the result may come after the panel
        adResult.SetResult(Result.Success());
        // Leaves time for the training to run after the result, as there is no panel left to wait
        // for.
        _driver.Wait(seconds: 6);
        AssertResult(Gym.ads);
    }

    [Fact]
    public void Each_training_offer_has_the_displayed_effects()
    {
        AdSystem.IsEnabled = false;
        // Here, each request succeeds at once, so that advertisements can be treated like the
        // other two payments.
        EVENT.Register<RewardedAdRequestEvent>(static request => request.result = Task.FromResult(Result.Success()));
        // The blouse raises two of the stats, the flip-flops lower a third one, and nothing changes the last one.
        SystemLocator.CostumeSystem.SetSlot(CostumeType.Dress, _driver.Stage.Content.Get<CostumeData>("Blus Batik"));
        foreach (ActivityType activity in Enum.GetValues<ActivityType>())
        {
            foreach (string payment in (string[])["coin", "ticket", "ads"])
            {
                // Time, purse and energy are set anew for each offer. Otherwise the trainings
                // before it would use up the day and the energy.
                _driver.SetTime("10:00");
                GLOBAL.Player.SetCurrency(Currency.Money, 1000);
                GLOBAL.Player.SetCurrency(Currency.Ticket, 1);
                GLOBAL.Player.Energy = 80;
                int experience = ExperienceIn(activity);
                OpenPanel(activity);
                // The library offers its trainings only to members. The card is bought in the
                // first round that asks for it, so the coins must cover both card and training.
                if (_driver.CanUse("join")) _driver.Tap("join");
                // The label may show a sum with the effect of the clothes. Its last number is the
                // total, which the player must really get.
                int gain = LastNumber(_driver.WaitFor<Widget>(payment).Find("gain"));
                int energyCost = LastNumber(_driver.Stage.Canvases.Find("energyLost"));

                _driver.Tap(payment).WaitForVillage();

                // Activity and payment are the same on both sides. They are there to name the
                // failing case in the message.
                var expected = (activity, payment, experience + gain, 80 - energyCost);
                Assert.Equal(expected, (activity, payment, ExperienceIn(activity), GLOBAL.Player.Energy));
            }
        }
    }

    [Fact]
    public void Advertisement_watched_in_one_game_pays_nothing_in_next()
    {
        OpenTraining(coins: 0, tickets: 0, energy: 80);
        AdSystem.IsEnabled = false; // the test answers the request itself
        var adResult = new TaskCompletionSource<Result>();
        EVENT.Register<RewardedAdRequestEvent>(request => request.result = adResult.Task);
        // Leaves the game while its advertisement is still running and starts another one under a
        // different name.
        _driver.Tap("ads").ReturnToMainMenu().BeginGame("Sari");

        // The late result belongs to the game that was left, so the new one must keep its 0
        // experience.
        adResult.SetResult(Result.Success());
        _driver.Wait(seconds: 6);

        Assert.Equal((0, 0, 80, 0), (CurrentState.Coins, CurrentState.Tickets, CurrentState.Energy, CurrentState.Fitness));
    }

    [Theory]
    [InlineData("Gym", "20:30", "Area 5")]       // the gym closes at 21:00
    [InlineData("Area 5", "01:30", "Rumah Ibu")] // falls asleep outside at 2:00
    public void Training_counts_even_if_player_is_sent_away_right_after_it(string from, string time, string to)
    {
        OpenTraining(Gym.coin.cost, tickets: 0, energy: 80, from);
        // The clock is moved only after the panel is open, since OpenTraining sets it to 8:00. An
        // hour of training from 20:30 passes closing time at 21:00, and one from 1:30 passes 2:00.
        _driver.SetTime(time).Tap("coin").Tap("ok"); // the message that it is late
        _driver.WaitForArrival(to).WaitForVillage();
        // Being sent away must not undo the training: the coins are spent and the full experience
        // is credited.
        Assert.Equal((0, ExperienceFrom(Gym.coin)), (CurrentState.Coins, CurrentState.Fitness));
    }

    [Fact]
    public void Library_card_is_refused_without_enough_coins()
    {
        // One coin short is the closest case that must still be refused.
        int tooFewCoins = Trainings.perpusMemberCost - 1;
        _driver.FastTravelTo("Perpus").SetTime("08:30");
        GLOBAL.Player.SetCurrency(Currency.Money, tooFewCoins);
        OpenPanel(ActivityType.PerpusPengetahuan);
        _driver.DoubleTap("join");

        Assert.False(GLOBAL.LibraryMember);
        Assert.Equal(tooFewCoins, CurrentState.Coins);
    }

    [Fact]
    public void Library_demands_membership_card_which_is_bought_once()
    {
        ActEntry offer = Trainings.perpusKnowledge.coin;
        _driver.FastTravelTo("Perpus").SetTime("08:30");
        // Enough for one card and one training. If the double tap on "join" bought two cards, the
        // training could no longer be paid.
        GLOBAL.Player.SetCurrency(Currency.Money, Trainings.perpusMemberCost + offer.cost);
        // With these tickets, the ticket offer is affordable too, so the 0 coins at the end show
        // that Enter picked the coin offer.
        GLOBAL.Player.SetCurrency(Currency.Ticket, Trainings.perpusKnowledge.kupon.cost);
        OpenPanel(ActivityType.PerpusPengetahuan);
        _driver.DoubleTap("join").WaitFor<Widget>("coin");
        _driver.Wait(seconds: 0.5f).PressKeys(Key.Enter).WaitForVillage(); // Enter picks the first offer, which costs coins
        Assert.True(GLOBAL.LibraryMember);
        Assert.Equal(0, CurrentState.Coins);
        Assert.Equal(ExperienceFrom(offer), ExperienceIn(ActivityType.PerpusPengetahuan));

        // The second visit must lead straight to the offers, although there are no coins left for
        // another card.
        OpenPanel(ActivityType.PerpusPengetahuan);
        Assert.True(_driver.CanUse("coin"));
    }

    [Fact]
    public void Training_tutorial_is_free_and_cannot_be_closed()
    {
        _driver.FastTravelTo("Gym").SetTime("08:00");
        // Only energy is provided. The tutorial still uses it up, as AssertResult expects 0
        // afterwards.
        GLOBAL.Player.Energy = -Gym.coin.energyLost;
        int completions = 0;
        SystemLocator.Get<IActivityPanels>()!.OpenTutorial(ActivityType.Gym, () => completions++);

        Assert.False(_driver.CanUse("close"));
        // The callback given to OpenTutorial reports the end, so the test waits for it and not for
        // the panel.
        _driver.Tap("train").WaitUntil(() => completions > 0);

        AssertResult(Gym.coin);
    }

    [Theory]
    [InlineData(ActivityType.Gym, "Gym")]
    [InlineData(ActivityType.LesKomunikasi, "Les")]
    [InlineData(ActivityType.LesPengetahuan, "Les")]
    [InlineData(ActivityType.PerpusPengetahuan, "Perpus")]
    [InlineData(ActivityType.SalonKecantikan, "Salon")]
    public void Each_training_can_be_started_at_its_spot(ActivityType activity, string place)
    {
        _driver.FastTravelTo(place).SetTime("11:00");
        IEnumerable<SceneObject> roots = _driver.Stage.Scenes.SelectMany(static scene => scene.Roots);
        // Each spot is an object at the top level of a scene, named after its activity. Single
        // also fails if a place has the same spot twice.
        SceneObject spot = roots.Single(sceneObject => sceneObject.Name == $"training of {activity}");
        // Touches the button directly, so neither the camera nor the distance to the player
        // character matters.
        spot.Get<environment.WorldButton>()!.OnTouch(new Touch(TouchKind.Click, default));
        _driver.WaitUntil(() => UISystem.Panels.TopType == typeof(screens.SkillActivity));
    }

    private void OpenTraining(int coins, int tickets, int energy, string place = "Gym")
    {
        // The time is set after the travel, so that the training begins at 8:00 wherever the
        // player came from.
        _driver.FastTravelTo(place).SetTime("08:00");
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        GLOBAL.Player.SetCurrency(Currency.Ticket, tickets);
        GLOBAL.Player.Energy = energy;
        OpenPanel(ActivityType.Gym);
    }

    private void OpenPanel(ActivityType activity)
    {
        // Opens the panel without its trainer or spot, which lets tests use it in any place, such
        // as on a street.
        SystemLocator.Get<IActivityPanels>()!.OpenActivity(activity);
        _driver.Wait(seconds: 0.2f);
    }

    /// <summary>
    /// The stat is taken from the coin offer, so this is right for the other payments only as long
    /// as they raise the same stat.
    /// </summary>
    private int ExperienceIn(ActivityType activity) => GLOBAL.Player.GetStatLevel(Trainings[activity].coin.statType).totalExp;

    /// <summary>The last number of a text: 29 in "+30 –1 = 29".</summary>
    private static int LastNumber(Element? label) => int.Parse(((Label)label!).Text.Split(' ', '+', '–')[^1]);

    /// <summary>Checks the result of a training that began at 8:00, with just enough to pay for it.</summary>
    private static void AssertResult(ActEntry offer)
    {
        Assert.Equal((0, 0, 0), (AmountOf(Currency.Money), AmountOf(Currency.Ticket), GLOBAL.Player.Energy));
        Assert.Equal(ExperienceFrom(offer), Fitness);
        // Up to nine minutes more than the training takes are accepted, because the clock also
        // runs before and after it. A training of 60 minutes may end from 9:00 to 9:09.
        Assert.InRange(new Time(8, 0).MinutesUntil(Time.Now), offer.time, offer.time + 9);
    }

    /// <summary>Experience from a training, including the bonus or malus of the clothes.</summary>
    private static int ExperienceFrom(ActEntry offer) => offer.gain + SystemLocator.CostumeSystem.GetBonus(offer.statType);
}
