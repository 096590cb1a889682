/*
 * Checks the course of a quest from its start to its completion or failure and the payment of its
 * reward. The tests act as the player would, by visits, clothes and gifts, or raise game events,
 * and compare the messages that the base class collects in Events. Comparing the whole list also
 * shows that nothing else was reported. Completion and payment are two steps: a completed quest
 * with a reward waits in QuestsToClaim until ClaimReward pays it.
 */
using actor;
using chat;
using core;
using dialog;
using economy;
using outfit;
using player;
using rules;

namespace quest.tests;

/// <summary>How quests start and end, and what they pay.</summary>
public sealed class QuestSystemTests(GameFixture game) : QuestTest(game)
{
    /// <summary>
    /// Has to change whenever a quest is added or removed. It keeps the test below from passing
    /// when part of the content isn't loaded.
    /// </summary>
    private const int QuestCount = 171;
    private const string VisitBank = "Ke Bank Pelundi", EggsForReza = "Telur untuk Reza";
    private const string NewHairstyle = "Rambut Baru", FindOtherJob = "Cari Kerja Lain", SellCatch = "Jual Tangkapan";
    private const string KnownJob = "Cuci Piring", OtherJob = "Penata Rak";

    [Fact]
    public void Every_quest_can_start()
    {
        Assert.Equal(QuestCount, Content.All<QuestData>().Count);
        foreach (QuestData quest in Content.All<QuestData>())
        {
            // Quests started earlier in the loop aren't ended, so a quest must also be able to
            // start beside them.
            Start(quest);
            Assert.True(Quests.IsActiveOrDone(quest), $"{quest} cannot begin");
            Assert.Single(Quests.ActiveQuests, instance => instance.Data == quest);
        }
    }

    [Fact]
    public void Quest_to_visit_a_place_is_completed_on_arrival()
    {
        IQuestInstance visit = Start(VisitBank);
        // Visits another place first, to show that not just any arrival completes the quest.
        Game.GoTo("Warteg");
        Assert.Equal([$"{VisitBank} started"], Events);

        Game.GoTo("Bank");
        Assert.Equal([$"{VisitBank} started", $"{VisitBank} done"], Events);
        Assert.True(Quests.IsCompleted(visit.Data));
    }

    [Fact]
    public void Completed_quest_without_a_reward_has_nothing_to_claim()
    {
        Start(VisitBank);
        Game.GoTo("Bank");
        Assert.Empty(Quests.QuestsToClaim);
    }

    [Fact]
    public void Unique_quest_is_given_and_completed_only_once()
    {
        IQuestInstance visit = Start(VisitBank);
        Game.GoTo("Bank");

        // Calls the data directly, because the Start helper expects an active quest afterwards and
        // would throw here.
        visit.Data.Start();
        Game.GoTo("Bank");
        Assert.Empty(Quests.ActiveQuests);
        Assert.Equal([$"{VisitBank} started", $"{VisitBank} done"], Events);
    }

    [Fact]
    public void Running_quest_cannot_start_again()
    {
        IQuestInstance request = Start(EggsForReza);
        request.Data.Start();
        // It must be the same instance, not an equal new one, or a second start would discard the
        // progress of the first.
        Assert.Same(request, Assert.Single(Quests.ActiveQuests));
    }

    [Fact]
    public void Quest_fails_without_a_message_when_its_villager_has_left()
    {
        var request = (ItemQuestInstance)Start(EggsForReza);
        // Gives the quest two reasons to fail on the same morning. One "failed" is expected, and
        // the message that belongs to a failure must not be sent.
        request.DaysLeft = 1; // would also expire on this morning
        SystemLocator.ActorSystem.Ban(Find("Reza"));
        GameEvents.RaiseDayStarted();

        Assert.Equal([$"{EggsForReza} started", $"{EggsForReza} failed"], Events);
        ChatSystem chats = SystemLocator.ChatSystem;
        Assert.False(chats.IsQueuedOrRunning(chats.Find(request.Data, ChatReason.Fail)!));
    }

    [Fact]
    public void Quest_of_a_villager_who_has_left_cannot_start()
    {
        SystemLocator.ActorSystem.Ban(Find("Reza"));
        // Avoids the Start helper, which throws when no quest has become active.
        Content.Get<QuestData>(EggsForReza).Start();
        Assert.False(Quests.IsActiveOrDone(Content.Get<QuestData>(EggsForReza)));
    }

    [Fact]
    public void Jasmine_quest_ends_in_the_next_dialogue_with_Sekar_before_all_other_topics()
    {
        const string jasmineQuest = "Satu Bulan Lagi";
        Start(jasmineQuest);
        // Being in the place isn't enough; the quest is still only started before the talk.
        Game.GoTo("Perpus");
        Assert.Equal([$"{jasmineQuest} started"], Events);

        StoryFacts.Partner.Encounter = Find("Indra").Data.id; // Sekar has something to say about the partner, too
        IActor sekar = Find("Sekar");
        sekar.Data.dialogData!.Play(sekar.GetSpeakerInfo(), onComplete: null);
        Assert.Equal(1, GLOBAL.AppBlackboard["Melati Sekar"]!.Encounter);
        Assert.Equal([$"{jasmineQuest} started", $"{jasmineQuest} done"], Events);
    }

    [Fact]
    public void Small_quests_ignore_similar_actions()
    {
        foreach (string name in (string[])[NewHairstyle, FindOtherJob, SellCatch]) Start(name);
        // Drops the three "started" messages, so that the list shows just what the following
        // actions cause.
        Events.Clear();

        // These come close to what the quests wait for: costumes of other types than hair, and a
        // job other than the one that counts as new.
        GLOBAL.Player.EquipCostume(CostumeType.Shoes, null);
        GLOBAL.Player.EquipCostume(CostumeType.Dress, Content.Get<CostumeData>("Blus Batik"));
        GameEvents.RaiseWorkStarted(KnownJob);
        Assert.Empty(Events);
    }

    [Fact]
    public void Small_quests_are_completed_by_their_own_action()
    {
        foreach (string name in (string[])[NewHairstyle, FindOtherJob, SellCatch]) Start(name);
        Events.Clear();

        GLOBAL.Player.EquipCostume(CostumeType.Hair, Content.Get<CostumeData>("Bob Pendek"));
        GameEvents.RaiseWorkStarted(OtherJob);
        GameEvents.RaiseItemsSold();
        // The messages follow the order of the actions: hair, work, sale. An action that completed
        // a second quest would change the list.
        Assert.Equal([$"{NewHairstyle} done", $"{FindOtherJob} done", $"{SellCatch} done"], Events);
        Assert.Null(DirectionGuidePool.Goal); // the guides have ended, too
    }

    [Fact]
    public void Romance_quest_is_completed_with_its_cutscene()
    {
        IQuestInstance quest = Start("Jadian");
        quest.Data.Complete(); // as the cutscene does
        Assert.Equal(["Jadian started", "Jadian done"], Events);
    }

    [Fact]
    public void All_rewards_of_a_quest_are_given()
    {
        IQuestInstance quest = Start(NewHairstyle); // gives coins and beauty
        // Completing comes first, since it makes the reward available to claim.
        Quests.Complete(quest);
        Quests.ClaimReward(quest);
        // Compares all the player's money with the reward, which relies on a new game beginning
        // without coins and on the quest having exactly one CurrencyModifier.
        Assert.Equal(quest.Data.reward.OfType<CurrencyModifier>().Single().coin, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.True(SystemLocator.StatSystem.GetLevel(StatType.Beauty).totalExp > 0);
    }

    [Fact]
    public void Reward_can_be_claimed_only_once()
    {
        IQuestInstance quest = Start(NewHairstyle);
        Quests.Complete(quest);
        Quests.ClaimReward(quest);
        int coins = GLOBAL.Player.GetCurrency(Currency.Money);

        // The second claim must neither pay nor throw, although the quest is no longer in the
        // list.
        Quests.ClaimReward(quest);
        Assert.Equal(coins, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.Empty(Quests.QuestsToClaim);
    }

    [Fact]
    public void Cleared_quests_no_longer_react_to_events()
    {
        // Starts all quests so that whatever they listen to is in use before Clear has to end it.
        foreach (QuestData quest in Content.All<QuestData>()) Start(quest);
        Quests.Clear();
        // Emptied after Clear, so that messages from the starts or from clearing don't count.
        Events.Clear();

        // All that quests wait for: coins, a haircut, another job, a sale, visits, days and gifts.
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        GLOBAL.Player.EquipCostume(CostumeType.Hair, Content.Get<CostumeData>("Bob Pendek"));
        GameEvents.RaiseWorkStarted(OtherJob);
        GameEvents.RaiseItemsSold();
        foreach (string place in (string[])["Bank", "Area 4"]) Game.GoTo(place);
        for (int days = 0; days < 8; days++) GameEvents.RaiseDayStarted();
        foreach (WorldNpcActor villager in SystemLocator.ActorSystem.worldActors)
        {
            // GiveItem returns true when a running request takes the item, so false means that no
            // villager still waits for one.
            Assert.False(Game.GiveItem(villager.Data.name, "Kopi Susu"));
        }
        Assert.Empty(Events);
    }
}
