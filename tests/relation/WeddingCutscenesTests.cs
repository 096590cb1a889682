using actor;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using quest;
using rules;
using rules.tests;
using time;
using userInterface;

namespace relation.tests;

/// <summary>
/// Cutscenes between the proposal and the wedding, however long the player saves up for it, and in the weeks afterwards. The
/// player character walks through the village each day and works until the last door closes. The last coins therefore come in the
/// evening, perhaps on the last Saturday.
/// </summary>
public sealed class WeddingCalendarTests(Village village) : IClassFixture<Village>
{
    private const string WithoutDate = "Kapan Pun", Eve = "Latihan Pulang";
    private const int MostSilentDays = 3, MostInOneDay = 2, MostSilentDaysOfAWife = 5;

    private static readonly string[] s_before = ["Gladi Resik", "Sepuluh Menit", "Ibu Pertama"];
    private static readonly string[] s_withDate = ["Beserta Keluarga", "Jam Empat Kurang", Eve];
    private static readonly string[] s_after =
    [
        "Tengah Kali", "Baris Depan", "Kurang Berantakan", "Termasuk Isinya", "Dua Minggu Saja", "Satu Ketukan", "Diresmikan",
        "Survei Kepuasan", "Kurang Tangan", "Satu Meja", "Nggak Ada di Rumah", "Di Bawah Telur", "Tiga Ratus Langkah",
    ];
    private static readonly (int Purse, int Wage)[] s_pockets = [(9000, 0), (2000, 450), (1000, 300)];

    private static readonly (string Hour, string Place)[] s_toWork =
        [("08:00", "Area 1"), ("08:30", "Area 2"), ("12:00", "Warteg"), ("12:30", "Area 1"), ("17:30", "Area 2"), ("18:30", "Area 3")];
    private static readonly (string Hour, string Place)[] s_home = [("22:00", "Area 2"), ("22:30", "Area 3")];
    private static readonly (string Hour, string Place)[] s_asWife =
        [("07:00", "Area 3"), ("07:30", "Area 4"), ("16:30", "Area 1"), ("17:00", "Area 2"), ("18:00", "Area 3"), ("19:00", "Rumah Ibu")];

    private readonly List<(int Day, string Scene, bool HasDate)> _seen = [];

    public static TheoryData<Weekday, int, int> Lives =>
    [
        .. from yes in Enum.GetValues<Weekday>()
           from pocket in s_pockets
           select new TheoryDataRow<Weekday, int, int>(yes, pocket.Purse, pocket.Wage)
    ];

    private static IEnumerable<string> BeforeWedding => s_before.Append(WithoutDate).Concat(s_withDate);
    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;
    private static int Today => Date.Now.GetDayOfStory();

    [Theory]
    [MemberData(nameof(Lives))]
    public void Cutscenes_before_the_wedding_all_play_without_long_gaps(Weekday yes, int purse, int wage)
    {
        BeginEngaged(yes);
        GLOBAL.Player.SetCurrency(Currency.Money, purse);
        int[] days = [Today, .. LiveToWedding(wage).Distinct()];

        string calendar = string.Join(", ", _seen.Select(static seen => $"{Date.FromDayOfStory(seen.Day).GetWeekday()} {seen.Scene}"));
        Assert.True(s_before.Concat(s_withDate).All(scene => _seen.Exists(seen => seen.Scene == scene)), calendar);
        Assert.True(_seen.TrueForAll(static seen => seen.HasDate ? seen.Scene != WithoutDate : !s_withDate.Contains(seen.Scene)), calendar);
        Assert.True(_seen[^1] == (Today - 1, Eve, true), calendar);
        Assert.True(days.Zip(days.Skip(1)).All(static pair => pair.Second - pair.First <= MostSilentDays + 1), calendar);
        Assert.True(days.SkipLast(1).All(day => _seen.Count(seen => seen.Day == day) <= MostInOneDay), calendar);
    }

    [Theory]
    [InlineData("Indra")]
    [InlineData("Angga")]
    [InlineData("Azril")]
    [InlineData("Reza")]
    public void Groom_repeats_no_line_in_the_week_before_the_wedding(string man)
    {
        BachelorRelation groom = BeginEngaged(Weekday.Tue, man);
        groom.Timeline.weddingQuest.Start();
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        ClosePopUp();
        Assert.True(village.Holds("wedding on Sunday"));

        string[] heard = [.. Enumerable.Range(0, 7).Select(_ => TalkTo(groom))];
        Assert.Equal(heard.Distinct(), heard);
    }

    [Fact]
    public void Cutscenes_after_the_wedding_all_play_without_long_gaps()
    {
        BeginEngaged(Weekday.Sun);
        SystemLocator.QuestSystem.SetComplete(village.Content.Get<QuestData>("Menikah"));
        Scenes.SetComplete(Scene("Enam Koper"), Date.Now);
        Watch(Scene("Satu Kursi"));
        while (_seen[^1].Day > Today - 10)
        {
            SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
            Walk(s_asWife, s_after);
            if (Scenes.IsComplete(Scene("Kurang Tangan"))) Watch(Scene("Titip Ibu")); // the coins suffice
        }

        string calendar = string.Join(", ", _seen.Select(seen => $"{seen.Day - _seen[0].Day} {seen.Scene}"));
        Assert.True(s_after.All(scene => _seen.Exists(seen => seen.Scene == scene)), calendar);
        Assert.True(_seen.Zip(_seen.Skip(1)).All(static pair => pair.Second.Day - pair.First.Day <= MostSilentDaysOfAWife + 1), calendar);
    }

    /// <summary>The player character has never been to the gym, where these cutscenes begin.</summary>
    [Fact]
    public void Calls_from_the_father_end_after_the_return_and_feasts_still_take_place()
    {
        BeginEngaged(Weekday.Sun);
        SystemLocator.QuestSystem.SetComplete(village.Content.Get<QuestData>("Menikah"));
        foreach (string seen in (string[])["Cermin", "Satu Kursi"]) Scenes.SetComplete(Scene(seen), Date.Now);
        Assert.Equal(["Enam Koper"], Due());

        Scenes.SetComplete(Scene("Enam Koper"), Date.Now);
        Assert.Equal(["Undangan Sedekah"], Due());

        IEnumerable<string> Due() =>
            ((string[])["Gym Togar", "Enam Koper", "Bapak Menelepon", "Undangan Sedekah"]).Where(name => Scenes.IsWaiting(Scene(name)));
    }

    /// <summary>Begins an evening on which all steps up to the proposal are completed.</summary>
    private static BachelorRelation BeginEngaged(Weekday day, string man = "Indra")
    {
        Village.Begin();
        SystemLocator.GameClock.Set(Time._7PM, Date.FromDayOfStory(50 + (int)day)); // day 50 is a Monday
        BachelorRelation groom = SystemLocator.RelationSystem.Bachelors.Single(groom => groom.Data.name == man);
        GLOBAL.AppBlackboard["Pacar"]!.Encounter = groom.Data.id;
        GLOBAL.AppBlackboard["Rumah"]!.Encounter = 1;
        groom.AddRelation(1200);
        foreach (TimelineEvent step in groom.Timeline.entries.Select(static entry => entry.data))
        {
            if (step is RegisterQuest { quest: var quest }) SystemLocator.QuestSystem.SetComplete(quest);
            if (step.Scene is { } scene) Scenes.SetComplete(scene, Date.Now);
        }
        return groom;
    }

    /// <summary>Talks to this bachelor to the end, and returns the first page.</summary>
    private string TalkTo(BachelorRelation man)
    {
        IDialogPresenter presenter = SystemLocator.DialogSystem.Presenter;
        List<string> pages = [];
        DialogChoiceSet? asked = null;
        presenter.PageShown += pages.Add;
        presenter.ChoicesShown += Ask;
        village.Content.Get<DialogGraph>(man.Data.name).Play(man.Actor.GetSpeakerInfo(), onComplete: null);
        while (presenter.IsSpeaking)
        {
            if (asked is null) presenter.Next();
            else Answer();
        }
        presenter.PageShown -= pages.Add;
        presenter.ChoicesShown -= Ask;
        return pages[0];

        void Ask(SpeakerInfo speaker, DialogChoiceSet choices) => asked = choices;
        void Answer()
        {
            Action? say = asked.Choices[0].OnPick;
            asked = null;
            say!();
        }
    }

    /// <summary>Plays until the wedding. Returns the days with a cutscene.</summary>
    private IEnumerable<int> LiveToWedding(int wage)
    {
        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        while (GLOBAL.WeddingCutscene is null || Date.Now.GetWeekday() != Weekday.Sun)
        {
            GameEvents.RaiseDayStarted();
            ClosePopUp();
            Walk(s_toWork, BeforeWedding);
            SystemLocator.EconomySystem.AddCurrency(Currency.Money, wage);
            ClosePopUp();
            Walk(s_home, BeforeWedding);
            SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        }
        return _seen.Select(static seen => seen.Day);
    }

    /// <summary>Closes the pop-up that announces the wedding.</summary>
    private void ClosePopUp()
    {
        village.Stage.Step(1); // it opens with a delay
        UISystem.GetPopUp<PopUpInfo>().Hide();
    }

    private CutsceneGraph Scene(string name) => village.Content.Get<CutsceneGraph>(name);

    /// <summary>Visits these places at these hours, and plays the first due cutscene at each.</summary>
    private void Walk((string Hour, string Place)[] way, IEnumerable<string> scenes)
    {
        foreach ((string hour, string name) in way)
        {
            SystemLocator.GameClock.Set(Time.Parse(hour), Date.Now);
            SceneData place = village.Content.Get<SceneData>($"so_Scene - {name}");
            CutsceneGraph? next = scenes.Select(Scene)
                .FirstOrDefault(scene => !Scenes.IsComplete(scene) && scene.Script!.Places.Contains(place) && scene.Script.Rules.AllHold());
            if (next is not null) Watch(next);
        }
    }

    /// <summary>Marks a cutscene, and those that it contains, as played.</summary>
    private void Watch(CutsceneGraph scene)
    {
        if (Scenes.IsComplete(scene)) return;

        foreach (CutsceneNode step in scene.Script!.Parts.Values.SelectMany(static part => part.ChildNodes))
        {
            if (step is PlayOtherCutscene { Target: var other }) Watch(other);
        }
        _seen.Add((Today, scene.name, GLOBAL.WeddingCutscene is not null));
        Scenes.SetComplete(scene, Date.Now);
    }
}
