using actor;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using quest;
using rules;
using time;
using userInterface;

namespace relation.tests;

/// <summary>
/// Cutscenes between the proposal and the wedding, however long the player saves up for it, and in the weeks afterwards. The
/// player character walks through the village each day and works until the last door closes. The last coins therefore come in the
/// evening, perhaps on the last Saturday.
/// </summary>
public sealed class WeddingCutscenesTests(GameFixture game) : IClassFixture<GameFixture>
{
    private const string CutsceneWithoutDate = "Kapan Pun", CutsceneOnEve = "Latihan Pulang";
    private const int MaxDaysWithoutCutscene = 3, MaxCutscenesPerDay = 2, MaxDaysWithoutCutsceneAfterWedding = 5;

    private static readonly string[] s_beforeWedding = ["Gladi Resik", "Sepuluh Menit", "Ibu Pertama"];
    private static readonly string[] s_withWeddingDate = ["Beserta Keluarga", "Jam Empat Kurang", CutsceneOnEve];
    private static readonly string[] s_afterWedding =
    [
        "Tengah Kali", "Baris Depan", "Kurang Berantakan", "Termasuk Isinya", "Dua Minggu Saja", "Satu Ketukan", "Diresmikan",
        "Survei Kepuasan", "Kurang Tangan", "Satu Meja", "Nggak Ada di Rumah", "Di Bawah Telur", "Tiga Ratus Langkah",
    ];

    // Coins at the proposal and earned per day: from a player who can pay for the wedding at once to one who has to save up.
    private static readonly (int Coins, int Wage)[] s_incomes = [(9000, 0), (2000, 450), (1000, 300)];

    private static readonly (string Hour, string Place)[] s_routeToWork =
        [("08:00", "Area 1"), ("08:30", "Area 2"), ("12:00", "Warteg"), ("12:30", "Area 1"), ("17:30", "Area 2"), ("18:30", "Area 3")];
    private static readonly (string Hour, string Place)[] s_routeHome = [("22:00", "Area 2"), ("22:30", "Area 3")];
    private static readonly (string Hour, string Place)[] s_routeAfterWedding =
        [("07:00", "Area 3"), ("07:30", "Area 4"), ("16:30", "Area 1"), ("17:00", "Area 2"), ("18:00", "Area 3"), ("19:00", "Rumah Ibu")];

    private readonly List<(int Day, string Scene, bool HasDate)> _playedCutscenes = [];

    public static TheoryData<Weekday, int, int> ProposalDaysAndIncomes =>
    [
        .. from proposalDay in Enum.GetValues<Weekday>()
           from income in s_incomes
           select new TheoryDataRow<Weekday, int, int>(proposalDay, income.Coins, income.Wage)
    ];

    private static IEnumerable<string> CutscenesBeforeWedding => s_beforeWedding.Append(CutsceneWithoutDate).Concat(s_withWeddingDate);
    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;
    private static int Today => Date.Now.GetDayOfStory();

    [Theory]
    [MemberData(nameof(ProposalDaysAndIncomes))]
    public void Cutscenes_before_the_wedding_all_play_without_long_gaps(Weekday proposalDay, int coins, int wage)
    {
        BeginAfterProposal(proposalDay);
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        int[] days = [Today, .. PlayUntilWedding(wage).Distinct()];

        string calendar =
            string.Join(", ", _playedCutscenes.Select(static played => $"{Date.FromDayOfStory(played.Day).GetWeekday()} {played.Scene}"));
        Assert.True(s_beforeWedding.Concat(s_withWeddingDate)
            .All(cutscene => _playedCutscenes.Exists(played => played.Scene == cutscene)), calendar);
        Assert.True(_playedCutscenes.TrueForAll(static played => !UnfitScenes(played.HasDate).Contains(played.Scene)), calendar);
        Assert.True(_playedCutscenes[^1] == (Today - 1, CutsceneOnEve, true), calendar);
        Assert.True(days.Zip(days.Skip(1)).All(static pair => pair.Second - pair.First <= MaxDaysWithoutCutscene + 1), calendar);
        Assert.True(days.SkipLast(1).All(day => _playedCutscenes.Count(played => played.Day == day) <= MaxCutscenesPerDay), calendar);

        static string[] UnfitScenes(bool hasWeddingDate) => hasWeddingDate ? [CutsceneWithoutDate] : s_withWeddingDate;
    }

    [Theory]
    [InlineData("Indra")]
    [InlineData("Angga")]
    [InlineData("Azril")]
    [InlineData("Reza")]
    public void Groom_repeats_no_line_in_the_week_before_the_wedding(string bachelor)
    {
        BachelorRelation groom = BeginAfterProposal(Weekday.Tue, bachelor);
        groom.Timeline.weddingQuest.Start();
        GLOBAL.Player.SetCurrency(Currency.Money, groom.Timeline.weddingQuest.moneyNeed);
        ClosePopUp();
        Assert.True(game.Evaluate("wedding on Sunday"));

        string[] firstPages = [.. Enumerable.Range(0, 7).Select(_ => TalkTo(groom))];
        Assert.Equal(firstPages.Distinct(), firstPages);
    }

    [Fact]
    public void Cutscenes_after_the_wedding_all_play_without_long_gaps()
    {
        BeginAfterProposal(Weekday.Sun);
        SystemLocator.QuestSystem.MarkCompleted(game.Content.Get<QuestData>("Menikah"));
        Cutscenes.SetComplete(FindCutscene("Enam Koper"), Date.Now);
        MarkPlayed(FindCutscene("Satu Kursi"));
        while (_playedCutscenes[^1].Day > Today - 10)
        {
            SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
            VisitPlaces(s_routeAfterWedding, s_afterWedding);
            if (Cutscenes.IsComplete(FindCutscene("Kurang Tangan"))) MarkPlayed(FindCutscene("Titip Ibu")); // the coins suffice
        }

        string calendar = string.Join(", ", _playedCutscenes.Select(played => $"{played.Day - _playedCutscenes[0].Day} {played.Scene}"));
        Assert.True(s_afterWedding.All(cutscene => _playedCutscenes.Exists(played => played.Scene == cutscene)), calendar);
        Assert.True(_playedCutscenes.Zip(_playedCutscenes.Skip(1))
            .All(static pair => pair.Second.Day - pair.First.Day <= MaxDaysWithoutCutsceneAfterWedding + 1), calendar);
    }

    /// <summary>The player character has never been to the gym, where these cutscenes begin.</summary>
    [Fact]
    public void Calls_from_the_father_end_after_the_return_and_feasts_still_take_place()
    {
        BeginAfterProposal(Weekday.Sun);
        SystemLocator.QuestSystem.MarkCompleted(game.Content.Get<QuestData>("Menikah"));
        foreach (string played in (string[])["Cermin", "Satu Kursi"]) Cutscenes.SetComplete(FindCutscene(played), Date.Now);
        Assert.Equal(["Enam Koper"], WaitingCutscenes());

        Cutscenes.SetComplete(FindCutscene("Enam Koper"), Date.Now);
        Assert.Equal(["Undangan Sedekah"], WaitingCutscenes());

        IEnumerable<string> WaitingCutscenes() =>
            ((string[])["Gym Togar", "Enam Koper", "Bapak Menelepon", "Undangan Sedekah"])
            .Where(name => Cutscenes.IsWaiting(FindCutscene(name)));
    }

    /// <summary>Begins an evening on which all steps up to the proposal are completed.</summary>
    private static BachelorRelation BeginAfterProposal(Weekday day, string bachelor = "Indra")
    {
        GameFixture.ResetSystems();
        SystemLocator.GameClock.Set(Time._7PM, Date.FromDayOfStory(50 + (int)day)); // day 50 is a Monday
        BachelorRelation groom = SystemLocator.RelationSystem.Bachelors.Single(groom => groom.Data.name == bachelor);
        StoryFacts.Partner.Encounter = groom.Data.id;
        StoryFacts.OwnsHouse.Encounter = 1;
        groom.AddRelation(1200);
        foreach (TimelineEvent step in groom.Timeline.entries.Select(static entry => entry.data))
        {
            if (step is RegisterQuest { quest: var quest }) SystemLocator.QuestSystem.MarkCompleted(quest);
            if (step.Cutscene is { } cutscene) Cutscenes.SetComplete(cutscene, Date.Now);
        }
        return groom;
    }

    /// <summary>Talks to this bachelor to the end, and returns the first page.</summary>
    private string TalkTo(BachelorRelation bachelor)
    {
        IDialogPresenter presenter = SystemLocator.DialogSystem.Presenter;
        List<string> pages = [];
        DialogChoiceSet? question = null;
        presenter.PageShown += pages.Add;
        presenter.ChoicesShown += OnChoicesShown;
        game.Content.Get<DialogGraph>(bachelor.Data.name).Play(bachelor.Actor.GetSpeakerInfo(), onComplete: null);
        while (presenter.IsSpeaking)
        {
            if (question is null) presenter.Next();
            else Answer();
        }
        presenter.PageShown -= pages.Add;
        presenter.ChoicesShown -= OnChoicesShown;
        return pages[0];

        void OnChoicesShown(SpeakerInfo speaker, DialogChoiceSet choices) => question = choices;
        void Answer()
        {
            Action? onPick = question.Choices[0].OnPick;
            question = null;
            onPick!();
        }
    }

    /// <summary>Plays until the wedding. Returns the days with a cutscene.</summary>
    private IEnumerable<int> PlayUntilWedding(int wage)
    {
        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        while (GLOBAL.WeddingCutscene is null || Date.Now.GetWeekday() != Weekday.Sun)
        {
            GameEvents.RaiseDayStarted();
            ClosePopUp();
            VisitPlaces(s_routeToWork, CutscenesBeforeWedding);
            SystemLocator.EconomySystem.AddCurrency(Currency.Money, wage);
            ClosePopUp();
            VisitPlaces(s_routeHome, CutscenesBeforeWedding);
            SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        }
        return _playedCutscenes.Select(static played => played.Day);
    }

    /// <summary>Closes the pop-up that announces the wedding.</summary>
    private void ClosePopUp()
    {
        game.Stage.Step(1); // the pop-up opens with a delay
        UISystem.GetPopUp<PopUpInfo>().Hide();
    }

    private CutsceneGraph FindCutscene(string name) => game.Content.Get<CutsceneGraph>(name);

    /// <summary>Visits these places at these hours, and plays the first due cutscene at each.</summary>
    private void VisitPlaces((string Hour, string Place)[] route, IEnumerable<string> cutscenes)
    {
        foreach ((string hour, string name) in route)
        {
            SystemLocator.GameClock.Set(Time.Parse(hour), Date.Now);
            SceneData place = game.Place(name);
            CutsceneGraph? next = cutscenes.Select(FindCutscene).FirstOrDefault(cutscene =>
                !Cutscenes.IsComplete(cutscene) && cutscene.Script!.Places.Contains(place) && cutscene.Script.Rules.AllHold());
            if (next is not null) MarkPlayed(next);
        }
    }

    /// <summary>Marks a cutscene, and those that it contains, as played.</summary>
    private void MarkPlayed(CutsceneGraph cutscene)
    {
        if (Cutscenes.IsComplete(cutscene)) return;

        foreach (CutsceneNode step in cutscene.Script!.Parts.Values.SelectMany(static part => part.ChildNodes))
        {
            if (step is PlayOtherCutscene { Target: var other }) MarkPlayed(other);
        }
        _playedCutscenes.Add((Today, cutscene.name, GLOBAL.WeddingCutscene is not null));
        Cutscenes.SetComplete(cutscene, Date.Now);
    }
}
