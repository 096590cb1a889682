using System.Text.Json.Nodes;
using actor;
using chat;
using core;
using cutscene;
using dialog;
using economy;
using phone;
using quest;
using rules;
using time;
using userInterface;

namespace relation.tests;

/// <summary>
/// Paths to the wedding: engagements, doubts, break-ups, reconciliations, and the last try of another bachelor. The cutscenes are not
/// shown, only their decisions are applied.
/// </summary>
public sealed class EngagementAndBreakUpTests(GameFixture game) : IClassFixture<GameFixture>
{
    private const int MaxDays = 60;

    // More than any wedding costs.
    private const int CoinsForWedding = 9000;

    // In place of a bachelor's name: no cutscenes play.
    private const string Nobody = "";

    // Days after a declined confession during which the bachelor must not ask again.
    private const int DaysOfFriendship = 21;

    // Relation points of the first bachelor, of any bachelor before his proposal, and of the other bachelor at the start.
    private const int FirstBachelorPoints = 1500, ProposalPoints = 1200, OtherBachelorPoints = 600;

    private static readonly string[] s_bachelors = ["Indra", "Angga", "Azril", "Reza"];

    // Hours at which the player character looks for cutscenes.
    private static readonly string[] s_hours = ["12:00", "15:30", "18:00", "20:00"];

    // The steps of each path. "Him" stands for the first bachelor, and "other" for the next one.
    // love: become engaged. befriend: decline his confession. ask: bring it up again. hesitate: announce a break-up.
    // part: break up. forgive: make up again. marry: plan the wedding and hold it, perhaps after a last try.
    // hear: the other man asks for a last try. put off: ask him to wait a week. avoid: never come. choose, refuse: decide there.
    private static readonly string[] s_paths =
    [
        "love him, marry him",
        "love him, refuse other, marry him after last try",
        "love him, choose other, marry other after last try",
        "love him, refuse other, part, forgive him, marry him after last try",
        "love him, refuse other, part, love other, refuse him, marry other after last try",
        "love him, choose other, part, forgive other, marry other after last try",
        "love him, choose other, part, forgive him, marry him",
        "love him, hesitate, choose other, marry other after last try",
        "love him, hesitate, refuse other, marry him after last try",
        "love him, hear other, part, forgive him, refuse other, marry him after last try",
        "love him, hear other, part, love other, refuse him, marry other after last try",
        "love him, hear other, put off other, choose other, marry other after last try",
        "love him, part, love other, refuse him, marry other after last try",
        "love him, part, love other, choose him, marry him after last try",
        "love him, part, love other, choose him, part, forgive other, marry other",
        "love him, refuse other, part, love other, refuse him, part, forgive him, marry him",
        "love him, hear other, avoid other, marry him",
        "befriend him, ask him, love him, marry him",
        "befriend him, love other, marry other",
        "befriend him, befriend other, ask other, love other, marry other",
        "befriend Indra, befriend Angga, befriend Azril, befriend Reza, ask him, love him, marry him",
    ];

    public static TheoryData<string, string> Paths =>
        [.. from path in s_paths from bachelor in s_bachelors select new TheoryDataRow<string, string>(bachelor, path)];

    /// <summary>Each path with only one bachelor, since loading a game takes long.</summary>
    public static TheoryData<string, string> PathsWithSaves =>
        [.. s_paths.Select(static (path, i) => new TheoryDataRow<string, string>(s_bachelors[i % s_bachelors.Length], path))];

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;
    private static QuestSystem Quests => SystemLocator.QuestSystem;

    [Theory]
    [MemberData(nameof(Paths))]
    public void Every_path_through_engagement_and_break_up_leads_to_a_wedding(string firstBachelor, string path) =>
        PlayPath(firstBachelor, path, static () => { });

    [Theory]
    [MemberData(nameof(PathsWithSaves))]
    public void Every_path_to_the_wedding_also_works_with_save_and_load_after_each_step(string firstBachelor, string path) =>
        PlayPath(firstBachelor, path, game.SaveAndReload);

    /// <summary>
    /// Older saves hold less about a last try. Reza (4) has asked for one shortly before the wedding with Indra (1). Its result
    /// is known only from two facts: the current partner, and the man who was not chosen.
    /// </summary>
    [Theory]
    [InlineData(4, 4, "Indra", "Indra BigBreak, Reza Proposal", "refuse Indra, marry Reza after last try")]
    [InlineData(4, 1, "", "Reza BigBreak, Reza BigRecon", "marry Reza after last try")]
    [InlineData(4, 1, "Reza", "Reza Jadian, Reza BigBreak", "marry Reza after last try")]
    [InlineData(0, 1, "Reza", "Reza BigBreak", "forgive Reza, marry Reza after last try")]
    [InlineData(0, 1, "Reza", "Reza BigBreak", "forgive Indra, marry Indra")]
    [InlineData(1, 1, "Reza", "Reza BigBreak", "marry Indra")] // an older load restored the partner
    [InlineData(0, 0, "Indra", "Indra BigBreak", "forgive Indra, refuse Reza, marry Indra after last try")] // the last try is still open
    public void Old_save_with_unclear_last_try_still_leads_to_a_wedding(
        int partner, int otherBachelor, string rejected, string seenCutscenes, string path)
    {
        Begin();
        foreach (string scene in $"Indra Proposal, {seenCutscenes}".Split(", "))
        {
            Cutscenes.SetComplete(Find<CutsceneGraph>(scene), Date.Now);
            if (scene.EndsWith("Proposal", StringComparison.Ordinal)) Complete(Find<RelationEventTimeline>(scene.Split(' ')[0]));
        }
        StoryFacts.Partner.Encounter = partner;
        StoryFacts.Rival.Encounter = otherBachelor;
        if (otherBachelor == 0) Find<QuestData>("Reza LasTry").Start();
        else Complete(new RegisterQuest(Find<QuestData>("Reza LasTry")));
        SystemLocator.RelationSystem.Load(new JsonObject
        {
            ["modelsIndexActor"] = new JsonArray(1, 4),
            ["models"] = new JsonArray(
                SavedRelation(rejected == "Indra", "\"hasLastTryInvoke\":true,\"currentLastTryActorID\":4"),
                SavedRelation(rejected == "Reza", "\"hasDoLastTry\":true")),
        });

        game.SaveAndReload();
        foreach (string step in path.Split(", ")) ExecuteStep(step.Split(' '));

        static string SavedRelation(bool isRejected, string lastTry) =>
            $$"""{"relationSerializeData":{"relation":{{ProposalPoints}}},"isRejected":{{(isRejected ? "true" : "false")}},{{lastTry}}}""";
    }

    [Fact]
    public void Rule_for_days_of_engagement_counts_from_the_proposal()
    {
        Begin();
        ExecuteStep(["love", "Azril"]);
        Assert.True(game.Evaluate("engaged"));
        Assert.False(game.Evaluate("engaged for 1 day"));

        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        game.SaveAndReload();
        Assert.True(game.Evaluate("engaged for 1 day"));
        Assert.False(game.Evaluate("engaged for 2 days"));
    }

    /// <summary>The game doesn't announce the proposal, and a tired player character may already be home in the evening.</summary>
    [Theory]
    [InlineData("Indra")]
    [InlineData("Angga")]
    [InlineData("Azril")]
    [InlineData("Reza")]
    public void Proposal_can_already_play_in_the_afternoon(string bachelor)
    {
        Begin();
        SystemLocator.GameClock.Set(Time.Parse("16:15"), Date.Now);
        Assert.True(Find<CutsceneGraph>($"{bachelor} Proposal").Script!.Rules.AllHold());
    }

    [Fact]
    public void Break_up_ends_the_quests_to_get_engaged_and_married()
    {
        Begin();
        ExecuteStep(["love", "Azril"]);
        Assert.True(IsQuestActive("Menikah"));
        IQuestInstance weddingQuest = Quests.ActiveQuests.Single(static quest => quest.Data.name == "Menikah");

        Assert.True(SystemLocator.NotificationState.Quests.Contains(weddingQuest));
        ExecuteStep(["part"]);
        Assert.False(IsQuestActive("Tunangan"));
        Assert.False(IsQuestActive("Menikah"));
        Assert.False(SystemLocator.NotificationState.Quests.Contains(weddingQuest));
    }

    [Fact]
    public void Rules_about_a_break_up_hold_for_their_time()
    {
        BeginWithBreakUp("Azril");
        Assert.True(game.Evaluate("left Azril last"));
        Assert.True(game.Evaluate("within 7 days after Azril BigBreak"));

        SkipDays(14);
        Assert.False(game.Evaluate("within 7 days after Azril BigBreak"));
    }

    [Fact]
    public void New_romance_waits_until_the_day_after_a_break_up()
    {
        BeginWithBreakUp("Azril");
        CutsceneGraph crush = Find<CutsceneGraph>("Indra Crush");
        Assert.True(Romance.IsDelayed(crush));

        SkipDays(1);
        Assert.False(Romance.IsDelayed(crush));
    }

    [Fact]
    public void Bachelor_makes_no_requests_for_two_weeks_after_a_break_up()
    {
        BeginWithBreakUp("Azril");
        Assert.Null(DrawRequest());

        SkipDays(1);
        Assert.Null(DrawRequest());

        SkipDays(13);
        Assert.Equal("Azril", DrawRequest()?.holderData?.name);

        QuestData? DrawRequest()
        {
            var weekly = new WeeklyRequest(static villager => villager.name == "Azril");
            weekly.Draw(game.Content.All<RequestItemQuest>());
            return weekly.Current;
        }
    }

    [Fact]
    public void Quest_about_another_bachelor_stays_active_after_a_break_up()
    {
        Begin();
        ExecuteStep(["love", "Azril"]);
        Cutscenes.IsStoryEnabled = true;
        Cutscenes.RegisterToPlay(Find<CutsceneGraph>("Indra Crush"));
        for (int days = 0; days < 3; days++) PlayDay();
        IQuestInstance otherQuest = Quests.ActiveQuests.Single(static quest => quest.Data.name == "Suara dari Sebelah");

        ExecuteStep(["part"]);
        PlayDay();
        Cutscenes.IsStoryEnabled = false;
        Assert.Contains(otherQuest, Quests.ActiveQuests);

        static void PlayDay()
        {
            foreach (string hour in s_hours) SystemLocator.GameClock.Set(Time.Parse(hour), Date.Now);
            SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        }
    }

    /// <summary>Otherwise the proposal could begin on the way to the break-up.</summary>
    [Theory]
    [InlineData("Indra Proposal", true)]
    [InlineData("Indra Dating", true)]
    [InlineData("Indra BigBreak", false)]
    [InlineData("Angga Crush", false)]
    public void Only_proposals_and_dates_of_the_partner_are_put_off_while_a_break_up_is_pending(string scene, bool isPutOff)
    {
        Begin();
        CutsceneGraph cutscene = Find<CutsceneGraph>(scene);
        StoryFacts.Partner.Encounter = Find<BachelorData>("Indra").id;
        Assert.False(Romance.IsDelayed(cutscene));

        ExecuteStep(["hesitate"]);
        Cutscenes.RegisterToPlay(cutscene);
        Assert.Equal(isPutOff, Romance.IsDelayed(cutscene));
        Assert.Equal(!isPutOff, Cutscenes.IsWaiting(cutscene));
    }

    [Fact]
    public void Bachelor_ignored_at_the_last_try_is_no_longer_silent_after_a_break_up()
    {
        Begin();
        RaiseRelation("Indra", FirstBachelorPoints);
        RaiseRelation("Reza", OtherBachelorPoints);
        foreach (string step in (string[])["love Indra", "avoid Reza", "part"]) ExecuteStep(step.Split(' '));

        Assert.False(Romance.IsSilent(Find<BachelorData>("Reza")));
    }

    private void PlayPath(string firstBachelor, string path, Action afterEachStep)
    {
        Begin();
        string otherBachelor = s_bachelors[(Array.IndexOf(s_bachelors, firstBachelor) + 1) % s_bachelors.Length];
        RaiseRelation(firstBachelor, FirstBachelorPoints);
        if (path.Contains("other", StringComparison.Ordinal)) RaiseRelation(otherBachelor, OtherBachelorPoints);
        foreach (string step in path.Replace("him", firstBachelor).Replace("other", otherBachelor).Split(", "))
        {
            ExecuteStep(step.Split(' '));
            afterEachStep();
            if (step.Split(' ') is ["ask", var bachelor] && Find<CutsceneGraph>($"{bachelor} Jadian") is var question)
            {
                Assert.True(Cutscenes.IsRegistered(question));
                Assert.False(Cutscenes.IsWaiting(question)); // not due before tomorrow
            }
            bool isEngaged = step.Split(' ')[0] is not ("part" or "hesitate" or "befriend" or "ask");
            Assert.Equal(isEngaged && GLOBAL.Husband is null, game.Evaluate("engaged"));
        }
    }

    /// <summary>Begins a game in which the player character owns a house and has met all men.</summary>
    private void Begin()
    {
        GameFixture.ResetSystems();
        StoryFacts.OwnsHouse.Encounter = 1;
        foreach (string bachelor in s_bachelors) Cutscenes.SetComplete(Find<CutsceneGraph>($"{bachelor} FirstMeet"), Date.Now);
    }

    /// <summary>Begins a game in which the player has just broken up with this fiancé.</summary>
    private void BeginWithBreakUp(string bachelor)
    {
        Begin();
        ExecuteStep(["love", bachelor]);
        ExecuteStep(["part"]);
    }

    private static void SkipDays(int count)
    {
        for (int days = 0; days < count; days++) SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
    }

    private static void Complete(RelationEventTimeline timeline)
    {
        foreach (RelationEventTimeline.Entry step in timeline.entries) Complete(step.data);
    }

    private static void Complete(TimelineEvent step)
    {
        if (step is RegisterQuest { quest: var quest }) Quests.MarkCompleted(quest);
        if (step.Cutscene is { } cutscene) Cutscenes.SetComplete(cutscene, Date.Now);
    }

    private void ExecuteStep(string[] step)
    {
        switch (step)
        {
            case ["love", var bachelor]:
                RaiseRelation(bachelor, ProposalPoints);
                PlayUntil(() => HasSeen($"{bachelor} Proposal"), bachelor);
                break;
            case ["befriend", var bachelor]: DeclineConfession(bachelor); break;
            case ["ask", var bachelor]:
                int startDay = Date.Now.GetDayOfStory();
                PlayUntil(() => TryReviveInDialogue(FindBachelor(bachelor)), Nobody);
                Assert.InRange(Date.Now.GetDayOfStory(), startDay, startDay + 9); // until next Friday, longer at New Year
                break;
            case ["hear", var bachelor]:
                PlayUntil(() => IsQuestActive($"{bachelor} LasTry"), Nobody);
                Assert.True(Romance.IsSilent(Find<BachelorData>(bachelor))); // no other invitations meanwhile
                break;
            case ["avoid", var bachelor]: AvoidLastTry(bachelor); break;
            case ["put", "off", var bachelor]: PostponeDate(Find<QuestData>($"{bachelor} LasTry")); break;
            case ["choose" or "refuse", var bachelor]:
                PlayUntil(() => HasSeen($"{bachelor} LasTry"), bachelor, acceptsLastTry: step[0] == "choose");
                break;
            case ["hesitate"]:
                StoryFacts.WantsToBreakUp.Encounter = 1;
                break;
            case ["part"]:
                StoryFacts.WantsToBreakUp.Encounter = 1;
                PlayUntil(static () => Romance.Partner is null, Romance.Partner!.Data.name);
                Assert.DoesNotContain(s_bachelors, bachelor => IsQuestActive($"{bachelor} LasTry")); // no last try without a partner
                break;
            case ["forgive", var bachelor]:
                PlayUntil(() => Romance.Partner?.Data.name == bachelor, bachelor);
                break;
            case ["marry", var bachelor]: Marry(bachelor, isAfterLastTry: false); break;
            case ["marry", var bachelor, "after", "last", "try"]: Marry(bachelor, isAfterLastTry: true); break;
            default: throw new ArgumentException($"Unknown step: {string.Join(' ', step)}.");
        }
    }

    /// <summary>Declines his confession, and stays friends with him for some weeks.</summary>
    private void DeclineConfession(string bachelor)
    {
        CutsceneGraph confession = Find<CutsceneGraph>($"{bachelor} Jadian");
        IReadOnlyList<RelationEventTimeline.Entry> steps = Find<RelationEventTimeline>(bachelor).entries;
        foreach (RelationEventTimeline.Entry past in steps.TakeWhile(step => step.data.Cutscene != confession)) Complete(past.data);
        new CutsceneDecisionRunner(confession, acceptsLastTry: false, declinesConfession: true).Run();

        // As after the real cutscene, he would ask again tomorrow.
        Cutscenes.RegisterToPlay(confession);
        int today = Date.Now.GetDayOfStory(), endDay = today + DaysOfFriendship;
        var postponed = new JsonObject { ["id"] = confession.id, ["day"] = today + 1 };
        Cutscenes.Load(new JsonObject { ["postponed"] = new JsonArray(postponed) });

        PlayUntil(() => Date.Now.GetDayOfStory() >= endDay, bachelor);
        Assert.Null(Romance.Partner); // he hasn't asked, or the player would have accepted
    }

    /// <summary>Never comes to the last try that this man has asked for.</summary>
    private void AvoidLastTry(string bachelor)
    {
        QuestData lastTry = Find<QuestData>($"{bachelor} LasTry");
        PlayUntil(() => game.Evaluate($"kept {bachelor} waiting"), Nobody);
        PlayUntil(() => !IsQuestActive(lastTry.name), Nobody);

        ChatSystem chats = SystemLocator.ChatSystem;
        Assert.True(chats.IsQueuedOrRunning(chats.Find(lastTry, ChatReason.Fail)!)); // he writes what he wanted to say
        Assert.True(Romance.IsSilent(Find<BachelorData>(bachelor))); // no other messages from him
        Assert.Null(GLOBAL.WeddingCutscene); // not on the same Sunday
    }

    private void Marry(string bachelor, bool isAfterLastTry)
    {
        PlayUntil(static () => GLOBAL.WeddingCutscene is not null, Nobody);
        Assert.Equal(isAfterLastTry ? $"{bachelor} Wedding LasTry" : $"{bachelor} Wedding", GLOBAL.WeddingCutscene!.name);
        Assert.Equal(isAfterLastTry, !StoryFacts.Rival.IsZero);
        Assert.False(Romance.WantsToBreakUp);
        Assert.DoesNotContain(s_bachelors, friend =>
            FindBachelor(friend) is { IsRejected: true, HasAskedForLastTry: true } && !HasSeen($"{friend} BigBreak"));

        PlayCutscene(Find<CutsceneGraph>($"{bachelor} Wedding"), acceptsLastTry: true);
        Assert.Equal(bachelor, GLOBAL.Husband?.name);
        Assert.False(Romance.Partner!.IsRejected);
    }

    /// <summary>Plays day after day, with all due cutscenes of this bachelor and of no other.</summary>
    private void PlayUntil(Func<bool> condition, string bachelor, bool acceptsLastTry = false)
    {
        for (int days = 0; !condition(); days++)
        {
            Assert.True(days < MaxDays, $"No progress with {bachelor}.");
            SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
            GameEvents.RaiseDayStarted();
            GLOBAL.Player.SetCurrency(Currency.Money, CoinsForWedding);
            game.Stage.Step(1); // the pop-up opens with a delay
            UISystem.GetPopUp<PopUpInfo>().Hide(); // announces the wedding
            if (Date.Now.GetWeekday() == Weekday.Sun) GoOnDate(bachelor, acceptsLastTry);
            foreach (string hour in s_hours)
            {
                SystemLocator.GameClock.Set(Time.Parse(hour), Date.Now);
                CutsceneGraph? dueCutscene = game.Content.All<CutsceneGraph>().FirstOrDefault(cutscene => IsDue(cutscene, bachelor));
                if (dueCutscene is not null) PlayCutscene(dueCutscene, acceptsLastTry);
            }
        }
    }

    /// <summary>Plays the date that this bachelor has asked for, if there is one.</summary>
    private void GoOnDate(string bachelor, bool acceptsLastTry)
    {
        IEnumerable<AppointmentQuest> dates = game.Content.All<AppointmentQuest>().Where(date => date.holderData?.name == bachelor);
        if (dates.FirstOrDefault(date => IsQuestActive(date.name)) is not { } date) return;

        Quests.MarkCompleted(date);
        PlayCutscene(date.cutsceneToPlay, acceptsLastTry);
    }

    /// <summary>Answers the message of the bachelor by putting off the date.</summary>
    private void PostponeDate(QuestData date)
    {
        ChatSystem chatSystem = SystemLocator.ChatSystem;
        ChatGraph invitation = chatSystem.Find(date, ChatReason.Start)!;
        game.PlayUntil(() =>
        {
            foreach (ChatConversation chat in chatSystem.Conversations.Values.ToArray()) chat.Answers?.Choices[^1].OnPick!();
            return !chatSystem.IsQueuedOrRunning(invitation);
        });
    }

    private static void PlayCutscene(CutsceneGraph cutscene, bool acceptsLastTry)
    {
        Cutscenes.Unregister(cutscene);
        new CutsceneDecisionRunner(cutscene, acceptsLastTry).Run();
        Cutscenes.SetComplete(cutscene, Date.Now);
    }

    /// <summary>Whether the cutscene would start if the player character were at its place.</summary>
    private static bool IsDue(CutsceneGraph cutscene, string bachelor) =>
        cutscene.name.StartsWith($"{bachelor} ", StringComparison.Ordinal)
        && cutscene.Script is { } script
        && (script.NeedsRegistration ? Cutscenes.IsRegistered(cutscene) : script.IsRepeatable || !Cutscenes.IsComplete(cutscene))
        && script.Rules.AllHold();

    private bool HasSeen(string scene) => Cutscenes.IsComplete(Find<CutsceneGraph>(scene));
    private bool IsQuestActive(string quest) =>
        Find<QuestData>(quest) is var data && Quests.IsActiveOrDone(data) && !Quests.IsCompleted(data);

    /// <summary>Talks to a bachelor, and brings up the relationship if possible. Returns whether he is no longer rejected.</summary>
    private static bool TryReviveInDialogue(BachelorRelation bachelor)
    {
        IDialogPresenter presenter = SystemLocator.DialogSystem.Presenter;
        DialogChoiceSet? question = null;
        presenter.ChoicesShown += OnChoicesShown;
        bachelor.Data.dialogData!.Play(bachelor.Actor.GetSpeakerInfo(), onComplete: null);
        while (presenter.IsSpeaking)
        {
            (DialogChoiceSet? answers, question) = (question, null);
            if (answers is null) presenter.Next();
            else answers.Choices.MaxBy(static answer => answer.Text == "Soal kita. Tanya lagi, ya.").OnPick!();
        }
        presenter.ChoicesShown -= OnChoicesShown;
        return !bachelor.IsRejected;

        void OnChoicesShown(SpeakerInfo speaker, DialogChoiceSet choices) => question = choices;
    }

    private static void RaiseRelation(string name, int points)
    {
        BachelorRelation bachelor = FindBachelor(name);
        if (bachelor.Relation < points) bachelor.AddRelation(points - bachelor.Relation);
    }

    private static BachelorRelation FindBachelor(string name) =>
        SystemLocator.RelationSystem.Bachelors.Single(bachelor => bachelor.Data.name == name);

    private T Find<T>(string name) where T : class => game.Content.Get<T>(name);
}
