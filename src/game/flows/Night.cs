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

/// <summary>Flows for the end of a day: the player character goes to bed, or falls asleep because it is too late.</summary>
internal static class Night
{
    private static readonly Time CollapseTime = new(2, 0);

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;
    private static SceneReference LoadingScene => GLOBAL.GlobalData.loadingScene;

    /// <summary>Whether it is so late that the player character falls asleep: from 2 to 6 a.m.</summary>
    public static bool IsTooLate(Time time) => time.IsAtOrAfter(CollapseTime) && time.IsBefore(Time._6AM);

    /// <summary>Minutes until the player character falls asleep.</summary>
    public static int MinutesUntilCollapse(Time now) => IsTooLate(now) ? 0 : now.MinutesUntil(CollapseTime);

    /// <summary>Date of the next morning. After midnight, that is the current date.</summary>
    public static Date NextMorning() => Time.Now.IsBefore(Time._6AM) ? Date.Now : Date.Tomorrow;

    /// <summary>Lets the player character sleep in the current place, until the next morning.</summary>
    /// <param name="morningSteps">Steps to run when the new day has begun, but is not visible yet.</param>
    public static IEnumerator Sleep(IEnumerator? morningSteps = null)
    {
        GLOBAL.App.Pause();
        yield return SceneLoader.FadeOut();
        SystemLocator.DialogSystem.Abort();
        yield return SceneLoader.Load(LoadingScene);
        SystemLocator.ActorSystem.DespawnAll();
        bool isInBed = !IsTooLate(Time.Now); // else fell asleep, as it was too late
        if (isInBed) StoryFacts.HasSleptInBed.Encounter = 1;
        Time wakeUpTime = isInBed ? Time._6AM : Time._10AM;
        Date tomorrow = NextMorning();
        yield return PlayWeddingEve(tomorrow);
        SystemLocator.GameClock.Set(wakeUpTime, tomorrow);
        yield return PlayWedding();
        yield return PendingCutscenes.Play();
        yield return Wait.Seconds(GLOBAL.GlobalData.rideSeconds);

        GLOBAL.SceneBlackboard.Reset();
        GLOBAL.DayBlackboard.Reset();
        GameEvents.RaiseDayStarted();
        SystemLocator.AudioSystem.PlaySceneMusic();
        SystemLocator.ActorSystem.SpawnSceneActors();
        if (morningSteps is not null) yield return morningSteps;
        SystemLocator.UISystem.ReturnToHud();
        yield return SceneLoader.Unload(LoadingScene);
        yield return SceneLoader.FadeIn();
    }

    /// <summary>Lets the player character fall asleep because it is too late, and continues at home.</summary>
    public static IEnumerator PassOut()
    {
        GLOBAL.App.Pause();
        yield return SceneLoader.FadeOut();
        bool isAtHome = GLOBAL.CurrentScene == GLOBAL.HomeScene || GLOBAL.CurrentScene.gatesDic.Keys.All(IsHome); // or in its garden
        yield return ShowMessageRequest.Wait(isAtHome ? AppTexts.FellAsleepAtHome : AppTexts.FellAsleep);
        yield return PutHome();
        yield return Sleep();
    }

    private static bool IsHome(SceneData place) => place == GLOBAL.HomeScene;

    /// <summary>Puts the player character beside the bed at home, behind a dark screen.</summary>
    private static IEnumerator PutHome()
    {
        if (GLOBAL.CurrentScene != GLOBAL.HomeScene)
        {
            yield return PlaceChange.LoadPlace(GLOBAL.HomeScene);
            // Its listeners put away the umbrella, and release villagers who are still waiting.
            GameEvents.RaiseSceneChanged();
        }
        GLOBAL.Player.Position = GLOBAL.HomeScene.defaultSpawnPosition;
    }

    /// <summary>
    /// Plays the cutscene of the evening before the wedding if the player has missed it: because the player character went to bed
    /// early, stayed at home or worked past midnight.
    /// </summary>
    private static IEnumerator PlayWeddingEve(Date tomorrow)
    {
        if (GLOBAL.WeddingCutscene is null || tomorrow.GetWeekday() != Weekday.Sun) yield break;
        if (GLOBAL.GlobalData.weddingEve is not { } eve || SystemLocator.CutsceneSystem.IsComplete(eve)) yield break;

        var today = Date.FromDayOfStory(tomorrow.GetDayOfStory() - 1);
        if (Time.Now.IsBefore(Time._7PM)) SystemLocator.GameClock.Set(Time._7PM, today);
        if (eve.CanPlay) yield return PlayFromBed(eve);
    }

    /// <summary>
    /// Plays the wedding, always on a Sunday. It takes the whole day, so the next morning is a Monday. If it isn't played to
    /// its end, it is repeated on the next Sunday.
    /// </summary>
    private static IEnumerator PlayWedding()
    {
        if (GLOBAL.WeddingCutscene is not { } wedding || Date.Now.GetWeekday() != Weekday.Sun) yield break;
        if (Romance.WantsToBreakUp) yield break; // the talk about parting comes first

        CostumeLoadout loadout = SystemLocator.CostumeSystem.Loadout;
        CostumeData[] everydayClothes = [.. loadout.Equipped];
        yield return PlayFromBed(wedding);
        loadout.ChangeInto(everydayClothes);
        GLOBAL.Player.UpdateClothes();
        if (!SystemLocator.CutsceneSystem.IsComplete(wedding)) yield break;

        GLOBAL.WeddingCutscene = null;
        if (GLOBAL.CurrentScene != GLOBAL.HomeScene) yield return PutHome(); // the eve is at Mother's house
        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
    }

    /// <summary>
    /// Plays a cutscene before all others that are waiting. Then puts the player character back into bed, wherever the cutscene
    /// ended.
    /// </summary>
    private static IEnumerator PlayFromBed(CutsceneGraph cutscene)
    {
        SceneData home = GLOBAL.CurrentScene;
        Vector2 bed = GLOBAL.Player.Position;
        SystemLocator.CutsceneSystem.RegisterForceFirst(cutscene);
        yield return PendingCutscenes.Play();
        if (GLOBAL.CurrentScene != home) yield return PlaceChange.LoadPlace(home);
        GLOBAL.Player.Position = bed;
    }
}
