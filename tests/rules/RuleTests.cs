/*
 * Tests the conditions that content can name as text, such as "hearts Bu Nina 1+". A test brings
 * the game systems into a known state, then lets the shared GameFixture parse and evaluate the
 * text. The fixture lives for the whole class, so the constructor resets the systems before each
 * test. Many tests use AssertHolds, which takes several conditions and expects those marked "not:
 * " to fail; others filter a row of values and compare the ones that match.
 */
using actor;
using core;
using cutscene;
using item;
using outfit;
using player;
using quest;
using relation;
using time;

namespace rules.tests;

public sealed class RuleTests : IClassFixture<GameFixture>
{
    private readonly GameFixture _game;

    public RuleTests(GameFixture game)
    {
        _game = game;
        GameFixture.ResetSystems();
    }

    private static StatSystem Stats => SystemLocator.StatSystem;

    /// <summary>
    /// A part of the day includes its first minute and ends before the first minute of the next:
    /// 14:59 is noon, 15:00 is afternoon. Evening runs past midnight until 02:59. A range with
    /// "from" and "to" includes both ends, so 17:00 holds and 17:01 does not.
    /// </summary>
    [Theory]
    [InlineData("morning", "03:00 06:00 09:59", "02:59 10:00")]
    [InlineData("noon", "10:00 14:59", "09:30 15:00")]
    [InlineData("afternoon", "15:00 18:59", "14:59 19:00")]
    [InlineData("evening", "19:00 23:59 00:00 02:59", "18:59 03:00")]
    [InlineData("at 08:00", "08:00", "07:59 08:01")]
    [InlineData("from 08:00 to 17:00", "08:00 17:00", "07:59 17:01")]
    public void Rule_for_time_holds_at_the_given_hours(string condition, string timesInside, string timesOutside)
    {
        // The time is passed as the message too, so that a failure names it.
        foreach (string time in timesInside.Split(' ')) Assert.True(HoldsAt(time), time);
        foreach (string time in timesOutside.Split(' ')) Assert.False(HoldsAt(time), time);

        bool HoldsAt(string time)
        {
            SystemLocator.GameClock.Set(Time.Parse(time), Date.DayOne);
            return _game.Evaluate(condition);
        }
    }

    /// <summary>
    /// SetDate puts the clock at 12:00. That is why 12:00-12:00 holds on a matching day and
    /// 12:01-17:00 does not. Without a year, "on 5 Mar" holds in year 1 but not in year 2. Both
    /// "from" and "after" include the day itself.
    /// </summary>
    [Theory]
    [InlineData("on Mon Wed", "1 Jan 1, 3 Jan 1, 1 Jan 2", "2 Jan 1, 7 Jan 1")]
    [InlineData("on Mon, Wed 12:00-12:00", "1 Jan 1", "2 Jan 1")]
    [InlineData("on Mon Wed 12:01-17:00", "", "1 Jan 1")]
    [InlineData("on 5 Mar", "5 Mar 1", "4 Mar 1, 6 Mar 1, 5 Apr 1, 5 Mar 2")]
    [InlineData("on 5 Mar year 2", "5 Mar 2", "5 Mar 1")]
    [InlineData("from 5 Mar", "5 Mar 1, 30 Des 1, 5 Mar 2", "4 Mar 1, 1 Jan 2")] // compared within each year
    [InlineData("after 5 Mar", "5 Mar 1, 30 Des 1, 1 Jan 2", "4 Mar 1")] // compared across years
    public void Rule_for_date_holds_on_the_given_days(string condition, string datesInside, string datesOutside)
    {
        // Splitting an empty list would otherwise give one empty date, which SetDate cannot parse.
        foreach (string date in datesInside.Split(", ", StringSplitOptions.RemoveEmptyEntries)) Assert.True(HoldsOn(date), date);
        foreach (string date in datesOutside.Split(", ")) Assert.False(HoldsOn(date), date);

        bool HoldsOn(string date)
        {
            SetDate(date);
            return _game.Evaluate(condition);
        }
    }

    [Theory]
    [InlineData("fact Eni = 3", 3)]
    [InlineData("fact Eni != 3", -1, 2, 4)]
    [InlineData("fact Eni < 3", -1, 2)]
    [InlineData("fact Eni > 3", 4)]
    [InlineData("fact Eni <= 3", -1, 2, 3)]
    [InlineData("fact Eni >= 3", 3, 4)]
    public void Fact_rule_compares_by_its_operator(string condition, params int[] matchingValues)
    {
        Fact eni = GLOBAL.AppBlackboard["Eni"]!;

        // FindAll keeps the values for which the condition holds, in their order. Comparing the
        // whole result catches values that match wrongly as well as those that are missing, but
        // the expected values must be listed in the same order.
        Assert.Equal(matchingValues, Array.FindAll([-1, 2, 3, 4], value =>
        {
            eni.Encounter = value;
            return _game.Evaluate(condition);
        }));
    }

    /// <summary>
    /// The comparison is "not equal to 1", which would hold if a missing fact counted as 0. The
    /// rule must therefore fail because the fact is missing, whatever the operator.
    /// </summary>
    [Fact]
    public void Rule_for_a_missing_fact_never_holds() =>
        Assert.False(new FactRule(new FactValue(99, "gone", GLOBAL.AppBlackboard), tovarine.util.IntComparison.NotEqual, 1).Evaluate());

    /// <summary>
    /// A plain number must match exactly, and a plus means at least. For Bu Nina the first heart
    /// starts at 160 points: 159 still has 0 hearts, and 400 has 2. The last case expects no match,
    /// since even 9000 added points end up below 785.
    /// </summary>
    [Theory]
    [InlineData("hearts Bu Nina 0", 0, 159)]
    [InlineData("hearts Bu Nina 1+", 160, 400, 9000)]
    [InlineData("hearts Bu Nina 2", 400)]
    [InlineData("points Bu Nina 159+", 159, 160, 400, 9000)]
    [InlineData("points Bu Nina 785+")] // points are capped at the last heart
    public void Rules_compare_hearts_and_relation_points(string condition, params int[] matchingPoints) =>
        Assert.Equal(matchingPoints, Array.FindAll([0, 159, 160, 400, 9000], points =>
        {
            // AddRelation adds to the points so far. Without the reset, 159 and then 160 would
            // make 319.
            GameFixture.ResetSystems();
            Actor("Bu Nina").AddRelation(points);
            return _game.Evaluate(condition);
        }));

    [Fact]
    public void Rules_for_the_best_bachelor_follow_the_ranking_of_the_day()
    {
        Actor("Angga").AddRelation(100);
        GameEvents.RaiseDayStarted(); // updates the ranking
        // The 100 points are exactly one heart for Angga, although Bu Nina needs 160 for hers.
        AssertHolds("best bachelor Angga", "hearts best bachelor 1", "not: best bachelor Indra");

        Actor("Indra").AddRelation(90);
        Actor("Reza").AddRelation(200);
        GameEvents.RaiseDayStarted();
        // Reza has 200, Angga still 100 and Indra 90, so the places follow the points and not the
        // order in which they were given.
        AssertHolds("best bachelor Reza", "second bachelor Angga", "third bachelor Indra");
    }

    [Fact]
    public void Rule_for_a_person_in_a_place_also_finds_the_best_bachelor()
    {
        Actor("Angga").AddRelation(100);
        GameEvents.RaiseDayStarted();
        // The rule looks at the place, so the first two arguments can stay at their defaults.
        Actor("Angga").SetLocation(default, default, _game.Place("Cafe"));

        AssertHolds("Angga in Cafe", "best bachelor in Cafe", "not: Angga in Warteg");
    }

    [Fact]
    public void There_is_no_best_bachelor_if_all_are_rejected()
    {
        Actor("Reza").AddRelation(200);
        GameEvents.RaiseDayStarted();

        foreach (string name in (string[])["Indra", "Angga", "Azril", "Reza"]) SystemLocator.RelationSystem.RejectBachelor(Actor(name));

        // Reza still has the most points, and no new day has started since. The rejection alone
        // has to take effect at once.
        AssertHolds("not: best bachelor Reza");
    }

    [Fact]
    public void Rules_for_places_hold_where_the_player_character_is()
    {
        // The start of the game brings the player character to Rumah Ibu. A condition without a
        // person means the player.
        _game.StartGame();

        AssertHolds("in Rumah Ibu", "Player in Rumah Ibu", "not: in Cafe");
    }

    [Fact]
    public void Rules_for_stats_compare_the_level()
    {
        // Stays one point below level 2, which starts at 300. The single point added later crosses
        // that limit.
        Stats.AddStat(StatType.Fitness, 299);
        AssertHolds("fitness 1", "not: fitness 2", "beauty 0", "not: communication 1", "not: intelligence 1");

        Stats.AddStat(StatType.Fitness, 1);
        AssertHolds("fitness 2");
    }

    [Fact]
    public void Rules_for_skills_compare_the_level()
    {
        SystemLocator.SkillSystem.AddExp(SkillType.Cooking, 300);

        // The experience must go to cooking alone; the other skills stay below level 1.
        AssertHolds("cooking 2", "not: cooking 3", "not: fishing 1", "not: gardening 1", "not: crafting 1");
    }

    [Fact]
    public void Rules_for_items_also_find_those_that_are_put_aside_during_a_cutscene()
    {
        SystemLocator.InventorySystem.AddItem(_game.Content.Get<ItemData>("Apel"), ItemQuality.Biasa, 2);
        SystemLocator.InventorySystem.HoldInventory();

        // Both conditions compare with the total amount: 2 Apel satisfy "has Apel" as well as "has
        // 2 Apel". "lacks 3 Apel" means fewer than three, and not none.
        AssertHolds("has Apel", "has 2 Apel", "lacks 3 Apel", "lacks Telur", "not: lacks Apel");
    }

    /// <summary>The first outfit has -2 points.</summary>
    [Theory]
    [InlineData("=", -2)]
    [InlineData("!=", -3, -1)]
    [InlineData("<", -1)]
    [InlineData(">", -3)]
    [InlineData("<=", -2, -1)]
    [InlineData(">=", -3, -2)]
    public void Rule_for_clothes_compares_points_by_its_operator(string comparison, params int[] matchingPoints) =>
        Assert.Equal(matchingPoints, Array.FindAll([-3, -2, -1], points => _game.Evaluate($"dressed for Angga {comparison} {points}")));

    [Fact]
    public void Rule_for_clothes_follows_a_change_of_outfit()
    {
        AssertHolds("not: dressed for Indra 1+", "dressed for Angga -2+", "not: dressed for Angga -1+"); // the first outfit has -2 points

        foreach (string name in (string[])["Terusan Denim", "Sepatu Kanvas"])
        {
            SystemLocator.CostumeSystem.Loadout.Equip(_game.Content.Get<CostumeData>(name));
        }
        // Holding at 4 but not at 5 pins the points to exactly 4. The same rule text gave less
        // than 1 before, so the points are worked out from what is worn now.
        AssertHolds("dressed for Indra 4+", "not: dressed for Indra 5+");
    }

    [Fact]
    public void Rules_for_seen_cutscenes_fail_in_a_new_game()
    {
        // The cutscenes are marked before the reset, so the test also shows that a reset forgets
        // them.
        SetSeen("Pulang", new Date(30, Month.Jan, 1));
        SetSeen("Indra Jadian", new Date(30, Month.Jan, 1));
        GameFixture.ResetSystems();

        AssertHolds("not seen Pulang", "not: seen Pulang", "not: seen Utang or Pulang",
            "not: Jadian with Indra", "not: seen Pulang yesterday", "not: just seen Pulang");
    }

    [Fact]
    public void Rules_for_seen_cutscenes_accept_one_of_several()
    {
        SetSeen("Pulang", new Date(30, Month.Jan, 1));

        // One seen cutscene is enough for an "or", in any position. "just seen" fails because a
        // completion date does not mean that the cutscene was played in this run.
        AssertHolds("seen Pulang", "not: not seen Pulang", "not: just seen Pulang",
            "seen Utang or Lunas or Pulang", "seen Pulang or Utang", "not: seen Utang or Lunas");
    }

    [Fact]
    public void Rule_for_an_event_with_a_bachelor_holds_after_its_cutscene()
    {
        SetSeen("Indra Jadian", new Date(30, Month.Jan, 1));

        // Both the event and the person must fit: another event with Indra fails, and so does the
        // same event with Bu Nina.
        AssertHolds("Jadian with Indra", "not: Wedding with Indra", "not: Jadian with Bu Nina");
    }

    /// <summary>
    /// Months have 30 days, so 1 follows 30, also across the end of the year. The same day and a
    /// gap of two days both fail.
    /// </summary>
    [Theory]
    [InlineData("12 Jan 1", "13 Jan 1", true)]
    [InlineData("12 Jan 1", "12 Jan 1", false)]
    [InlineData("12 Jan 1", "14 Jan 1", false)]
    [InlineData("30 Jan 1", "1 Feb 1", true)]
    [InlineData("30 Des 1", "1 Jan 2", true)]
    [InlineData("12 Jan 1", "13 Feb 1", true)] // the month is not compared
    public void Rule_for_yesterday_holds_on_the_day_after_the_cutscene(string cutsceneDate, string today, bool holds)
    {
        SetDate(cutsceneDate);
        // This is the date of the game clock, so the clock must be set first. It is then moved on
        // to the day of the evaluation.
        SetSeen("Pulang", Date.Now);
        SetDate(today);

        Assert.Equal(holds, _game.Evaluate("seen Pulang yesterday"));
    }

    /// <summary>
    /// The days are counted across months and years: from 28 Des, two days lead to 30 Des and five
    /// more to 5 Jan, which makes 7. From 12 Jan to 18 Jan there are just 6.
    /// </summary>
    [Theory]
    [InlineData("12 Jan 1", "18 Jan 1", false)]
    [InlineData("12 Jan 1", "19 Jan 1", true)]
    [InlineData("28 Des 1", "5 Jan 2", true)]
    public void Rule_for_days_after_a_cutscene_holds_from_the_seventh_day(string cutsceneDate, string today, bool holds)
    {
        SetDate(cutsceneDate);
        SetSeen("Pulang", Date.Now);
        SetDate(today);

        Assert.Equal(holds, _game.Evaluate("7 days after Pulang"));
    }

    [Fact]
    public void Rule_for_a_done_quest_holds_after_its_completion()
    {
        AssertHolds("quest Telur Pertama not done", "not: quest Telur Pertama done");

        SystemLocator.QuestSystem.MarkCompleted(_game.Content.Get<QuestData>("Telur Pertama"));

        AssertHolds("quest Telur Pertama done");
    }

    /// <summary>
    /// Since "done" and "not done" both fail for such a quest, one must not be treated as the
    /// negation of the other.
    /// </summary>
    [Fact]
    public void Repeatable_quest_counts_neither_as_done_nor_as_not_done()
    {
        AssertHolds("not: quest Senter untuk Angga not done");

        SystemLocator.QuestSystem.MarkCompleted(_game.Content.Get<QuestData>("Senter untuk Angga"));

        AssertHolds("not: quest Senter untuk Angga done");
    }

    /// <summary>
    /// The messages are compared by their start, so a longer list of examples may follow. A near
    /// miss gets a suggestion; otherwise the fault lists the forms that fit, such as those with
    /// "hearts" if the number is missing. Each fault must be a FormatException itself and not a
    /// derived type.
    /// </summary>
    [Theory]
    [InlineData("hungry", "\"hungry\" is no condition. Write it like one of these: morning; noon; ")]
    [InlineData("heart Bu Nina 1+", "\"heart Bu Nina 1+\" is no condition. Did you mean \"hearts Bu Nina 1+\"?")]
    [InlineData("hearts Bu Nina", "\"hearts Bu Nina\" is no condition. Write it like one of these: hearts PERSON 1+; hearts PERSON 1")]
    [InlineData("hearts Bu Nona 1+", "there is no \"Bu Nona\" in actors. Did you mean \"Bu Nina\"?")]
    [InlineData("hearts Player 1+", "Player is no villager")]
    [InlineData("fact Enni = 1", "there is no fact \"Enni\". Did you mean \"Eni\"?")]
    [InlineData("in Wartek", "there is no \"Wartek\" in places. Did you mean \"Warteg\"?")]
    [InlineData("on Moonday", "must be one of None, Mon, Tue, Wed, Thu, Fri, Sat, Sun, not \"Moonday\"")]
    [InlineData("from 31 Jan", "there is no 31 Jan")]
    [InlineData("from 22:00 to 02:00", "02:00 comes before 22:00: no time reaches past midnight")]
    [InlineData("at eight", "\"eight\" is not a time like 07:30")]
    public void Invalid_condition_is_reported_with_its_reason(string condition, string fault) =>
        Assert.StartsWith(fault, Assert.Throws<FormatException>(() => _game.Parse<Rule>(condition)).Message);

    /// <summary>Sets the clock to noon of this day.</summary>
    private static void SetDate(string date)
    {
        // Expects day, month and year, such as "5 Mar 2". The month must be spelled like its enum
        // member, for example "Des".
        string[] parts = date.Split(' ');
        SystemLocator.GameClock.Set(new Time(12, 0), new Date(int.Parse(parts[0]), Enum.Parse<Month>(parts[1]), int.Parse(parts[2])));
    }

    /// <summary>
    /// Stores a completion date without adding to the cutscenes played in this run.
    /// </summary>
    private void SetSeen(string cutscene, Date day) =>
        SystemLocator.CutsceneSystem.SetComplete(_game.Content.Get<CutsceneGraph>(cutscene), day);

    private IActor Actor(string name) => SystemLocator.ActorSystem.FindActor(_game.Content.Get<ActorData>(name))!;

    /// <summary>Asserts that these conditions hold, and that those with "not: " do not.</summary>
    private void AssertHolds(params string[] conditions)
    {
        foreach (string condition in conditions)
        {
            // The colon tells the marker from conditions that begin with "not" themselves: "not:
            // not seen Pulang" expects "not seen Pulang" to fail.
            bool holds = !condition.StartsWith("not: ");
            Assert.True(_game.Evaluate(condition.Replace("not: ", "")) == holds, condition);
        }
    }
}
