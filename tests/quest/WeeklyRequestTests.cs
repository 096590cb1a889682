/*
 * Checks who sends requests on Mondays, when they arrive, and how they take turns. Villagers need
 * relation points first; BeginMonday then moves the clock into the week and raises the morning on
 * which requests are drawn. WeeklyRequests reads them from a fresh save, so it also finds those
 * not yet accepted, while ActiveQuests has a request only after Game.AcceptQuest. Tests over
 * several weeks repeat the same Monday, the 8th, and either reset the requests or leave them
 * running in between.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using core;
using relation;

namespace quest.tests;

/// <summary>The requests that a bachelor and another villager send each Monday.</summary>
public sealed class WeeklyRequestTests(GameFixture game) : QuestTest(game)
{
    private const string Afen = "Koh Afen";

    // Relation points after the first talk. Strangers send no requests.
    private const int PointsOfAcquaintance = 5;

    [Fact]
    public void Strangers_send_no_requests()
    {
        // Uses the second Monday, on which acquaintances do send requests, so the missing relation
        // is the sole reason for the empty result.
        BeginMonday();
        Assert.Empty(WeeklyRequests());
    }

    [Fact]
    public void No_requests_are_sent_in_the_first_days_of_a_month()
    {
        MeetSomeVillagers();
        // Here the villagers are known, so it is the date, the 1st, that prevents the requests.
        BeginMonday(FirstMonday);
        Assert.Empty(WeeklyRequests());
    }

    [Fact]
    public void One_bachelor_and_one_other_villager_send_a_request_each_Monday()
    {
        MeetSomeVillagers();
        // Evaluated after the introductions, so that it reflects the same state as the draws.
        // Quests without a weekly condition give null and are left out.
        HashSet<QuestData> possibleRequests =
            [.. Content.All<RequestItemQuest>().Where(static request => request.weekly?.Evaluate() == true)];
        HashSet<QuestData> allRequests = [];
        QuestData[] previousRequests = [];
        // Enough weeks for all possible requests to have their turn, which the last assertion
        // demands.
        for (int week = 0; week < 100; week++)
        {
            BeginMonday();
            QuestData[] requests = WeeklyRequests();
            Assert.Single(requests, static request => request.holderData is BachelorData);
            Assert.Single(requests, static request => request.holderData is not BachelorData);
            // A request may come again, but not in two weeks running.
            Assert.Empty(requests.Intersect(previousRequests));

            previousRequests = requests;
            allRequests.UnionWith(requests);
            // Resets this week's requests, so that they can't hold up the draw of the next Monday.
            foreach (QuestData request in requests) Quests.ResetQuest(request);
        }
        // The mother is known to the player too, but must not appear. The names are sorted because
        // a set has no dependable order.
        Assert.Equal(["Indra", "Reza", "Sekar"], allRequests.Select(static request => request.holderData!.name).Distinct().Order());
        Assert.Equal(possibleRequests, allRequests);
    }

    [Fact]
    public void Active_requests_delay_the_next_ones()
    {
        MeetSomeVillagers();
        BeginMonday();
        QuestData[] requests = WeeklyRequests();
        // Accepting makes the requests active, which is what holds back the draw on the next
        // Monday.
        foreach (QuestData request in requests) Game.AcceptQuest(request);

        BeginMonday();
        Assert.Equal(requests, WeeklyRequests());
    }

    [Fact]
    public void Another_bachelor_takes_the_turn_of_one_who_has_left()
    {
        MeetSomeVillagers();
        SystemLocator.ActorSystem.Ban(Find("Reza"));
        for (int week = 0; week < 8; week++)
        {
            BeginMonday();
            QuestData[] requests = WeeklyRequests();
            // The turn of the banned bachelor must not be left empty: there are still two requests
            // in each of the eight weeks.
            Assert.Equal(2, requests.Length);
            Assert.DoesNotContain("Reza", requests.Select(static request => request.holderData!.name));
            foreach (QuestData request in requests) Quests.ResetQuest(request);
        }
    }

    [Fact]
    public void Request_repeats_only_after_all_others_of_the_villager()
    {
        foreach (IActor villager in SystemLocator.ActorSystem.worldActors) villager.AddRelation(PointsOfAcquaintance);
        // Tests the draw by itself, limited to one villager, without the clock or the quest
        // system's own weekly requests.
        var weekly = new WeeklyRequest(static villager => villager.name == "Angga");
        RequestItemQuest[] requestsOfAngga =
        [
            .. from request in Content.All<RequestItemQuest>()
               where request.holderData?.name == "Angga" && request.weekly?.Evaluate() == true
               select request,
        ];
        int count = requestsOfAngga.Length;

        // Draws two full rounds. With three requests, draws 1 to 3 would have to differ and draws
        // 4 to 6 repeat them in the same order.
        QuestData?[] sentRequests = [.. Enumerable.Range(0, 2 * count).Select(_ => DrawNext())];
        Assert.Equal(count, sentRequests.Take(count).Distinct().Count());
        Assert.Equal(sentRequests[..count], sentRequests[count..]);

        QuestData? DrawNext()
        {
            weekly.Draw(requestsOfAngga);
            return weekly.Current;
        }
    }

    [Fact]
    public void Partly_fulfilled_request_does_not_delay_the_next_one()
    {
        BeginWeeksWithPartlyFulfilledRequests(count: 3);
        Assert.Equal(3, Quests.ActiveQuests.Count);
    }

    [Fact]
    public void Several_partly_fulfilled_requests_can_be_completed_after_loading()
    {
        BeginWeeksWithPartlyFulfilledRequests(count: 3);
        ReloadQuests();
        Assert.Equal(3, Quests.ActiveQuests.Count);

        // Copies the list first, since a request leaves ActiveQuests when its last item is given,
        // which would disturb the loop.
        foreach (ItemQuestInstance request in Quests.ActiveQuests.Cast<ItemQuestInstance>().ToArray())
        {
            while (request.CountLeft > 0) Assert.True(Game.GiveItem(Afen, request.Target!.name));
        }
        Assert.Empty(Quests.ActiveQuests);
        Assert.Equal(3, Quests.QuestsToClaim.Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // a restored request listens to the same events, subscribed in another order
    public void Request_that_expires_on_Monday_is_replaced_the_same_morning(bool isLoaded)
    {
        // Afen is the one acquaintance and no bachelor, so there is exactly one weekly request, as
        // Single requires below.
        Find(Afen).AddRelation(PointsOfAcquaintance);
        BeginMonday();
        QuestData expiring = WeeklyRequests().Single();
        Game.AcceptQuest(expiring);
        while (((ItemQuestInstance)Quests.ActiveQuests.Single()).DaysLeft > 1) GameEvents.RaiseDayStarted();

        // The week is announced before the day. The reload falls between the two events, so a
        // restored quest system must still know that new requests are due.
        GameEvents.RaiseWeekStarted();
        if (isLoaded) ReloadQuests();
        // This one morning has to do two things: end the request with its last day left, and draw
        // another in its place.
        GameEvents.RaiseDayStarted();

        Assert.Equal([$"{expiring} started", $"{expiring} failed"], Events);
        Assert.NotEqual(expiring, WeeklyRequests().Single());
    }

    [Fact]
    public void Requests_arrive_once_after_loading_a_save_made_past_midnight()
    {
        // One bachelor and one other villager, so two requests are expected.
        foreach (string name in (string[])["Reza", "Sekar"]) Find(name).AddRelation(PointsOfAcquaintance);
        // Half past midnight already has Monday's date, but its morning hasn't begun, so the save
        // must not contain requests yet.
        SetTime("00:30", SecondMonday);
        string saved = JsonSerializer.Serialize(Quests.Save());

        // Loads the same save twice, to show that the requests drawn after the first load don't
        // affect the second.
        for (int loads = 0; loads < 2; loads++)
        {
            LoadQuests(JsonNode.Parse(saved)!);
            Assert.Empty(WeeklyRequests());

            GameEvents.RaiseDayStarted();
            QuestData[] requests = WeeklyRequests();
            Assert.Equal(2, requests.Length);

            // Another morning in the same week must leave the requests as they are.
            GameEvents.RaiseDayStarted();
            Assert.Equal(requests, WeeklyRequests());
        }
    }

    /// <summary>The current weekly requests, as saved: even those that the player hasn't answered.</summary>
    private static QuestData[] WeeklyRequests()
    {
        JsonNode saved = JsonSerializer.SerializeToNode(Quests.Save())!;
        IEnumerable<JsonNode?> ids = saved["weeklyBachelor"]!.AsArray().Concat(saved["weeklyNpc"]!.AsArray());
        // Looks up each id in the content, and throws if a saved id doesn't belong to exactly one
        // quest.
        return [.. ids.Select(static id => Stage.Current.Content.All<QuestData>().Single(quest => quest.id == (int)id!))];
    }

    /// <summary>Begins the morning of this Monday.</summary>
    private static void BeginMonday(int day = SecondMonday)
    {
        SetTime("23:59", FirstSunday); // the clock reports a new week only after another day
        SetTime("06:00", day);
        // Setting the clock isn't enough: the requests arrive with this event.
        GameEvents.RaiseDayStarted();
    }

    /// <summary>Introduces the player to two bachelors, a neighbour and the mother, who makes demands instead of requests.</summary>
    private void MeetSomeVillagers()
    {
        foreach (string name in (string[])["Indra", "Reza", "Sekar", "Mama"]) Find(name).AddRelation(PointsOfAcquaintance);
    }

    /// <summary>Begins so many weeks, and brings one of several requested items in each.</summary>
    private void BeginWeeksWithPartlyFulfilledRequests(int count)
    {
        Find(Afen).AddRelation(PointsOfAcquaintance);
        for (int weeks = 0; weeks < count; weeks++)
        {
            BeginMonday();
            // Six more mornings after Monday, so the request is accepted on the seventh day,
            // shortly before the next week.
            for (int days = 1; days < 7; days++) GameEvents.RaiseDayStarted();
            Game.AcceptQuest(WeeklyRequests().Single());
            // The newest quest is the last in the list; those of earlier weeks are still active
            // before it.
            var request = (ItemQuestInstance)Quests.ActiveQuests[^1];
            Assert.True(Game.GiveItem(Afen, request.Target!.name));
        }
    }
}
