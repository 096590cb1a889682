/*
 * Plays dialogue graphs in a running game and compares the pages shown. The constructor empties Bu
 * Nina's graph, and each test fills it with its own nodes, usually starts a new game and then
 * plays. PlayToEnd does most of the work: it plays, taps through all pages and returns them as one
 * string. The pages arrive through the presenter's PageShown event, which fills a list shared by
 * the whole test.
 */
using System.Numerics;
using actor;
using core;
using environment;
using gameEvent;
using localization;
using rules;
using time;

namespace dialog.tests;

public sealed class DialogGraphTests : IDisposable
{
    public enum Interruption { Sleep, SceneChange, MainMenu }

    // An event for which the villagers have no lines at first.
    private const DialogMark UnusedMark = DialogMark.RECEIVE_ITEM_NOT_QUEST;

    /// <summary>
    /// Field initializers run before the constructor's body, so the game has begun when the
    /// constructor asks for content and the presenter.
    /// </summary>
    private readonly GameDriver _driver = new GameDriver().BeginGame();
    private readonly DialogGraph _dialog;
    /// <summary>
    /// The event is bound to this very list, so it has to be cleared, never replaced.
    /// </summary>
    private readonly List<string> _shownPages = [];

    public DialogGraphTests()
    {
        _dialog = ClearDialog("Bu Nina");
        Presenter.PageShown += _shownPages.Add;
    }

    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;
    /// <summary>
    /// Looked up at each use, so it is taken from the villagers in the world at that moment. Single
    /// throws unless exactly one has this name.
    /// </summary>
    private static SpeakerInfo Nina =>
        SystemLocator.ActorSystem.worldActors.Single(static villager => villager.Data.name == "Bu Nina").GetSpeakerInfo();

    public void Dispose() => _driver.Dispose();

    // The text, or "-" for none: at first, again at once, after a change of place, on the next day, and in a new game.
    [Theory]
    [InlineData(DialogPlayType.Normal, "Halo! Halo! Halo! Halo! Halo!")]
    [InlineData(DialogPlayType.Once, "Halo! - - - Halo!")]
    [InlineData(DialogPlayType.UntilSceneRefresh, "Halo! Halo! - - Halo!")]
    [InlineData(DialogPlayType.UntilNextDay, "Halo! Halo! Halo! - Halo!")]
    public void Dialogue_plays_again_as_often_as_its_play_type_allows(DialogPlayType playType, string expected)
    {
        _dialog.Root.Add(AddNodes(_dialog, CreateLine("Halo!")));
        _dialog.Root[0].PlayType = playType;
        StartNewGame();

        // The elements are evaluated in order, so each play builds on the ones before. With
        // UntilSceneRefresh, the second play still works, the changed scene silences the line, and
        // the new day does not bring it back.
        string[] pages =
        [
            PlayToEnd(),
            PlayToEnd(),
            PlayAfter(GameEvents.RaiseSceneChanged),
            PlayAfter(GameEvents.RaiseDayStarted),
            PlayAfter(StartNewGame),
        ];
        Assert.Equal(expected, string.Join(' ', pages));
    }

    [Fact]
    public void Random_line_may_repeat_in_a_new_game()
    {
        string[] texts = ["Satu", "Dua"];
        _dialog.Root.Add(AddNodes(_dialog, new RandomNode
        {
            Sayings = { new() { Texts = new BilingualText(texts[0], "One") }, new() { Texts = new BilingualText(texts[1], "Two") } },
        }));

        // Twenty games give 19 neighbouring pairs. If both lines are equally likely, the chance
        // that no pair matches is 1 in 524,288.
        string[] firstLines = [.. Enumerable.Range(0, 20).Select(_ => PlayAfter(StartNewGame))];

        // Otherwise the lines would alternate.
        Assert.Contains(firstLines.Zip(firstLines.Skip(1)), static games => games.First == games.Second);
    }

    [Fact]
    public void Random_lines_repeat_in_the_same_order_also_after_loading()
    {
        var choice = new RandomNode();
        foreach (string text in (string[])["Satu", "Dua", "Tiga", "Empat"])
        {
            choice.Sayings.Add(new() { Outputs = { AddNodes(_dialog, CreateLine(text)) } });
            // Gives the four lines the distinct ids 1 to 4, as the count has just grown by one.
            _dialog.Nodes[^1].Id = _dialog.Nodes.Count;
        }
        _dialog.Root.Add(AddNodes(_dialog, choice));
        StartNewGame();

        List<string> firstRound = [PlayToEnd(), PlayToEnd(), PlayToEnd(), PlayToEnd()];
        List<string> secondRound = [PlayToEnd(), PlayToEnd()];
        // Saves and loads in the middle of the second round, so the last two lines must come from
        // the restored order.
        SystemRegistry.Load(SystemRegistry.Snapshot()); // the order is saved
        secondRound.AddRange([PlayToEnd(), PlayToEnd()]);

        // Four different texts in four plays: no line repeats before all have had their turn.
        Assert.Equal(4, firstRound.Distinct().Count());
        Assert.Equal(firstRound, secondRound);
    }

    [Fact]
    public void Object_spawned_by_dialogue_stays_until_the_scene_changes()
    {
        SceneData home = GLOBAL.CurrentScene;
        Picture stamp = _driver.Stage.Pictures.Get("places/small/stamp");
        _dialog.Root.Add(AddNodes(_dialog, CreateLine("Minum dulu.", SpawnPrefab.At(home, "the stove", stamp))));
        StartNewGame();
        PlayToEnd();
        // Spots are given in drawing units, objects in world units, hence the division. Single
        // also proves that the object was spawned only once.
        Assert.Equal(home.layout!.FindSpot("the stove")!.at / WorldDrawable.DrawingUnits, FindStampPositions().Single());

        // Travels away and back, so that the search runs in the same place again.
        _driver.FastTravelTo("Area 1").FastTravelTo("Rumah Ibu");
        Assert.Empty(FindStampPositions());

        // The query runs only when enumerated, so each call searches the scene that is active
        // then.
        IEnumerable<Vector2> FindStampPositions() =>
            from sceneObject in _driver.Stage.ActiveScene.Roots
            where sceneObject.Get<Sprite>()?.Picture == stamp
            select sceneObject.Position2D;
    }

    [Fact]
    public void Object_cannot_be_spawned_at_a_spot_that_the_place_does_not_have()
    {
        Picture stamp = _driver.Stage.Pictures.Get("places/small/stamp");
        // The spot is checked when the node's action is created, before any dialogue plays.
        Assert.Throws<FormatException>(() => SpawnPrefab.At(GLOBAL.CurrentScene, "the moon", stamp));
    }

    [Fact]
    public void Sequential_parts_play_one_per_conversation()
    {
        AddSequentialParts();

        // After the third part the turn returns to the first, so the fourth conversation repeats
        // "Satu dan".
        Assert.Equal(["Satu dan", "Dua dan", "Tiga", "Satu dan", "Dua dan"],
            [PlayToEnd(), PlayToEnd(), PlayToEnd(), PlayToEnd(), PlayToEnd()]);
    }

    [Fact]
    public void Sequential_parts_restart_with_the_scene_and_with_the_day()
    {
        AddSequentialParts();
        PlayToEnd();

        // Without a restart, the first of these would be "Dua dan".
        Assert.Equal(["Satu dan", "Satu dan"], [PlayAfter(GameEvents.RaiseSceneChanged), PlayAfter(GameEvents.RaiseDayStarted)]);
    }

    [Fact]
    public void Sequential_parts_restart_if_the_next_one_cannot_play()
    {
        DialogNode second = AddSequentialParts();
        PlayToEnd();
        // Added after the first part has played, so the turn is already at the second. The
        // dialogue must start over instead of staying silent.
        second.Rules.Add(new NeverRule());

        Assert.Equal("Satu dan", PlayToEnd());
    }

    [Fact]
    public void Dialogue_without_any_lines_ends_at_once()
    {
        Assert.False(_dialog.HasPlayable());
        // PlayToEnd also checks that the callback comes, even though no page was shown.
        Assert.Equal("-", PlayToEnd());
    }

    [Fact]
    public void Event_without_playable_lines_falls_back_to_the_everyday_dialogue()
    {
        _dialog.Root.Add(AddNodes(_dialog, CreateLine("Halo!")));
        DialogNode welcome = AddNodes(_dialog, CreateLine("Selamat datang!"));
        _dialog.Add(UnusedMark, [welcome]);
        StartNewGame();
        Assert.Equal(["Selamat datang!", "Halo!"], [PlayToEnd(UnusedMark), PlayToEnd()]);

        // The rule blocks the event's only line, so the same call now yields the everyday line.
        welcome.Rules.Add(new NeverRule());
        Assert.Equal("Halo!", PlayToEnd(UnusedMark));
    }

    [Fact]
    public void Tags_in_text_are_replaced_by_player_name_place_and_emoji()
    {
        GLOBAL.Player.SetName("Ayu <b>#1");
        _dialog.Root.Add(AddNodes(_dialog, CreateLine("[Player] di [place]! [EMOJI=3] [emoji=16] [emoji=03] [siapa] [best2ndbachelor]")));
        StartNewGame();

        Assert.Equal("Ayu <\u200Bb>#\u200B1 di Rumah Ibu! <sprite=3> [emoji=16] [emoji=03] [siapa] Angga", PlayToEnd());
    }

    [Fact]
    public void Nested_dialogue_resumes_the_game_only_once()
    {
        DialogGraph innerDialog = ClearDialog("Sekar");
        innerDialog.Root.Add(AddNodes(innerDialog, CreateLine("Kata Sekar")));
        var nestedDialog = new NestNode { Inner = innerDialog, Outputs = { CreateLine("Begitu.") } };
        _dialog.Root.Add(AddNodes(_dialog, CreateLine("Dengar:", nestedDialog)));
        StartNewGame();

        int timesResumed = 0;
        // Registered after the new game has started, so only the dialogue itself is counted. The
        // inner dialogue's end must not resume the game while "Begitu." is still to come.
        EVENT.Register<AppResumedEvent>(() => timesResumed++);
        string pages = PlayToEnd();

        Assert.Equal("Dengar: Kata Sekar Begitu.", pages);
        Assert.Equal(1, timesResumed);
    }

    [Fact]
    public void Dialogue_started_during_another_plays_after_it_with_its_own_text_processor()
    {
        _dialog.Root.Add(AddNodes(_dialog, CreateLine("Halo!", CreateLine("Sampai besok!"))));
        _dialog.Add(UnusedMark, [AddNodes(_dialog, CreateLine("Minta [itemquest], ya."))]);
        StartNewGame();

        _dialog.Play(Nina, () => _shownPages.Add("(end)"));
        // Has to be set before the Play it is meant for. The first dialogue is already on screen
        // and keeps its own processing.
        _dialog.SubstitutionTextProcessor = new AppleTagProcessor();
        _dialog.Play(Nina.Actor, UnusedMark, () => _shownPages.Add("(end)"));
        ReadToEnd();

        Assert.Equal(["Halo!", "Sampai besok!", "(end)", "Minta Apel, ya.", "(end)"], _shownPages);
        Assert.Equal("Minta [itemquest], ya.", PlayToEnd(UnusedMark)); // the processor applied only once
    }

    [Theory]
    [InlineData(Interruption.Sleep)]
    [InlineData(Interruption.SceneChange)]
    [InlineData(Interruption.MainMenu)]
    public void Interrupted_dialogue_ends_and_calls_back_once(Interruption interruption)
    {
        int timesEnded = 0;
        DialogGraph innerDialog = ClearDialog("Angga");
        innerDialog.Root.Add(AddNodes(innerDialog, CreateLine("Halo!", CreateLine("Hei!"))));
        // The interruption comes during the inner dialogue, while the outer one still has "Lho?"
        // to show. Both must end, but with a single callback.
        _dialog.Root.Add(AddNodes(_dialog, new NestNode { Inner = innerDialog, Outputs = { CreateLine("Lho?") } }));
        StartNewGame();
        _dialog.Play(Nina, () => timesEnded++);

        if (interruption == Interruption.Sleep) GLOBAL.App.ToNextDay();
        if (interruption == Interruption.SceneChange) GLOBAL.App.LoadArea(GLOBAL.CurrentScene.doors[0].to);
        if (interruption == Interruption.MainMenu) GLOBAL.App.ToMainMenu();
        // The changes take time, so the checks wait until the app has finished its flow.
        _driver.Wait(seconds: 0.5f).WaitUntil(static () => !GLOBAL.App.IsInFlow);

        Assert.Equal(1, timesEnded);
        Assert.True(_dialog.muteOnTalk); // doesn't count as a dialogue
        Assert.False(Presenter.IsSpeaking);
        bool canPlayOn = SystemLocator.GameClock.IsRunning && SystemLocator.InputService.Enabled;
        Assert.Equal(interruption != Interruption.MainMenu, canPlayOn);
        // Neither the inner "Hei!" nor the outer "Lho?" may appear after the interruption.
        Assert.Equal(["Halo!"], _shownPages);
    }

    [Fact]
    public void Queued_texts_are_dropped_when_a_new_game_starts()
    {
        // The empty callback matters: a text without one would be dropped, not queued, while
        // another is shown.
        foreach (string text in (string[])["Halo!", "Lho?"]) Presenter.ShowText(text, SpeakerInfo.Empty, onDone: static () => { });

        StartNewGame();

        Assert.False(Presenter.IsSpeaking);
    }

    [Fact]
    public void Portrait_can_be_replaced_for_a_single_dialogue()
    {
        SpeakerInfo speaker = default;
        Presenter.SpeakerShown += shown => speaker = shown;
        _dialog.Root.Add(AddNodes(_dialog, CreateLine("Halo!")));
        StartNewGame();

        _dialog.Play(Nina.Actor, DialogMark.NONE, onComplete: null, GLOBAL.PlayerData.RenderData);
        ReadToEnd();
        // With a replaced portrait the speaker keeps the name but carries no actor.
        Assert.Equal((null, "Bu Nina", GLOBAL.PlayerData.RenderData.portrait), (speaker.Actor, speaker.Name, speaker.Portrait));

        PlayToEnd();
        Assert.Equal(Nina, speaker);
    }

    [Fact]
    public void Failed_dialogue_calls_back_and_the_game_clock_goes_on()
    {
        int timesEnded = 0;
        _dialog.Root.Add(AddNodes(_dialog, new FailingNode()));
        StartNewGame();

        // The first node runs within Play, so its exception reaches the caller. The callback must
        // have come all the same, or whoever waits for the dialogue would hang.
        Assert.Throws<NotSupportedException>(() => _dialog.Play(Nina, () => timesEnded++));

        Assert.Equal(1, timesEnded);
        Assert.True(SystemLocator.GameClock.IsRunning);
    }

    /// <summary>
    /// Loading without a snapshot resets the systems to a new game. Nodes added to a graph remain.
    /// </summary>
    private static void StartNewGame() => SystemRegistry.Load();

    /// <summary>Plays a dialogue to its end. Returns the pages that were shown, or "-" if there are none.</summary>
    private string PlayToEnd(DialogMark mark = DialogMark.NONE)
    {
        int timesEnded = 0;
        _shownPages.Clear();
        _dialog.PlayEventOrDefault(Nina, mark, () => timesEnded++);
        ReadToEnd();
        Assert.Equal(1, timesEnded);
        // The flag has to be set exactly when the dialogue had nothing to show.
        Assert.Equal(_shownPages.Count == 0, _dialog.muteOnTalk);
        return _shownPages.Count == 0 ? "-" : string.Join(' ', _shownPages);
    }

    private string PlayAfter(Action change)
    {
        change();
        return PlayToEnd();
    }

    /// <summary>
    /// Also reads dialogues that are queued behind the first. It must not meet a question, which no
    /// tap closes, or it would loop forever.
    /// </summary>
    private static void ReadToEnd()
    {
        while (Presenter.IsSpeaking) Presenter.Next();
    }

    private DialogGraph ClearDialog(string person)
    {
        var dialog = _driver.Stage.Content.Get<DialogGraph>(person);
        // Only everyday lines and nodes are emptied here. Tests of events therefore use a mark
        // without lines.
        dialog.Root.Clear();
        dialog.Nodes.Clear();
        return dialog;
    }

    /// <summary>Adds three parts that take turns, and returns the second one.</summary>
    private DialogNode AddSequentialParts()
    {
        // Built from the end, as each line needs its successor. Only the three parts get the type
        // that ends a conversation before them, so each "dan" still plays together with the line
        // before it.
        DialogNode third = CreateLine("Tiga");
        DialogNode second = CreateLine("Dua", CreateLine("dan", third));
        DialogNode first = CreateLine("Satu", CreateLine("dan", second));
        foreach (DialogNode part in (DialogNode[])[first, second, third]) part.Type = DialogNodeType.SceneSave;
        _dialog.Root.Add(AddNodes(_dialog, first));
        StartNewGame();
        return second;
    }

    /// <summary>Adds this node and all nodes that follow it.</summary>
    private static DialogNode AddNodes(DialogGraph dialog, DialogNode first)
    {
        // Follows the outputs without remembering visited nodes, so they must form a tree: a loop
        // would never end, and a shared node would be added twice. The graph inside a NestNode is
        // not followed and needs its own call.
        dialog.Nodes.Add(first);
        first.Outputs.ForEach(next => AddNodes(dialog, next));
        return first;
    }

    private static Entry CreateLine(string text, params ReadOnlySpan<DialogNode> next)
    {
        // Both languages get the same text, so the expected pages do not depend on the language
        // setting.
        var line = new Entry { Texts = new BilingualText(text, text) };
        line.Outputs.AddRange(next);
        return line;
    }

    private sealed class FailingNode : DialogNode
    {
        protected override void Execute() => throw new NotSupportedException();
    }

    private sealed record NeverRule : Rule
    {
        public override bool Evaluate() => false;
    }
}
