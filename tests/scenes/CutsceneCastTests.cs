/*
 * Checks who is visible in the Warteg while villagers are hidden and characters are borrowed, and
 * how a villager gets back to the schedule afterwards. The constructor begins a game, travels
 * there and starts recording spoken pages, so each test begins in the same place. Tests hold what
 * HideVillagers and Borrow return, and end the cutscene by disposing it. VisibleCharacters and
 * ExpectedVillagers are lazy queries sorted by name: they read the game at the moment of the
 * assertion, and can be compared directly.
 */
using System.Collections;
using System.Numerics;
using actor;
using core;
using dialog;
using environment;
using pawn;
using time;
using tovarine.util;

namespace scenes;

/// <summary>During a cutscene, villagers are kept away, and characters are borrowed from a pool.</summary>
public sealed class CutsceneCastTests : IDisposable
{
    // Positions in the Warteg, in world units.
    private static readonly Vector2 s_door = new(12, 4), s_table = new(15, 4);

    private readonly GameDriver _driver = new();
    private readonly List<string> _shownPages = [];

    public CutsceneCastTests()
    {
        _driver.BeginGame().FastTravelTo("Warteg");
        Presenter.PageShown += _shownPages.Add;
    }

    private static ActorSystem Actors => SystemLocator.ActorSystem;
    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    /// <summary>Names of all visible characters but the player character, including duplicates.</summary>
    private IEnumerable<string> VisibleCharacters =>
        from body in _driver.Stage.Persistent.Roots
        where body.IsActive && body != GLOBAL.Player.SceneObject && body.Get<ActorObject>() is not null
        orderby body.Name
        select body.Name;

    /// <summary>Names of the villagers whose schedule has led them to the current place.</summary>
    private static IEnumerable<string> ExpectedVillagers =>
        from villager in Actors.worldActors
        where villager.Scene == GLOBAL.CurrentScene
        orderby villager.Name
        select villager.Name;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Coroutine_can_play_walking_and_speech_and_a_question_in_order()
    {
        // The cast is checked with no wait in between, so Run must already have executed PlayLunch
        // up to its first yield, where the villagers are hidden and both characters are borrowed.
        RoutineInstance lunch = RoutineRunner.Run(PlayLunch(), "Lunch");
        Assert.Equal(["Angga", "eni"], VisibleCharacters);

        const int MaxTaps = 300; // or a stuck coroutine would never end
        for (int taps = 0; taps < MaxTaps && !lunch.IsComplete; taps++)
        {
            // The answer is tried first, so the question is answered as soon as its button can be
            // used. Otherwise the tap goes on with the speech, and while neither can be used, the
            // round only waits.
            if (_driver.CanUse("Mau!")) _driver.Tap("Mau!");
            else if (_driver.CanUse("talk")) _driver.Tap("talk");
            _driver.Wait(seconds: 0.1f);
        }

        Assert.True(lunch.IsComplete);
        // "Accepted" is added by the coroutine itself after the answer, so one list proves the
        // order of speech, question and result.
        Assert.Equal(["Honk.", "Warga, mau?", "Accepted"], _shownPages);
        Assert.Equal(ExpectedVillagers, VisibleCharacters);

        // The using locals are disposed in reverse order when the iterator ends: first both loans,
        // then the hiding of the villagers. The borrowed bodies are thus given back before the
        // villagers return.
        IEnumerator PlayLunch()
        {
            using IDisposable hiddenVillagers = Actors.HideVillagers();
            using Loan<ActorObject> angga = Actors.Borrow(GameDriver.Villager("Angga")), eni = Actors.Borrow("eni");
            ActorObject guest = angga.Item!;
            guest.Locomotion.Position = s_table;
            guest.Animation.Posture = Posture.SitTable;
            ActorObject goose = eni.Item!;
            goose.Locomotion.Position = s_door;

            // Both walk at the same time: the goose sets off here, but is waited for only after
            // the player character has arrived. The second yield must therefore also end if the
            // goose was faster.
            IWait gooseWalk = goose.Locomotion.Walk(s_table);
            yield return GLOBAL.Player.Walk(s_door);
            yield return gooseWalk;
            Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, s_door), 0, 1);
            Assert.InRange(Vector2.Distance(goose.Locomotion.Position, s_table), 0, 1);

            yield return Presenter.ShowTextAndWait("Honk.", SpeakerInfo.Empty);
            var choices = new DialogChoiceSet();
            foreach (string choice in (string[])["Nggak.", "Mau!"]) choices.AddChoice(choice);
            yield return Presenter.ShowTextAndWait("Warga, mau?", SpeakerInfo.Empty);
            WaitTask<int?> answer = Presenter.Ask(SpeakerInfo.Empty, choices);
            yield return answer;
            // The result is an index in the order of AddChoice: 0 is "Nggak.", 1 is "Mau!". Null
            // would count as declined too.
            _shownPages.Add(answer.Result == 1 ? "Accepted" : "Declined");
        }
    }

    [Fact]
    public void Villagers_stay_away_until_the_outermost_cutscene_has_ended()
    {
        WorldNpcActor pepeng = GameDriver.Villager("Mang Pepeng");
        Assert.NotEmpty(VisibleCharacters);
        // Two cutscenes hide the villagers at once, and both must end before anyone returns. With
        // a plain counter, the repeated Dispose of the inner one would lower it from 1 to 0 and
        // bring the villagers back too early.
        IDisposable outerCutscene = Actors.HideVillagers();
        IDisposable innerCutscene = Actors.HideVillagers();

        // Anything after which villagers usually appear.
        Action[] triggers =
        [
            Actors.SpawnSceneActors,
            Actors.RefreshSchedules,
            GameEvents.RaiseDayStarted,
            GameDriver.Villager("Bu Nina").Spawn,
            () => _driver.SetTime("11:59").Wait(seconds: 50),
            () => _driver.FastTravelTo("Area 2"),
            () => _driver.FastTravelTo("Warteg"),
            innerCutscene.Dispose,
            innerCutscene.Dispose, // a second call has no effect
        ];
        // The order matters: the trip to Area 2 is followed by the way back, because the last
        // assertions are about the Warteg, and the inner cutscene ends last, so that all other
        // triggers run while both are open.
        foreach (Action trigger in triggers)
        {
            trigger();
            Assert.Empty(VisibleCharacters);
        }
        Assert.Equal(GLOBAL.CurrentScene, pepeng.Scene); // the schedule has continued

        outerCutscene.Dispose();
        // Checked by name first, because the comparison below would also pass if both lists were
        // empty.
        Assert.Contains("Mang Pepeng", VisibleCharacters);
        Assert.Equal(ExpectedVillagers, VisibleCharacters);
    }

    [Fact]
    public void Beginning_cutscene_ends_dialogue_and_the_villager_can_talk_again_later()
    {
        WorldNpcActor nina = GameDriver.Villager("Bu Nina");
        string[] shownChoices = [];
        Presenter.ChoicesShown += (_, choices) => shownChoices = [.. choices.Choices.Select(static choice => choice.Text)];
        var order = new DialogChoiceSet.Choice("Pesanan", OnPick: null, default);
        // The same choice is registered at each talk. It must be listed once in the second talk
        // too, so the choices of the first may not linger.
        Actors.TalkStarted += villager => villager.RegisterChoiceWhenTalk(order);
        for (int talks = 0; talks < 2; talks++)
        {
            _driver.TapWorld(GameDriver.FaceOf(nina)).WaitUntilStanding().Wait(seconds: 0.5f);
            Assert.Equal(["Ngobrol", "Belanja", "Jual Barang", "Kerja", "Pesanan"], shownChoices);

            // Hiding the villagers has to end the dialogue at once, as nothing waits before the
            // assertion. The block then closes, and she can be tapped again in the next round.
            using (Actors.HideVillagers()) Assert.False(Presenter.IsSpeaking);
            // Cleared so that the second round can't pass with the choices of the first.
            shownChoices = [];
            _driver.Wait(seconds: 0.5f);
        }
    }

    [Fact]
    public void Villager_left_by_a_cutscene_stays_there_against_the_schedule()
    {
        WorldNpcActor pepeng = LeavePepengAtDoor();

        _driver.Wait(seconds: 10); // past the next schedule entry
        Actors.RefreshSchedules(); // as after work or fishing

        Assert.False(pepeng.IsWalking);
        Assert.Equal(s_door, pepeng.Position);
        Assert.Equal(Posture.Stand, pepeng.SceneObject!.Get<AnimationHandler>()!.Posture);
    }

    [Fact]
    public void Villager_released_from_a_cutscene_follows_the_schedule_again()
    {
        WorldNpcActor pepeng = LeavePepengAtDoor();
        _driver.Wait(seconds: 10); // past the next schedule entry

        Actors.ReleaseFromCutscene(pepeng);
        // The missed schedule entry takes effect without a further wait. He has no body, as the
        // player is still in the Warteg.
        Assert.Equal((_driver.Place("Area 2"), null), (pepeng.Scene, pepeng.SceneObject));

        // Set to a minute before and then to 19:00, so that the last change is a single step onto
        // the entry that sends him home.
        SystemLocator.GameClock.Set(new Time(18, 59), Date.Now);
        SystemLocator.GameClock.Set(new Time(19, 0), Date.Now);
        Assert.Null(pepeng.Scene); // he has gone home
    }

    [Fact]
    public void Unreleased_characters_are_freed_with_the_game_and_do_not_affect_the_next()
    {
        IDisposable oldCutscene = Actors.HideVillagers();
        Loan<ActorObject> unreleased = Actors.Borrow("bapak");
        _driver.ReturnToMainMenu().BeginGame("Sari").FastTravelTo("Warteg");
        Assert.Equal(ExpectedVillagers, VisibleCharacters);

        using IDisposable newCutscene = Actors.HideVillagers();
        Loan<ActorObject>[] bodies = [.. Actors.worldActors.Select(Actors.Borrow)];
        // Handles of the old game are used while the new one has hidden its villagers and borrowed
        // a body for each. The old cutscene may not bring villagers back, and the old loan may not
        // take a body away: either would change the count.
        oldCutscene.Dispose();
        unreleased.Release();
        Assert.Equal(bodies.Length, VisibleCharacters.Count());
    }

    /// <summary>Leaves Mang Pepeng at the door, as a cutscene does, shortly before his schedule leads him to another place.</summary>
    private WorldNpcActor LeavePepengAtDoor()
    {
        WorldNpcActor pepeng = GameDriver.Villager("Mang Pepeng");
        _driver.SetTime("13:55").Wait(seconds: 0.1f);
        // He must be sitting beforehand, or the standing posture checked later would prove
        // nothing.
        Assert.Equal(Posture.SitTable, pepeng.SceneObject!.Get<AnimationHandler>()!.Posture);
        using (Actors.HideVillagers())
        {
            // He is placed and his schedule is paused before the block ends, because that is when
            // villagers appear again.
            pepeng.SetLocation(s_door, FaceDirection.Right, GLOBAL.CurrentScene);
            Actors.PauseSchedule(pepeng);
        }
        return pepeng;
    }
}
