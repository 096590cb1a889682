using actor;
using ads;
using core;
using economy;
using localization;
using online;
using player;
using relation;
using rules;
using tovarine.util;
using userInterface;

namespace journeys;

/// <summary>What the villagers advertise, and what she gets for looking at it.</summary>
public sealed class PosterTests : IDisposable
{
    private readonly Play _play = new();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void She_looks_at_a_poster_for_five_seconds_and_trains_for_nothing()
    {
        _play.BeginGame().RideTo("Gym").At("08:00");
        GLOBAL.Player.SetCurrency(Currency.Money, 0);
        SystemLocator.Get<IActivityPanels>()!.OpenActivity(ActivityType.Gym);

        _play.Tap("ads").Wait(seconds: 4.5f).Strike(Key.Escape);
        Assert.True(_play.Stage.Canvases.Find("poster")!.IsVisible);
        Assert.False(_play.Has("closePoster"));
        Assert.Equal(0, Fitness);

        _play.Tap("closePoster").WaitUntil(() => Fitness > 0).See<Widget>("phone");
    }

    [Fact]
    public void For_a_poster_a_villager_wishes_for_other_things()
    {
        _play.BeginGame();
        IActor villager = SystemLocator.ActorSystem.FindActor(Play.Villager("Reza").Data)!;
        ItemNeedList wishes = SystemLocator.RelationSystem.Records[villager].ItemNeeds;
        SystemLocator.RelationSystem.Records[villager].HasMet = true;
        string before = Names();

        _play.Tap("phone").Tap("people").Tap("Reza").Tap("reroll").Tap("Lihat poster").Tap("closePoster").Wait(seconds: 0.2f);

        Assert.NotEqual(before, Names());
        string Names() => string.Join(", ", Enumerable.Range(0, wishes.Count).Select(place => wishes.At(place).itemData?.Name));
    }

    [Fact]
    public void A_strip_comes_when_she_has_read_where_she_is_and_stays_until_she_has_read_it_too()
    {
        _play.BeginGame().GoTo("Area 1").RideTo("Area 2");
        Element place = _play.Stage.Canvases.Find("place")!;
        int frames = 0;
        while (_play.Stage.Canvases.Find("banner") is { } banner)
        {
            Assert.False(place.IsVisible && banner.Opacity > 0);
            frames += banner.Opacity == 1 ? 1 : 0;
            _play.Stage.Step(1 / 60f);
        }
        Assert.InRange(frames / 60f, 5, 8);

        _play.RideTo("Area 1").Tap("phone");
        Assert.Null(_play.Stage.Canvases.Find("banner"));
    }

    [Fact]
    public void Whoever_wants_no_posters_sees_none_and_is_told()
    {
        _play.Tap("settings").Tap("posters").Tap("close").BeginGame().RideTo("Area 1");
        Assert.Null(_play.Stage.Canvases.Find("banner"));

        Assert.False(_play.Restart().Tap("settings").See<Toggle>("posters").IsOn);
        _play.Tap("close").BeginGame();
        Assert.StartsWith("Hari ini tidak ada iklan.", Ask().Result.message);
        AdSystem.IsWanted = true;
        WaitTask<Result> asked = Ask(), again = Ask();
        _play.Tap("closePoster").WaitUntil(() => !asked.KeepWaiting(0) && !again.KeepWaiting(0));
        Assert.Equal((true, true), (asked.Result.success, again.Result.success)); // one poster for both
        Assert.False(_play.Has("closePoster"));
    }

    [Fact]
    public void A_poster_that_is_torn_down_early_is_worth_nothing()
    {
        _play.BeginGame();
        WaitTask<Result> asked = Ask();
        _play.Wait(seconds: 2).WaitUntil(GLOBAL.App.ToMainMenu).BeginGame("Sari").WaitUntil(() => !asked.KeepWaiting(0));

        Assert.True(asked.Result.IsFail);
        Assert.Null(_play.Stage.Canvases.Find("poster"));
    }

    [Fact]
    public void The_house_in_which_she_lives_is_not_for_sale()
    {
        const string house = "posters/indonesia/rumah-strip";
        _play.BeginGame();
        Assert.Contains(house, Strips());

        GLOBAL.AppBlackboard["Rumah"]!.Encounter = 1;

        Assert.DoesNotContain(house, Strips());
    }

    [Fact]
    public void Each_poster_speaks_both_languages()
    {
        string folder = Path.Combine(_play.Stage.Machine.ContentFolder, "posters");
        Assert.Equal(NamesIn("indonesia"), NamesIn("english"));

        _play.BeginGame();
        Localization.SetLocale(Locale.English);
        string[] strips = Strips();
        Localization.SetLocale(Locale.Indonesia);
        Assert.All(strips, static strip => Assert.StartsWith("posters/english/", strip));

        IEnumerable<string?> NamesIn(string language) =>
            Directory.GetFiles(Path.Combine(folder, language)).Select(Path.GetFileName).Order();
    }

    private static int Fitness => GLOBAL.Player.GetStatLevel(StatType.Fitness).totalExp;

    private static WaitTask<Result> Ask() => RewardedAdRequestEvent.Request();

    /// <summary>All that she sees on the next streets.</summary>
    private string[] Strips() => [.. Enumerable.Range(0, 12).Select(_ =>
    {
        BannerRequestEvent.Request(show: true);
        return ((Image)_play.Stage.Canvases.Find("banner")!).Piece!.Picture.Name;
    })];
}
