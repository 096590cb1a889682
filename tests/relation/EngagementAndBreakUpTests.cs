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
using rules.tests;
using time;
using userInterface;

namespace relation.tests;

/// <summary>
/// Paths to the wedding: engagements, doubts, break-ups, reconciliations, and the last try of another bachelor. The cutscenes are not
/// shown, only their decisions are applied.
/// </summary>
public sealed class ChangeOfMindTests(Village village) : IClassFixture<Village>
{
    private const int Patience = 60;

    // Days after a declined confession during which the bachelor must not ask again.
    private const int DaysOfFriendship = 21;

    // Relation points of the first bachelor, of any bachelor before his proposal, and of the other bachelor at the start.
    private const int FirstLove = 1500, Love = 1200, Hope = 600;

    private static readonly string[] s_men = ["Indra", "Angga", "Azril", "Reza"];
    private static readonly string[] s_hours = ["12:00", "15:30", "18:00", "20:00"];

    private static readonly string[] s_ways =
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

    public static TheoryData<string, string> Ways =>
        [.. from way in s_ways from man in s_men select new TheoryDataRow<string, string>(man, way)];

    /// <summary>Each path with only one bachelor, since loading a game takes long.</summary>
    public static TheoryData<string, string> SavedWays =>
        [.. s_ways.Select(static (way, i) => new TheoryDataRow<string, string>(s_men[i % s_men.Length], way))];

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;
    private static QuestSystem Quests => SystemLocator.QuestSystem;

    [Theory]
    [MemberData(nameof(Ways))]
    public void Every_way_through_engagement_and_break_up_leads_to_a_wedding(string him, string way) => Live(him, way, static () => { });

    [Theory]
    [MemberData(nameof(SavedWays))]
    public void Every_way_to_the_wedding_also_works_with_save_and_load_after_each_step(string him, string way) =>
        Live(him, way, village.Continue);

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
    public void Old_save_with_unclear_last_try_still_leads_to_a_wedding(int partner, int other, string rejected, string seen, string way)
    {
        Begin();
        foreach (string scene in $"Indra Proposal, {seen}".Split(", "))
        {
            Scenes.SetComplete(Find<CutsceneGraph>(scene), Date.Now);
            if (scene.EndsWith("Proposal", StringComparison.Ordinal)) Complete(Find<RelationEventTimeline>(scene.Split(' ')[0]));
        }
        (GLOBAL.AppBlackboard["Pacar"]!.Encounter, GLOBAL.AppBlackboard["Yang Lain"]!.Encounter) = (partner, other);
        if (other == 0) Find<QuestData>("Reza LasTry").Start();
        else Complete(new RegisterQuest(Find<QuestData>("Reza LasTry")));
        SystemLocator.RelationSystem.Load(new JsonObject
        {
            ["modelsIndexActor"] = new JsonArray(1, 4),
            ["models"] = new JsonArray(
                Model(rejected == "Indra", "\"hasLastTryInvoke\":true,\"currentLastTryActorID\":4"),
                Model(rejected == "Reza", "\"hasDoLastTry\":true")),
        });

        village.Continue();
        foreach (string step in way.Split(", ")) Take(step.Split(' '));

        static string Model(bool isRejected, string lastTry) =>
            $$"""{"relationSerializeData":{"relation":{{Love}}},"isRejected":{{(isRejected ? "true" : "false")}},{{lastTry}}}""";
    }

    [Fact]
    public void Rule_for_days_of_engagement_counts_from_the_proposal()
    {
        Begin();
        Take(["love", "Azril"]);
        Assert.Equal((true, false), (village.Holds("engaged"), village.Holds("engaged for 1 day")));

        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        village.Continue();
        Assert.Equal((true, false), (village.Holds("engaged for 1 day"), village.Holds("engaged for 2 days")));
    }

    /// <summary>The game doesn't announce the proposal, and a tired player character may already be home in the evening.</summary>
    [Theory]
    [InlineData("Indra")]
    [InlineData("Angga")]
    [InlineData("Azril")]
    [InlineData("Reza")]
    public void Proposal_can_already_play_in_the_afternoon(string man)
    {
        Begin();
        SystemLocator.GameClock.Set(Time.Parse("16:15"), Date.Now);
        Assert.True(Find<CutsceneGraph>($"{man} Proposal").Script!.Rules.AllHold());
    }

    [Fact]
    public void Break_up_removes_wedding_quests_and_delays_new_romance_and_wishes()
    {
        Begin();
        Take(["love", "Azril"]);
        Assert.True(IsAhead("Menikah"));
        IQuestInstance feast = SystemLocator.QuestSystem.ActiveQuests.Single(static quest => quest.Data.name == "Menikah");

        Take(["part"]);
        CutsceneGraph crush = Find<CutsceneGraph>("Indra Crush");
        Assert.False(IsAhead("Tunangan") || IsAhead("Menikah")); // not without a partner
        Assert.False(SystemLocator.NotificationState.Quests.Contains(feast)); // no notification for it, either
        Assert.True(village.Holds("left Azril last") && village.Holds("within 7 days after Azril BigBreak"));
        Assert.Equal((true, null), (Romance.PutsOff(crush), Wish()));

        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        Assert.Equal((false, null), (Romance.PutsOff(crush), Wish()));

        for (int days = 1; days < 14; days++) SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        Assert.False(village.Holds("within 7 days after Azril BigBreak"));
        Assert.Equal("Azril", Wish()?.holderData?.name);

        QuestData? Wish()
        {
            var monday = new WeeklyRequest(static person => person.name == "Azril");
            monday.Draw(village.Content.All<RequestItemQuest>());
            return monday.Current;
        }
    }

    [Fact]
    public void Quest_about_another_man_stays_on_the_board_after_a_break_up()
    {
        Begin();
        Take(["love", "Azril"]);
        Scenes.IsStoryEnabled = true;
        Scenes.RegisterToPlay(Find<CutsceneGraph>("Indra Crush"));
        for (int days = 0; days < 3; days++) LiveOn();
        IQuestInstance told = Quests.ActiveQuests.Single(static quest => quest.Data.name == "Suara dari Sebelah");

        Take(["part"]);
        LiveOn();
        Scenes.IsStoryEnabled = false;
        Assert.Contains(told, Quests.ActiveQuests);

        static void LiveOn()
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
    public void Proposal_and_date_are_put_off_while_a_break_up_is_pending(string scene, bool isPutOff)
    {
        Begin();
        GLOBAL.AppBlackboard["Pacar"]!.Encounter = Find<BachelorData>("Indra").id;
        Assert.False(Romance.PutsOff(Find<CutsceneGraph>(scene)));

        Take(["hesitate"]);
        Scenes.RegisterToPlay(Find<CutsceneGraph>(scene));
        Assert.Equal((isPutOff, !isPutOff), (Romance.PutsOff(Find<CutsceneGraph>(scene)), Scenes.IsWaiting(Find<CutsceneGraph>(scene))));
    }

    [Fact]
    public void Bachelor_ignored_at_the_last_try_is_no_longer_silent_after_a_break_up()
    {
        Begin();
        RaiseRelation("Indra", FirstLove);
        RaiseRelation("Reza", Hope);
        foreach (string step in (string[])["love Indra", "avoid Reza", "part"]) Take(step.Split(' '));

        Assert.False(Romance.IsSilent(Find<BachelorData>("Reza")));
    }

    private void Live(string him, string way, Action afterEachStep)
    {
        Begin();
        string other = s_men[(Array.IndexOf(s_men, him) + 1) % s_men.Length];
        RaiseRelation(him, FirstLove);
        if (way.Contains("other", StringComparison.Ordinal)) RaiseRelation(other, Hope);
        foreach (string step in way.Replace("him", him).Replace("other", other).Split(", "))
        {
            Take(step.Split(' '));
            afterEachStep();
            if (step.Split(' ') is ["ask", var man] && Find<CutsceneGraph>($"{man} Jadian") is var question)
            {
                Assert.Equal((true, false), (Scenes.IsRegistered(question), Scenes.IsWaiting(question))); // not due before tomorrow
            }
            bool isPromise = step.Split(' ')[0] is not ("part" or "hesitate" or "befriend" or "ask");
            Assert.Equal(isPromise && GLOBAL.Husband is null, village.Holds("engaged"));
        }
    }

    /// <summary>Begins a game in which the player character owns a house and has met all men.</summary>
    private void Begin()
    {
        Village.Begin();
        GLOBAL.AppBlackboard["Rumah"]!.Encounter = 1;
        foreach (string man in s_men) Scenes.SetComplete(Find<CutsceneGraph>($"{man} FirstMeet"), Date.Now);
    }

    private static void Complete(RelationEventTimeline way)
    {
        foreach (RelationEventTimeline.Entry step in way.entries) Complete(step.data);
    }

    private static void Complete(TimelineEvent step)
    {
        if (step is RegisterQuest { quest: var quest }) Quests.SetComplete(quest);
        if (step.Scene is { } scene) Scenes.SetComplete(scene, Date.Now);
    }

    private void Take(string[] step)
    {
        switch (step)
        {
            case ["love", var man]:
                RaiseRelation(man, Love);
                LiveUntil(() => HasSeen($"{man} Proposal"), man);
                break;
            case ["befriend", var man]:
                CutsceneGraph confession = Find<CutsceneGraph>($"{man} Jadian");
                foreach (RelationEventTimeline.Entry past in Find<RelationEventTimeline>(man).entries)
                {
                    if (past.data.Scene == confession) break;
                    Complete(past.data);
                }
                new Reading(confession, choosesHim: false, turnsHimDown: true).Read();
                Scenes.RegisterToPlay(confession); // declined, so it is due again tomorrow
                int today = Date.Now.GetDayOfStory(), later = today + DaysOfFriendship;
                var again = new JsonObject { ["id"] = confession.id, ["day"] = today + 1 };
                Scenes.Load(new JsonObject { ["postponed"] = new JsonArray(again) });
                LiveUntil(() => Date.Now.GetDayOfStory() >= later, man); // the next question would be accepted
                Assert.Null(Romance.Partner);
                break;
            case ["ask", var man]:
                int sorrySince = Date.Now.GetDayOfStory();
                LiveUntil(() => Reopens(Bachelor(man)), man: "nobody");
                Assert.InRange(Date.Now.GetDayOfStory(), sorrySince, sorrySince + 9); // until next Friday, longer at New Year
                break;
            case ["hear", var man]:
                LiveUntil(() => IsAhead($"{man} LasTry"), man: "nobody");
                Assert.True(Romance.IsSilent(Find<BachelorData>(man))); // no other invitations meanwhile
                break;
            case ["avoid", var man]:
                LiveUntil(() => village.Holds($"kept {man} waiting"), man: "nobody");
                LiveUntil(() => !IsAhead($"{man} LasTry"), man: "nobody");
                ChatSystem phone = SystemLocator.ChatSystem;
                Assert.True(phone.IsUnderWay(phone.Find(Find<QuestData>($"{man} LasTry"), "fail")!)); // he writes a message instead
                Assert.True(Romance.IsSilent(Find<BachelorData>(man))); // no other messages from him
                Assert.Null(GLOBAL.WeddingCutscene); // not on the same Sunday
                break;
            case ["put", "off", var man]:
                PutOff(Find<QuestData>($"{man} LasTry"));
                break;
            case ["choose" or "refuse", var man]:
                LiveUntil(() => HasSeen($"{man} LasTry"), man, choosesHim: step[0] == "choose");
                break;
            case ["hesitate"]:
                GLOBAL.AppBlackboard["Minta Putus"]!.Encounter = 1;
                break;
            case ["part"]:
                GLOBAL.AppBlackboard["Minta Putus"]!.Encounter = 1;
                LiveUntil(static () => Romance.Partner is null, Romance.Partner!.Data.name);
                Assert.DoesNotContain(s_men, man => IsAhead($"{man} LasTry")); // no last try without a partner
                break;
            case ["forgive", var man]:
                LiveUntil(() => Romance.Partner?.Data.name == man, man);
                break;
            case ["marry", var man, .. var rice]:
                LiveUntil(static () => GLOBAL.WeddingCutscene is not null, man: "nobody");
                Assert.Equal(rice is [] ? $"{man} Wedding" : $"{man} Wedding LasTry", GLOBAL.WeddingCutscene!.name);
                Assert.Equal(rice is [], GLOBAL.AppBlackboard["Yang Lain"]!.IsZero);
                Assert.False(Romance.WantsToPart);
                Assert.DoesNotContain(s_men, friend =>
                    Bachelor(friend) is { IsRejected: true, HasDoLastTry: true } && !HasSeen($"{friend} BigBreak"));
                Watch(Find<CutsceneGraph>($"{man} Wedding"), choosesHim: true);
                Assert.Equal((man, false), (GLOBAL.Husband?.name, Romance.Partner!.IsRejected));
                break;
            default: throw new ArgumentException($"Unknown step: {string.Join(' ', step)}.");
        }
    }

    /// <summary>Plays day after day, with all due cutscenes of this bachelor and of no other.</summary>
    private void LiveUntil(Func<bool> done, string man, bool choosesHim = false)
    {
        for (int days = 0; !done(); days++)
        {
            Assert.True(days < Patience, $"No progress with {man}.");
            SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
            GameEvents.RaiseDayStarted();
            GLOBAL.Player.SetCurrency(Currency.Money, 9000);
            village.Stage.Step(1); // the pop-up opens with a delay
            UISystem.GetPopUp<PopUpInfo>().Hide(); // announces the wedding
            if (Date.Now.GetWeekday() == Weekday.Sun) Meet(man, choosesHim);
            foreach (string hour in s_hours)
            {
                SystemLocator.GameClock.Set(Time.Parse(hour), Date.Now);
                if (village.Content.All<CutsceneGraph>().FirstOrDefault(scene => IsDue(scene, man)) is { } scene) Watch(scene, choosesHim);
            }
        }
    }

    /// <summary>Plays the date that this bachelor has asked for, if there is one.</summary>
    private void Meet(string man, bool choosesHim)
    {
        IEnumerable<AppointmentQuest> dates = village.Content.All<AppointmentQuest>().Where(date => date.holderData?.name == man);
        if (dates.FirstOrDefault(date => IsAhead(date.name)) is not { } date) return;

        Quests.SetComplete(date);
        Watch(date.cutsceneToPlay, choosesHim);
    }

    /// <summary>Answers the message of the bachelor by putting off the date.</summary>
    private void PutOff(QuestData date)
    {
        ChatSystem phone = SystemLocator.ChatSystem;
        ChatGraph asked = phone.Find(date, "start")!;
        village.PlayUntil(() =>
        {
            foreach (ChatConversation chat in phone.Conversations.Values.ToArray()) chat.Answers?.Choices[^1].OnPick!();
            return !phone.IsUnderWay(asked);
        });
    }

    private static void Watch(CutsceneGraph scene, bool choosesHim)
    {
        Scenes.Unregister(scene);
        new Reading(scene, choosesHim).Read();
        Scenes.SetComplete(scene, Date.Now);
    }

    /// <summary>Whether the cutscene would start if the player character were at its place.</summary>
    private static bool IsDue(CutsceneGraph scene, string man) =>
        scene.name.StartsWith($"{man} ", StringComparison.Ordinal)
        && scene.Script is { } script
        && (script.WaitsForCall ? Scenes.IsRegistered(scene) : script.ComesEveryTime || !Scenes.IsComplete(scene))
        && script.Rules.AllHold();

    private bool HasSeen(string scene) => Scenes.IsComplete(Find<CutsceneGraph>(scene));
    private bool IsAhead(string quest) => Find<QuestData>(quest) is var asked && Quests.IsActiveOrDone(asked) && !Quests.IsCompleted(asked);

    /// <summary>Talks to a bachelor, and brings up the relationship if possible. Returns whether he is no longer rejected.</summary>
    private static bool Reopens(BachelorRelation man)
    {
        IDialogPresenter talk = SystemLocator.DialogSystem.Presenter;
        DialogChoiceSet? asked = null;
        talk.ChoicesShown += Listen;
        man.Data.dialogData!.Play(man.Actor.GetSpeakerInfo(), onComplete: null);
        while (talk.IsSpeaking)
        {
            (DialogChoiceSet? answers, asked) = (asked, null);
            if (answers is null) talk.Next();
            else answers.Choices.MaxBy(static answer => answer.Text == "Soal kita. Tanya lagi, ya.").OnPick!();
        }
        talk.ChoicesShown -= Listen;
        return !man.IsRejected;

        void Listen(SpeakerInfo speaker, DialogChoiceSet choices) => asked = choices;
    }

    private static void RaiseRelation(string name, int points)
    {
        BachelorRelation man = Bachelor(name);
        if (man.Relation < points) man.AddRelation(points - man.Relation);
    }

    private static BachelorRelation Bachelor(string name) =>
        SystemLocator.RelationSystem.Bachelors.Single(man => man.Data.name == name);

    private T Find<T>(string name) where T : class => village.Content.Get<T>(name);
}
