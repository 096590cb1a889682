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
/// What comes between her yes and the wedding, however long she saves up for it, and in the weeks after it. Every day she walks
/// through the village and works until the last door closes, so her last coins come in the evening, also if it is the last Saturday.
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

    private static IEnumerable<string> BeforeIt => s_before.Append(WithoutDate).Concat(s_withDate);
    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;
    private static int Today => Date.Now.GetDayOfStory();

    [Theory]
    [MemberData(nameof(Lives))]
    public void There_is_always_something_to_look_forward_to_and_she_misses_nothing(Weekday yes, int purse, int wage)
    {
        SayYes(yes);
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
    public void In_the_week_before_it_he_says_nothing_twice(string man)
    {
        BachelorRelation groom = SayYes(Weekday.Tue, man);
        groom.Timeline.weddingQuest.Start();
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        HearNews();
        Assert.True(village.Holds("wedding on Sunday"));

        string[] heard = [.. Enumerable.Range(0, 7).Select(_ => Hear(groom))];
        Assert.Equal(heard.Distinct(), heard);
    }

    [Fact]
    public void Something_lies_ahead_of_her_in_the_weeks_after_it_too()
    {
        SayYes(Weekday.Sun);
        SystemLocator.QuestSystem.SetComplete(village.Content.Get<QuestData>("Menikah"));
        Scenes.SetComplete(Scene("Enam Koper"), Date.Now);
        Watch(Scene("Satu Kursi"));
        while (_seen[^1].Day > Today - 10)
        {
            SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
            Walk(s_asWife, s_after);
            if (Scenes.IsComplete(Scene("Kurang Tangan"))) Watch(Scene("Titip Ibu")); // she has the coins
        }

        string calendar = string.Join(", ", _seen.Select(seen => $"{seen.Day - _seen[0].Day} {seen.Scene}"));
        Assert.True(s_after.All(scene => _seen.Exists(seen => seen.Scene == scene)), calendar);
        Assert.True(_seen.Zip(_seen.Skip(1)).All(static pair => pair.Second.Day - pair.First.Day <= MostSilentDaysOfAWife + 1), calendar);
    }

    /// <summary>She has never set foot in the gym, where all of this begins.</summary>
    [Fact]
    public void Once_her_father_is_home_he_no_longer_calls_from_his_ship_and_the_feasts_come_all_the_same()
    {
        SayYes(Weekday.Sun);
        SystemLocator.QuestSystem.SetComplete(village.Content.Get<QuestData>("Menikah"));
        foreach (string seen in (string[])["Cermin", "Satu Kursi"]) Scenes.SetComplete(Scene(seen), Date.Now);
        Assert.Equal(["Enam Koper"], Due());

        Scenes.SetComplete(Scene("Enam Koper"), Date.Now);
        Assert.Equal(["Undangan Sedekah"], Due());

        IEnumerable<string> Due() =>
            ((string[])["Gym Togar", "Enam Koper", "Bapak Menelepon", "Undangan Sedekah"]).Where(name => Scenes.IsWaiting(Scene(name)));
    }

    /// <summary>All that lay before it is over, and it is evening.</summary>
    private static BachelorRelation SayYes(Weekday day, string man = "Indra")
    {
        Village.Begin();
        SystemLocator.GameClock.Set(Time._7PM, Date.FromDayOfStory(50 + (int)day)); // a Monday, or later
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

    /// <summary>She talks with him to the end. Returns how he has begun.</summary>
    private string Hear(BachelorRelation man)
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

    /// <summary>Returns the days on which she has seen something.</summary>
    private IEnumerable<int> LiveToWedding(int wage)
    {
        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        while (GLOBAL.WeddingCutscene is null || Date.Now.GetWeekday() != Weekday.Sun)
        {
            GameEvents.RaiseDayStarted();
            HearNews();
            Walk(s_toWork, BeforeIt);
            SystemLocator.EconomySystem.AddCurrency(Currency.Money, wage);
            HearNews();
            Walk(s_home, BeforeIt);
            SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        }
        return _seen.Select(static seen => seen.Day);
    }

    /// <summary>"On Sunday is your wedding."</summary>
    private void HearNews()
    {
        village.Stage.Step(1); // she takes a breath before
        UISystem.GetPopUp<PopUpInfo>().Hide();
    }

    private CutsceneGraph Scene(string name) => village.Content.Get<CutsceneGraph>(name);

    /// <summary>One of these scenes comes wherever she arrives, if one is due.</summary>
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

    /// <summary>And with it those that play in it.</summary>
    private void Watch(CutsceneGraph scene)
    {
        if (Scenes.IsComplete(scene)) return;

        foreach (CutsceneNode step in scene.Script!.Parts.Values.SelectMany(static part => part.Inner))
        {
            if (step is PlayOtherCutscene { Target: var other }) Watch(other);
        }
        _seen.Add((Today, scene.name, GLOBAL.WeddingCutscene is not null));
        Scenes.SetComplete(scene, Date.Now);
    }
}
