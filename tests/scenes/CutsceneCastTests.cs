using System.Collections;
using System.Numerics;
using actor;
using core;
using dialog;
using environment;
using journeys;
using pawn;
using time;
using tovarine.util;

namespace scenes;

/// <summary>During a cutscene, villagers are kept away, and characters are borrowed from a pool.</summary>
public sealed class SceneTests : IDisposable
{
    private static readonly Vector2 Door = new(12, 4), Table = new(15, 4);

    private readonly Play _play = new(seed: 5);
    private readonly List<string> _told = [];

    public SceneTests()
    {
        _play.BeginGame().RideTo("Warteg");
        Presenter.PageShown += _told.Add;
    }

    private static ActorSystem Actors => SystemLocator.ActorSystem;
    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    /// <summary>Names of all visible characters but the player character, including duplicates.</summary>
    private IEnumerable<string> Seen =>
        from body in _play.Stage.Persistent.Roots
        where body.IsActive && body != GLOBAL.Player.SceneObject && body.Get<ActorObject>() is not null
        orderby body.Name
        select body.Name;

    private static IEnumerable<string> Expected =>
        from villager in Actors.worldActors where villager.Scene == GLOBAL.CurrentScene orderby villager.Name select villager.Name;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Coroutine_can_play_walking_and_speech_and_a_question_in_order()
    {
        RoutineInstance scene = RoutineRunner.Run(Lunch(), "Lunch");
        Assert.Equal(["Angga", "eni"], Seen);

        for (int taps = 0; taps < 300 && !scene.IsComplete; taps++)
        {
            if (_play.Has("Mau!")) _play.Tap("Mau!");
            else if (_play.Has("talk")) _play.Tap("talk");
            _play.Wait(seconds: 0.1f);
        }

        Assert.True(scene.IsComplete);
        Assert.Equal(["Honk.", "Warga, mau?", "Accepted"], _told);
        Assert.Equal(Expected, Seen);

        IEnumerator Lunch()
        {
            using IDisposable stage = Actors.KeepVillagersAway();
            using Loan<ActorObject> angga = Actors.Borrow(Play.Villager("Angga")), eni = Actors.Borrow("eni");
            (ActorObject he, ActorObject goose) = (angga.Item!, eni.Item!);
            (he.Locomotion.Position, goose.Locomotion.Position) = (Table, Door);
            he.Animation.Posture = Posture.SitTable;

            IWait waddling = goose.Locomotion.Walk(Table);
            yield return GLOBAL.Player.Walk(Door);
            yield return waddling;
            Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, Door), 0, 1);
            Assert.InRange(Vector2.Distance(goose.Locomotion.Position, Table), 0, 1);

            yield return Presenter.Say("Honk.", SpeakerInfo.Empty);
            var offer = new DialogChoiceSet();
            foreach (string words in (string[])["Nggak.", "Mau!"]) offer.AddChoice(words);
            yield return Presenter.Say("Warga, mau?", SpeakerInfo.Empty);
            WaitTask<int?> answer = Presenter.Ask(SpeakerInfo.Empty, offer);
            yield return answer;
            _told.Add(answer.Result == 1 ? "Accepted" : "Declined");
        }
    }

    [Fact]
    public void Villagers_stay_away_until_the_outermost_cutscene_has_ended()
    {
        WorldNpcActor pepeng = Play.Villager("Mang Pepeng");
        Assert.NotEmpty(Seen);
        IDisposable scene = Actors.KeepVillagersAway(), within = Actors.KeepVillagersAway();
        Action[] happenings =
        [
            Actors.SpawnSceneActors, Actors.RefreshSchedules, GameEvents.RaiseDayStarted, Play.Villager("Bu Nina").Spawn,
            () => _play.At("11:59").Wait(seconds: 50), () => _play.RideTo("Area 2"), () => _play.RideTo("Warteg"),
            within.Dispose, within.Dispose,
        ];
        foreach (Action happening in happenings)
        {
            happening();
            Assert.Empty(Seen);
        }
        Assert.Equal(GLOBAL.CurrentScene, pepeng.Scene); // the schedule has continued

        scene.Dispose();
        Assert.Contains("Mang Pepeng", Seen);
        Assert.Equal(Expected, Seen);
    }

    [Fact]
    public void Beginning_cutscene_ends_dialogue_and_the_villager_can_talk_again_later()
    {
        WorldNpcActor nina = Play.Villager("Bu Nina");
        string[] offered = [];
        Presenter.ChoicesShown += (_, choices) => offered = [.. choices.Choices.Select(static choice => choice.Text)];
        var order = new DialogChoiceSet.Choice("Pesanan", OnPick: null, default);
        Actors.TalkStarted += villager => villager.RegisterChoiceWhenTalk(order);
        for (int times = 0; times < 2; times++)
        {
            _play.TapWorld(Play.FaceOf(nina)).Stand().Wait(seconds: 0.5f);
            Assert.Equal(["Ngobrol", "Belanja", "Jual Barang", "Kerja", "Pesanan"], offered);

            using (Actors.KeepVillagersAway()) Assert.False(Presenter.IsSpeaking);
            offered = [];
            _play.Wait(seconds: 0.5f);
        }
    }

    [Fact]
    public void Villager_left_by_a_cutscene_stays_until_the_schedule_is_released()
    {
        WorldNpcActor pepeng = Play.Villager("Mang Pepeng");
        _play.At("13:55").Wait(seconds: 0.1f);
        Assert.True(IsSeated());
        using (Actors.KeepVillagersAway())
        {
            pepeng.SetLocation(Door, FaceDirection.Right, GLOBAL.CurrentScene);
            Actors.PauseSchedule(pepeng);
        }
        _play.Wait(seconds: 10); // past the next schedule entry
        Actors.RefreshSchedules(); // as after work or fishing
        Assert.Equal((Door, false, false), (pepeng.Position, IsSeated(), pepeng.IsWalking));

        Actors.ReleaseFromCutscene(pepeng);
        Assert.Equal(("so_Scene - Area 2", null), (pepeng.Scene?.name, pepeng.SceneObject));
        SystemLocator.GameClock.Set(new Time(18, 59), Date.Now);
        SystemLocator.GameClock.Set(new Time(19, 0), Date.Now);
        Assert.Null(pepeng.Scene);

        bool IsSeated() => pepeng.SceneObject!.Get<AnimationHandler>()!.Posture == Posture.SitTable;
    }

    [Fact]
    public void Unreleased_characters_are_freed_with_the_game_and_do_not_affect_the_next()
    {
        IDisposable scene = Actors.KeepVillagersAway();
        Loan<ActorObject> forgotten = Actors.Borrow("bapak");
        _play.WaitUntil(GLOBAL.App.ToMainMenu).BeginGame("Sari").RideTo("Warteg");
        Assert.Equal(Expected, Seen);

        using IDisposable today = Actors.KeepVillagersAway();
        Loan<ActorObject>[] bodies = [.. Actors.worldActors.Select(Actors.Borrow)];
        scene.Dispose();
        forgotten.Release();
        Assert.Equal(bodies.Length, Seen.Count());
    }
}
