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

/// <summary>Posters of the village: advertising that the player looks at for a reward, and banners in the streets.</summary>
public sealed class PosterTests : IDisposable
{
    private readonly Play _play = new();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Poster_pays_for_training_and_can_be_closed_only_after_five_seconds()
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
    public void Poster_pays_for_new_wishes_of_villager()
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
    public void Banner_appears_after_place_name_and_lasts_five_to_eight_seconds()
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
    public void Disabled_posters_stay_hidden_and_two_requests_share_one_poster()
    {
        _play.Tap("settings").Tap("posters").Tap("close").BeginGame().RideTo("Area 1");
        Assert.Null(_play.Stage.Canvases.Find("banner"));

        Assert.False(_play.Restart().Tap("settings").See<Toggle>("posters").IsOn);
        _play.Tap("close").BeginGame();
        Assert.StartsWith("Hari ini tidak ada iklan.", RequestPoster().Result.message);
        AdSystem.IsWanted = true;
        WaitTask<Result> asked = RequestPoster(), again = RequestPoster();
        _play.Tap("closePoster").WaitUntil(() => !asked.KeepWaiting(0) && !again.KeepWaiting(0));
        Assert.Equal((true, true), (asked.Result.success, again.Result.success)); // one poster for both
        Assert.False(_play.Has("closePoster"));
    }

    [Fact]
    public void Interrupted_poster_gives_no_reward()
    {
        _play.BeginGame();
        WaitTask<Result> asked = RequestPoster();
        _play.Wait(seconds: 2).WaitUntil(GLOBAL.App.ToMainMenu).BeginGame("Sari").WaitUntil(() => !asked.KeepWaiting(0));

        Assert.True(asked.Result.IsFail);
        Assert.Null(_play.Stage.Canvases.Find("poster"));
    }

    [Fact]
    public void Advertisement_for_house_disappears_once_player_owns_it()
    {
        const string house = "posters/indonesia/rumah-strip";
        _play.BeginGame();
        Assert.Contains(house, Strips());

        GLOBAL.AppBlackboard["Rumah"]!.Encounter = 1;

        Assert.DoesNotContain(house, Strips());
    }

    [Fact]
    public void Each_poster_exists_in_both_languages()
    {
        string folder = Path.Combine(_play.Stage.Platform.ContentFolder, "posters");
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

    private static WaitTask<Result> RequestPoster() => RewardedAdRequestEvent.Request();

    /// <summary>Pictures of the next twelve banners.</summary>
    private string[] Strips() => [.. Enumerable.Range(0, 12).Select(_ =>
    {
        BannerRequestEvent.Request(show: true);
        return ((Image)_play.Stage.Canvases.Find("banner")!).Source!.Picture.Name;
    })];
}
