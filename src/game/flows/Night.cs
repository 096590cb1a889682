using System.Collections;
using System.Numerics;
using actor;
using audio;
using core;
using cutscene;
using dialog;
using environment;
using outfit;
using relation;
using rules;
using time;
using userInterface;

namespace flows;

/// <summary>How a day ends: in her bed, or on her feet.</summary>
internal static class Night
{
    private const float FadeSeconds = 0.2f;

    private static readonly Time TooLate = new(2, 0);

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;
    private static SceneReference LoadingScene => GLOBAL.GlobalData.loadingScene;

    /// <summary>Nobody can stay up that long.</summary>
    public static bool IsDeadOfNight(Time time) => time.IsAtOrAfter(TooLate) && time.IsBefore(Time._6AM);

    /// <summary>How long she can still stay up.</summary>
    public static int MinutesLeft(Time now) => IsDeadOfNight(now) ? 0 : now.MinutesUntil(TooLate);

    /// <summary>She sleeps where she is, and it is morning.</summary>
    /// <param name="atDawn">What happens when the new day has begun, and before she sees it.</param>
    public static IEnumerator Sleep(IEnumerator? atDawn = null)
    {
        GLOBAL.App.Pause();
        yield return SceneLoader.FadeOut(FadeSeconds);
        SystemLocator.DialogSystem.BreakOff();
        yield return SceneLoader.Load(LoadingScene);
        SystemLocator.ActorSystem.DespawnAll();
        bool isInBed = !IsDeadOfNight(Time.Now); // by then she has fallen asleep on her feet
        if (isInBed) GLOBAL.AppBlackboard["Kasur"]!.Encounter = 1;
        (Time getsUp, Date tomorrow) = (isInBed ? Time._6AM : Time._10AM, NextMorning());
        yield return PlayEve(tomorrow);
        SystemLocator.GameClock.Set(getsUp, tomorrow);
        yield return PlayWedding();
        yield return WaitingScenes.Play();
        yield return Wait.Seconds(GLOBAL.GlobalData.rideSeconds);

        GLOBAL.SceneBlackboard.Reset();
        GLOBAL.DayBlackboard.Reset();
        GameEvents.RaiseDayStarted();
        SystemLocator.AudioSystem.PlaySceneMusic();
        SystemLocator.ActorSystem.SpawnSceneActors();
        if (atDawn is not null) yield return atDawn;
        SystemLocator.UISystem.ReturnToHud();
        yield return SceneLoader.Unload(LoadingScene);
        yield return SceneLoader.FadeIn(FadeSeconds);
    }

    /// <summary>She has fallen asleep on her feet. Whoever finds her brings her home.</summary>
    public static IEnumerator PassOut()
    {
        GLOBAL.App.Pause();
        yield return SceneLoader.FadeOut(FadeSeconds);
        bool isAtHome = GLOBAL.CurrentScene == GLOBAL.HomeScene || GLOBAL.CurrentScene.gatesDic.Keys.All(IsHome); // or in the garden
        yield return ShowMessageRequest.Wait(isAtHome ? AppTexts.FellAsleepAtHome : AppTexts.FellAsleep);
        yield return BringHome();
        yield return Sleep();
    }

    private static bool IsHome(SceneData place) => place == GLOBAL.HomeScene;

    private static IEnumerator BringHome()
    {
        if (GLOBAL.CurrentScene != GLOBAL.HomeScene)
        {
            yield return PlaceChange.PutUp(GLOBAL.HomeScene);
            GameEvents.RaiseSceneChanged(); // or the umbrella would stay in her hand, and whoever waits for her would come along
        }
        GLOBAL.Player.Position = GLOBAL.HomeScene.defaultSpawnPosition;
    }

    /// <summary>
    /// On the eve of her wedding somebody comes in the evening. She may have gone to bed before, have stayed at home, or have worked
    /// past midnight: then she sees it now.
    /// </summary>
    private static IEnumerator PlayEve(Date tomorrow)
    {
        if (GLOBAL.WeddingCutscene is null || tomorrow.GetWeekday() != Weekday.Sun) yield break;
        if (GLOBAL.GlobalData.weddingEve is not { } eve || SystemLocator.CutsceneSystem.IsComplete(eve)) yield break;

        var today = Date.FromDayOfStory(tomorrow.GetDayOfStory() - 1);
        if (Time.Now.IsBefore(Time._7PM)) SystemLocator.GameClock.Set(Time._7PM, today);
        if (eve.CanPlay) yield return PlayFromBed(eve);
    }

    /// <summary>
    /// Everybody marries on a Sunday, from the morning until late: she wakes on Monday. Until she has seen it to its end it waits
    /// for the next one.
    /// </summary>
    private static IEnumerator PlayWedding()
    {
        if (GLOBAL.WeddingCutscene is not { } wedding || Date.Now.GetWeekday() != Weekday.Sun) yield break;
        if (Romance.WantsToPart) yield break; // first they talk about what she has said

        CostumeLoadout wardrobe = SystemLocator.CostumeSystem.Loadout;
        CostumeData[] everydayClothes = [.. wardrobe.Equipped];
        yield return PlayFromBed(wedding);
        wardrobe.ChangeInto(everydayClothes);
        GLOBAL.Player.DressAnew();
        if (!SystemLocator.CutsceneSystem.IsComplete(wedding)) yield break;

        GLOBAL.WeddingCutscene = null;
        if (GLOBAL.CurrentScene != GLOBAL.HomeScene) yield return BringHome(); // she was at her mother's on the eve
        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
    }

    /// <summary>All else waits until she is up. Wherever this leads her, she lies in her bed again afterwards.</summary>
    private static IEnumerator PlayFromBed(CutsceneGraph scene)
    {
        (SceneData home, Vector2 bed) = (GLOBAL.CurrentScene, GLOBAL.Player.Position);
        SystemLocator.CutsceneSystem.RegisterBeforeAll(scene);
        yield return WaitingScenes.Play();
        if (GLOBAL.CurrentScene != home) yield return PlaceChange.PutUp(home);
        GLOBAL.Player.Position = bed;
    }

    /// <summary>After midnight the calendar has turned already.</summary>
    internal static Date NextMorning() => Time.Now.IsBefore(Time._6AM) ? Date.Now : Date.Tomorrow;
}
