/*
 * Drives the whole game through GameDriver and checks guides from two sides: GuideShown of a
 * quest's running instance, and the guide or goal that is current in the world. xUnit creates the
 * class anew for each test, so each one has its own game with the villagers unlocked, and disposes
 * it afterwards. RunQuest starts a quest and returns its instance, whose guide a test can then
 * switch directly, while FollowGuide walks guides to their end across scenes. Clock, quests and
 * cutscenes are reached through static entry points, so the order of the steps within a test
 * matters.
 */
using actor;
using core;
using cutscene;
using economy;
using environment;
using item;
using quest;
using time;
using static journeys.QuestSteps;
using static shared.ItemNames;

namespace journeys;

/// <summary>Guides that lead the player to the places of quests: when they are shown, and where to.</summary>
public sealed class GuideTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame().UnlockAllVillagers();

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Guide_returns_in_the_morning_after_player_fell_asleep_at_place_of_appointment()
    {
        _driver.StartQuest("Angga Hangout1");
        _driver.AnswerChat(GameDriver.Villager("Angga"), FirstAnswer).SleepUntil(Weekday.Sun, week: 2);
        QuestInstance invitation = RunQuest("Polisi di Alun-Alun");
        // Hidden first, so that the last assertion can hold only if the guide has been shown anew.
        invitation.ShowGuide(false);
        _driver.FastTravelTo("Area 1");
        // No step puts her to sleep. The clock, set to 01:59, brings the message about.
        SystemLocator.GameClock.Set(Time.Parse("01:59"), DayOf(Weekday.Mon, week: 3));
        _driver.Tap("ok").WaitForVillage(); // the message that she has fallen asleep
        Assert.True(invitation.GuideShown);
    }

    [Fact]
    public void Guide_leads_to_cutscene_again_when_its_hour_has_come()
    {
        CutsceneGraph cutscene = _driver.EnableRegisteredCutscenes().Stage.Content.Get<CutsceneGraph>("Reza Jadian"); // starts after dark
        SystemLocator.CutsceneSystem.RegisterToPlay(cutscene);
        _driver.SetTime("07:00");
        _driver.StartQuest("Panggung Malam Ini");

        // In the morning, the guide ends at the place of the cutscene.
        FollowGuide();
        Assert.Equal(_driver.Place("Area 2"), GLOBAL.CurrentScene);

        // During the day, no guide leads back there.
        _driver.GoTo("Area 1").Wait(seconds: 10);
        // The ten seconds before give a wrong guide time to appear. Checked at once, its absence
        // would prove little.
        Assert.Null(_driver.CurrentGuide);

        // After dark, a new one does.
        _driver.SetTime("18:59").Wait(seconds: 2);
        // The hour has come by passing time, from 18:59 on. Without a new guide, this returns at
        // once and leaves the player in Area 1, far from the cutscene.
        FollowGuide();
        _driver.PlayCutscene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(cutscene));
    }

    [Fact]
    public void Guide_to_closed_place_is_refused_and_current_guide_stays()
    {
        QuestInstance debt = RunQuest("Lunasi Utang Ibu"), errand = RunQuest("Jual Tangkapan");
        errand.ShowGuide(true);
        _driver.SetTime("16:00").OpenNoticeBoard().Tap("map"); // savings goals come first
        Assert.False(debt.GuideShown);
        Assert.True(errand.GuideShown);
        // The expected text comes from the gate itself, so the test checks which message is shown,
        // and not its wording.
        Assert.Equal(SceneGate.GetClosedText(_driver.Place("Bank")), _driver.NotificationText);
    }

    [Fact]
    public void Guide_of_another_quest_replaces_current_one()
    {
        QuestInstance karto = RunQuest("Temui Mbah Karto"), bank = RunQuest("Ke Bank Pelundi");
        // Starting the second quest may have moved the guide already, so the test first brings
        // about a known state.
        karto.ShowGuide(true);
        Assert.True(karto.GuideShown);

        bank.ShowGuide(true);
        Assert.True(bank.GuideShown);
        Assert.False(karto.GuideShown);
    }

    [Fact]
    public void Map_button_shows_guide_and_hides_it_again()
    {
        QuestInstance karto = RunQuest("Temui Mbah Karto");
        // A new quest can show its guide by itself, and the first tap would then hide it instead
        // of showing it.
        karto.ShowGuide(false);
        _driver.OpenNoticeBoard().Tap("map");
        Assert.True(karto.GuideShown);

        _driver.Tap("map");
        Assert.False(karto.GuideShown);
    }

    [Fact]
    public void Guide_ends_at_its_target()
    {
        QuestInstance quest = RunQuest("Temui Mbah Karto");
        quest.ShowGuide(true);
        Assert.True(quest.GuideShown);

        _driver.FastTravelTo("Area 4");
        // Arrival alone completes this quest, and with it the guide ends.
        Assert.True(SystemLocator.QuestSystem.IsCompleted(quest.Data));
        Assert.False(quest.GuideShown);
    }

    [Fact]
    public void New_errand_takes_over_guide_from_invitation()
    {
        QuestInstance invitation = RunQuest("Kafe Tanpa Nama");
        Assert.True(invitation.GuideShown);

        QuestInstance errand = RunQuest("Belanjaan Ibu");
        Assert.True(errand.GuideShown);
        Assert.False(invitation.GuideShown);
    }

    [Fact]
    public void Guide_of_errand_returns_once_first_cutscenes_are_over()
    {
        QuestInstance errand = RunQuest("Jual Tangkapan");
        Assert.False(HasGuideAfter("Pagi Pertama"));
        // Completed cutscenes add up over both calls, so this one checks the state after all
        // three.
        Assert.True(HasGuideAfter("Soang Penjaga", "Shift Pertama"));

        bool HasGuideAfter(params ReadOnlySpan<string> cutscenes)
        {
            foreach (string name in cutscenes)
            {
                SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>(name), Date.Now);
            }
            // The cutscenes are only marked as complete, not played. The game needs some frames to
            // react to that.
            _driver.Wait(seconds: 1);
            return errand.GuideShown;
        }
    }

    [Theory]
    [InlineData("Warteg", "Warteg")]
    [InlineData("Area 1", "Toserba")]
    [InlineData("Area 4", "Toserba")] // Mbah Karto buys fish there, too, but he has sent the player to another shop
    public void Errand_to_sell_guides_to_keeper_of_current_shop_or_else_to_general_store(string place, string shop)
    {
        _driver.StartQuest("Jual Tangkapan");
        _driver.SetTime("10:00").FastTravelTo(place);
        // Goal is the end of the whole way, whereas Current of a guide is the next place on it.
        Assert.Equal(_driver.Place(shop), DirectionGuidePool.Goal);
    }

    [Fact]
    public void Errand_from_cutscene_guides_around_closed_street()
    {
        _driver.SetTime("08:30").FastTravelTo("Area 4");
        SystemLocator.CutsceneSystem.DirectPlay(_driver.Stage.Content.Get<CutsceneGraph>("Joran Mbah Karto"));
        _driver.PlayCutscene();

        // Only the next place shows which way round the guide takes. If there is no guide, the
        // left side is compared with null and the test fails.
        Assert.Equal(_driver.Place("Area 1"), _driver.CurrentGuide?.Current);
    }

    [Theory]
    [InlineData("Belanjaan Ibu", "Toserba")]
    [InlineData("Rambut Baru", "Salon")]
    public void Guide_continues_to_counter_inside_shop(string quest, string shop)
    {
        _driver.StartQuest(quest);
        _driver.SetTime("11:00").FastTravelTo(shop);

        // The player already is in the shop, so a guide that ended at its door would be null here.
        Assert.NotNull(_driver.CurrentGuide);
    }

    [Fact]
    public void Buying_requested_item_guides_to_villager_who_wants_it()
    {
        _driver.StartQuest("Belanjaan Ibu");
        _driver.FastTravelTo("Toserba");
        GLOBAL.Player.SetCurrency(Currency.Money, 100);
        // Buys without the shop's widgets, which is why the money has to be set beforehand.
        SystemLocator.EconomySystem.Buy(_driver.Stage.Content.Get<ItemData>(Tempeh), ItemQuality.Biasa);
        _driver.Wait(seconds: 2);

        Assert.Equal(_driver.Place("Area 2"), _driver.CurrentGuide?.Current); // leads out of the shop
    }

    [Fact]
    public void Hidden_guide_of_errand_stays_hidden_after_cutscene()
    {
        _driver.AddToBag(Tempeh);
        QuestInstance errand = RunQuest("Belanjaan Ibu");
        errand.ShowGuide(false);

        SystemLocator.CutsceneSystem.DirectPlay(_driver.Stage.Content.Get<CutsceneGraph>("Satu Kursi")); // ends late
        _driver.PlayCutscene();
        _driver.Wait(seconds: 0.5f);
        Assert.False(errand.GuideShown);
    }

    /// <summary>Starts a quest and returns it, to see whether its guide is shown.</summary>
    private QuestInstance RunQuest(string name)
    {
        QuestData quest = _driver.StartQuest(name);
        // Single throws if the quest is not active, or active twice, so a failed start shows up
        // here and not in a later assertion.
        return (QuestInstance)SystemLocator.QuestSystem.ActiveQuests.Single(instance => instance.Data == quest);
    }

    /// <summary>Follows the guide from place to place, until there is none.</summary>
    private void FollowGuide()
    {
        while (_driver.CurrentGuide is { } guide)
        {
            // Has to be read before the walk, which may change the scene. A guide whose target
            // lies within the same scene would never fulfil the wait below.
            SceneData before = GLOBAL.CurrentScene;
            guide.WalkToTarget();
            // The two seconds let the next guide appear. Without them, the loop could find none
            // and stop halfway.
            _driver.WaitUntil(() => GLOBAL.CurrentScene != before).Wait(seconds: 2);
        }
    }
}
