/*
 * Checks posters that pay a reward and banners in the streets. A rewarded poster is asked for
 * through the game's buttons or through RequestPoster, whose task ends with a Result telling
 * whether the reward is due. A banner is an element on the canvases, and Find gives null once it
 * is gone. The constructor begins no game, unlike that of the phone tests, because one test first
 * changes a setting in the main menu, so each test calls BeginGame itself.
 */
using actor;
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
    private readonly GameDriver _driver = new();

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Poster_pays_for_training_and_can_be_closed_only_after_five_seconds()
    {
        _driver.BeginGame().FastTravelTo("Gym").SetTime("08:00");
        // Without money the training can't be paid for in coins, so the poster has to pay.
        GLOBAL.Player.SetCurrency(Currency.Money, 0);
        SystemLocator.Get<IActivityPanels>()!.OpenActivity(ActivityType.Gym);

        // Half a second before the poster may be closed, Escape must have no effect.
        _driver.Tap("ads").Wait(seconds: 4.5f).PressKeys(Key.Escape);
        Assert.True(_driver.Stage.Canvases.Find("poster")!.IsVisible);
        Assert.False(_driver.CanUse("closePoster"));
        Assert.Equal(0, Fitness);

        // Tap waits until the button can be used, which covers the rest of the five seconds. The
        // reward follows after closing.
        _driver.Tap("closePoster").WaitUntil(() => Fitness > 0).WaitForVillage();
    }

    [Fact]
    public void Poster_pays_for_new_wishes_of_villager()
    {
        _driver.BeginGame();
        IActor villager = SystemLocator.ActorSystem.FindActor(GameDriver.Villager("Reza").Data)!;
        ItemNeedList wishes = SystemLocator.RelationSystem.Records[villager].ItemNeeds;
        SystemLocator.RelationSystem.Records[villager].HasMet = true;
        // Names reads the wishes at the moment of the call, so this text keeps the old ones for
        // comparison.
        string before = Names();

        _driver.Tap("phone").Tap("people").Tap("Reza").Tap("reroll").Tap("Lihat poster").Tap("closePoster").Wait(seconds: 0.2f);

        Assert.NotEqual(before, Names());
        string Names() => string.Join(", ", Enumerable.Range(0, wishes.Count).Select(index => wishes.At(index).itemData?.Name));
    }

    [Fact]
    public void Banner_appears_after_place_name_and_lasts_five_to_eight_seconds()
    {
        _driver.BeginGame().GoTo("Area 1").FastTravelTo("Area 2");
        Element placeLabel = _driver.Stage.Canvases.Find("place")!;
        int visibleFrames = 0;
        // Runs until the banner is removed. If none appears at all, the count stays 0 and the
        // range below fails.
        while (_driver.Stage.Canvases.Find("banner") is { } banner)
        {
            Assert.False(placeLabel.IsVisible && banner.Opacity > 0);
            // Frames in which the banner fades in or out don't count.
            if (banner.Opacity == 1) visibleFrames++;
            _driver.Stage.Step(1 / 60f);
        }
        // At 60 steps a second this allows 300 to 480 frames.
        Assert.InRange(visibleFrames / 60f, 5, 8);
    }

    [Fact]
    public void Banner_disappears_when_phone_is_opened()
    {
        _driver.BeginGame().FastTravelTo("Area 1");
        // Without this check the test would also pass if no banner had appeared in the first
        // place.
        Assert.NotNull(_driver.Stage.Canvases.Find("banner"));

        _driver.Tap("phone");
        Assert.Null(_driver.Stage.Canvases.Find("banner"));
    }

    [Fact]
    public void Disabled_posters_stay_hidden_also_after_restart()
    {
        // The setting is changed in the main menu, before a game begins.
        _driver.Tap("settings").Tap("advertisements").Tap("close").BeginGame().FastTravelTo("Area 1");
        Assert.Null(_driver.Stage.Canvases.Find("banner"));

        Assert.False(_driver.Restart().Tap("settings").WaitFor<Toggle>("advertisements").IsOn);
        _driver.Tap("close").BeginGame();
        // The result is read without a single step in between, so a refused request has to end at
        // once.
        Assert.StartsWith("Hari ini tidak ada iklan.", RequestPoster().Result.message); // "No advertisements today."
    }

    [Fact]
    public void Two_requests_share_one_poster()
    {
        _driver.BeginGame();
        // Both requests are made before the game takes another step, so the second meets the first
        // while it is still open.
        WaitTask<Result> firstRequest = RequestPoster(), secondRequest = RequestPoster();
        // KeepWaiting is false once a task has ended. One closed poster must end both.
        _driver.Tap("closePoster").WaitUntil(() => !firstRequest.KeepWaiting(0) && !secondRequest.KeepWaiting(0));

        Assert.True(firstRequest.Result.success);
        Assert.True(secondRequest.Result.success);
        Assert.False(_driver.CanUse("closePoster")); // there is no second poster
    }

    [Fact]
    public void Interrupted_poster_gives_no_reward()
    {
        _driver.BeginGame();
        WaitTask<Result> request = RequestPoster();
        // Two seconds are too short to earn the reward, so the poster is still open when the game
        // is left.
        _driver.Wait(seconds: 2);
        Assert.NotNull(_driver.Stage.Canvases.Find("poster"));

        // The request must end although its game is gone, or whoever waits for it would wait
        // forever.
        _driver.ReturnToMainMenu().BeginGame("Sari").WaitUntil(() => !request.KeepWaiting(0));

        Assert.True(request.Result.IsFail);
        Assert.Null(_driver.Stage.Canvases.Find("poster"));
    }

    [Fact]
    public void Advertisement_for_house_disappears_once_player_owns_it()
    {
        const string housePicture = "posters/indonesia/rumah-strip";
        _driver.BeginGame();
        // Shows that twelve banners are enough to meet this picture, which gives the check after
        // the purchase its meaning.
        Assert.Contains(housePicture, ShowBanners());

        StoryFacts.OwnsHouse.Encounter = 1;

        Assert.DoesNotContain(housePicture, ShowBanners());
    }

    [Fact]
    public void Each_poster_exists_in_both_languages()
    {
        Assert.Equal(NamesIn("indonesia"), NamesIn("english"));

        // Sorted, because GetFiles promises no order and Equal compares position by position.
        IEnumerable<string?> NamesIn(string language) =>
            Directory.GetFiles(Path.Combine(_driver.Stage.Platform.ContentFolder, "posters", language)).Select(Path.GetFileName).Order();
    }

    [Fact]
    public void Banners_are_in_current_language()
    {
        _driver.BeginGame();
        Localization.SetLocale(Locale.English);
        string[] banners = ShowBanners();
        // The locale is static, so it is set back before the check. A failure then leaves no
        // English behind for later tests.
        Localization.SetLocale(Locale.Indonesia);

        Assert.All(banners, static banner => Assert.StartsWith("posters/english/", banner));
    }

    /// <summary>
    /// Total experience rather than the level, so a reward too small for a new level is noticed
    /// too.
    /// </summary>
    private static int Fitness => GLOBAL.Player.GetStatLevel(StatType.Fitness).totalExp;

    private static WaitTask<Result> RequestPoster() => RewardedAdRequestEvent.Request();

    /// <summary>Pictures of the next twelve banners.</summary>
    private string[] ShowBanners() => [.. Enumerable.Range(0, 12).Select(_ =>
    {
        // The banner must exist directly after the request, as no step is taken before its picture
        // is read.
        BannerRequestEvent.Request(show: true);
        return ((Image)_driver.Stage.Canvases.Find("banner")!).Source!.Picture.Name;
    })];
}
