/*
 * Plays requests through GameDriver, from a villager's chat message to the handing over of items
 * and the claim at the notice board. The weekly tests share one path: MakeFriends, sleep until a
 * Monday, AnswerAllChats to accept or refuse, then either HandOver or more nights of sleep. The
 * order matters, since the friendships must exist before that Monday and the messages must have
 * arrived before they are answered. The other tests start a named quest directly and check the
 * guide, the notification or the dialogue.
 */
using actor;
using chat;
using core;
using economy;
using environment;
using item;
using player;
using quest;
using relation;
using time;
using static journeys.QuestSteps;
using static shared.ItemNames;

namespace journeys;

/// <summary>Items that villagers ask for, from the message to the reward.</summary>
public sealed class VillagerRequestTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame().UnlockAllVillagers();

    /// <summary>
    /// Looked up at each use, so it gives the quest system of the running game.
    /// </summary>
    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Fulfilled_requests_of_Monday_pay_their_rewards()
    {
        MakeFriends();
        _driver.SleepUntil(Weekday.Mon, week: 2);
        ItemQuestInstance[] requests = AnswerAllChats(FirstAnswer);
        foreach (ItemQuestInstance request in requests) HandOver(request);
        // Read after the items are handed over and before the claim, so the difference at the end
        // consists of the claimed rewards alone.
        int coinsBefore = GLOBAL.Player.GetCurrency(Currency.Money);

        _driver.OpenNoticeBoard();
        Assert.Equal(2, requests.Length);
        // A request for 3 items must begin with "3/3 ". The space at the end keeps "3/30" from
        // matching.
        Assert.All(requests, request => Assert.StartsWith($"{request.Count}/{request.Count} ", _driver.ProgressOf(request)));

        // One tap for each of the two requests; afterwards there must be nothing left to claim.
        _driver.Tap("claim").Tap("claim");
        Assert.False(_driver.CanUse("claim"));
        Assert.Equal(coinsBefore + requests.Sum(CoinsFor), GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Refused_requests_start_no_quests_and_others_come_next_Monday()
    {
        MakeFriends();
        _driver.SleepUntil(Weekday.Mon, week: 2);
        // The last answer refuses, so no new quest may appear.
        Assert.Empty(AnswerAllChats(LastAnswer));

        _driver.SleepUntil(Weekday.Mon, week: 3);
        Assert.Equal(2, AnswerAllChats(FirstAnswer).Length);
    }

    [Fact]
    public void Missed_requests_end_after_a_week_with_a_message()
    {
        ItemQuestInstance[] requests = AcceptRequestsOfFourthWeek();
        // Compares the whole list in its order, so no other quest may be active either.
        Assert.Equal(requests, Quests.ActiveQuests); // on Sunday, there is still time

        _driver.SleepUntil(Weekday.Mon, week: 5);
        // Only the missed requests must be gone; other quests may be active by now.
        Assert.Empty(Quests.ActiveQuests.Intersect(requests));
        WaitForMessages();
        foreach (ItemQuestInstance request in requests)
        {
            IReadOnlyList<ChatLine> lines = SystemLocator.ChatSystem.Conversations[request.Holder!].Lines;
            // The line must come from the villager and bear today's date, so the messages of the
            // week before don't count.
            Assert.Contains(lines, static line => !line.isPlayer && line.day == Date.Now.GetDayOfStory());
        }
    }

    [Fact]
    public void Other_requests_come_although_messages_about_missed_ones_are_unread()
    {
        AcceptRequestsOfFourthWeek();
        _driver.SleepUntil(Weekday.Mon, week: 5);
        // The messages about the missed requests arrive but are left unopened, which must not
        // block those of the next Monday.
        WaitForMessages();

        _driver.SleepUntil(Weekday.Mon, week: 6);
        Assert.Equal(2, AnswerAllChats(FirstAnswer).Length);
    }

    [Fact]
    public void Tapped_request_tells_where_to_buy_item_and_guides_there()
    {
        RequestItemQuest request = AcceptRequestForEggs();
        _driver.SetTime("10:00").OpenNoticeBoard().Tap("note").Wait(seconds: 0.5f);

        Assert.Contains(request.target!.Name, _driver.NotificationText);
        Assert.Contains(_driver.Place("Toserba").Name, _driver.NotificationText);
        // The tap on the note has also set the goal of the guide to the shop.
        Assert.Equal(_driver.Place("Toserba"), DirectionGuidePool.Goal);
    }

    [Fact]
    public void Guide_of_request_leads_to_villager_once_all_items_are_in_bag()
    {
        RequestItemQuest request = AcceptRequestForEggs();
        _driver.SetTime("10:00").OpenNoticeBoard().Tap("note").Wait(seconds: 0.5f).ClosePanels();

        // All but one: of 3 requested items, 2 go into the bag, and the goal must stay at the
        // shop.
        _driver.AddToBag(request.target!.name, request.count - 1).Wait(seconds: 2);
        Assert.Equal(_driver.Place("Toserba"), DirectionGuidePool.Goal); // one is still missing

        _driver.AddToBag(request.target.name).Wait(seconds: 2);
        // The villager's place is read now, so it is where he is at this moment.
        Assert.Equal(GameDriver.Villager("Reza").Scene, DirectionGuidePool.Goal);
    }

    [Fact]
    public void Notification_about_fulfilled_request_names_item_like_notice_board()
    {
        RequestItemQuest request = AcceptRequestForEggs();
        _driver.AddToBag(request.target!.name, request.count);
        // Hands over straight from the bag, without dragging. Single also makes sure that no other
        // item quest is active.
        Quests.ActiveQuests.OfType<ItemQuestInstance>().Single().TakeFromBag();
        _driver.ReadDialog();

        // The notification may come some time after the dialogue, and its text can be read only
        // once it is there.
        _driver.WaitUntil(() => _driver.Stage.Canvases.Find("notification") is not null);
        Assert.Contains(request.target.Name, _driver.NotificationText);
    }

    [Fact]
    public void Requested_item_already_in_bag_can_be_handed_over_in_dialogue()
    {
        ItemData tempe = _driver.Stage.Content.Get<ItemData>(Tempeh), soap = _driver.Stage.Content.Get<ItemData>(Soap);
        // Fills the item bar, so the requested item isn't in it and can't be dragged to the villager.
        for (int i = 0; i < 6; i++)
        {
            // The slot is unlocked before it is filled. Slots 0 to 4 get soap, and slot 5 gets the
            // tempeh.
            SystemLocator.InventorySystem.BagSlots[i].Locked = false;
            SystemLocator.InventorySystem.BagSlots[i].TryAdd(ItemDatabase.CreateItem(i < 5 ? soap : tempe, ItemQuality.Biasa)!);
        }
        WorldNpcActor mother = GameDriver.Villager("Mama");
        _driver.SetTime("10:00").FastTravelTo(mother.Scene!);
        QuestData errand = _driver.StartQuest("Belanjaan Ibu");
        // The item is already in the bag, so the guide leads to the mother at once, and she is in
        // the current scene.
        Assert.Equal(GLOBAL.CurrentScene, DirectionGuidePool.Goal);
        Assert.NotNull(_driver.CurrentGuide);

        ChatConversation conversation = SystemLocator.ChatSystem.Conversations[mother];
        // Her question in the chat must be open before the dialogue, or the last check would prove
        // nothing.
        _driver.WaitUntil(() => conversation.Answers is not null);
        _driver.TapVillager("Mama").Tap($"Kasih {tempe.Name}").Wait(seconds: 0.5f);
        _driver.FinishDialog();
        Assert.True(Quests.IsCompleted(errand));
        Assert.False(SystemLocator.InventorySystem.HasInBag(tempe));
        // An open question would hold back all later messages.
        Assert.Null(conversation.Answers);
    }

    /// <summary>Makes five villagers friends of the player, who then send requests.</summary>
    private static void MakeFriends()
    {
        string[] friends = ["Indra", "Angga", "Koh Afen", "Sekar", "Pak Broto"];
        // Must happen before the night to Monday. Of the five friends, two send requests in a
        // week.
        foreach (string friend in friends) GameDriver.Villager(friend).AddRelation(5);
    }

    /// <summary>Accepts two requests on a Monday, and sleeps until the next Sunday without fulfilling them.</summary>
    private ItemQuestInstance[] AcceptRequestsOfFourthWeek()
    {
        MakeFriends();
        _driver.SleepUntil(Weekday.Mon, week: 4);
        ItemQuestInstance[] requests = AnswerAllChats(FirstAnswer);
        Assert.Equal(2, requests.Length);
        // Sleeps one night at a time, from Tuesday to Sunday. This needs Sunday to be the last day
        // in the order of Weekday.
        for (Weekday day = Weekday.Tue; day <= Weekday.Sun; day++) _driver.SleepUntil(day, week: 4);
        return requests;
    }

    /// <summary>
    /// Starts the request by name and accepts it in the chat. Returns the quest's data, whose count
    /// and target the tests read, and not the running instance.
    /// </summary>
    private RequestItemQuest AcceptRequestForEggs()
    {
        var request = (RequestItemQuest)_driver.StartQuest("Telur untuk Reza");
        _driver.AnswerChat(GameDriver.Villager("Reza"), FirstAnswer);
        return request;
    }

    /// <summary>Waits until all villagers who have something to write today have done so.</summary>
    private void WaitForMessages() => _driver.Wait(seconds: 8);

    /// <summary>Gives the same answer to all new messages, and returns the quests that follow.</summary>
    private ItemQuestInstance[] AnswerAllChats(Index answer)
    {
        // A copy of the list, since the answers below add quests to the active ones.
        IQuestInstance[] before = [.. Quests.ActiveQuests];
        WaitForMessages();
        // Iterates over a copy, so an answer can't disturb the loop by changing the conversations.
        foreach (ChatConversation chat in SystemLocator.ChatSystem.Conversations.Values.ToArray())
        {
            // Without open answers there is nothing to reply to in this chat.
            if (chat.Answers is not null) _driver.AnswerChat(chat.Actor, answer);
        }
        // What was not active before came from the answers. The cast throws if one of these quests
        // is not an item request.
        return [.. Quests.ActiveQuests.Except(before).Cast<ItemQuestInstance>()];
    }

    /// <summary>Goes to the villager and hands over the requested items, one after the other.</summary>
    private void HandOver(ItemQuestInstance request)
    {
        SystemLocator.InventorySystem.AddItem(request.Target!, ItemQuality.Biasa, request.Count);
        // The clock is set first, and then the villager's place is read, so the trip goes to where
        // he is at 12:30.
        _driver.SetTime("12:30").FastTravelTo(request.Holder!.Scene!);
        var villager = (WorldNpcActor)request.Holder;
        while (request.CountLeft > 0)
        {
            // Done anew for each item, as the villager may have moved since the last one.
            _driver.StandBeside(villager.Position).Wait(seconds: 1);
            _driver.Drag(_driver.BarSlotOf(request.Target!.name), GameDriver.FaceOf(villager)).Wait(seconds: 0.5f);
            _driver.FinishDialog();
        }
        // Handing over the last item completes the request but doesn't pay it; the reward waits
        // for the claim.
        Assert.Contains(request, Quests.QuestsToClaim);
    }

    /// <summary>
    /// Adds up only the coins; other kinds of reward are left out, and a request without coins
    /// gives 0.
    /// </summary>
    private static int CoinsFor(ItemQuestInstance request) =>
        request.Data.reward.OfType<CurrencyModifier>().Sum(static reward => reward.coin);
}
