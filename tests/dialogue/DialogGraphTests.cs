/*
 * Plays hand-built dialogue graphs in a running game and checks what is said, how often, and what
 * happens when a talk is interrupted or fails. Tests build nodes with Say, register them with Add
 * and put them in a graph's Root, then usually call SystemRegistry.Load to start with nothing said
 * yet. Talk plays the graph, taps through it with Listen and returns the pages that PageShown has
 * collected in _heard. The graphs come from the game's content but are emptied by Empty first, so
 * the words heard are those of the test.
 */
using System.Numerics;
using actor;
using core;
using environment;
using gameEvent;
using journeys;
using localization;
using rules;
using time;

namespace dialog.tests;

public sealed class DialogGraphTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor body, so the game is running when Empty and
    /// Presenter need it.
    /// </summary>
    private readonly Play _play = new Play().BeginGame();
    private readonly DialogGraph _talks;
    private readonly List<string> _heard = [];

    public DialogGraphTests()
    {
        _talks = Empty("Bu Nina");
        Presenter.PageShown += _heard.Add;
    }

    // A reason that no file can name: nobody has words for it yet.
    private const DialogMark Surprise = DialogMark.RECEIVE_ITEM_NOT_QUEST;

    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;
    private static SpeakerInfo Nina =>
        SystemLocator.ActorSystem.worldActors.Single(static villager => villager.Data.name == "Bu Nina").GetSpeakerInfo();

    public void Dispose() => _play.Dispose();

    /// <summary>
    /// The five words stand for two talks in a row, then one each after a scene change, a new day
    /// and a plain Load. UntilNextDay, for example, survives the scene change, is silent after the
    /// new day and is heard again after Load.
    /// </summary>
    [Theory]
    [InlineData(DialogPlayType.Normal, "Halo! Halo! Halo! Halo! Halo!")]
    [InlineData(DialogPlayType.Once, "Halo! - - - Halo!")]
    [InlineData(DialogPlayType.UntilSceneRefresh, "Halo! Halo! - - Halo!")]
    [InlineData(DialogPlayType.UntilNextDay, "Halo! Halo! Halo! - Halo!")]
    public void Some_things_are_said_again_and_some_are_not(DialogPlayType often, string heard)
    {
        _talks.Root.Add(Add(_talks, Say("Halo!")));
        _talks.Root[0].PlayType = often;
        SystemRegistry.Load();

        string[] said =
        [
            Talk(),
            Talk(),
            After(GameEvents.RaiseSceneChanged),
            After(GameEvents.RaiseDayStarted),
            After(static () => SystemRegistry.Load()),
        ];
        Assert.Equal(heard, string.Join(' ', said));
    }

    [Fact]
    public void What_chance_has_said_in_one_life_does_not_count_in_the_next()
    {
        string[] sayings = ["Satu", "Dua"];
        _talks.Root.Add(Add(_talks, new RandomNode
        {
            Sayings = { new() { Texts = new Wording(sayings[0], "One") }, new() { Texts = new Wording(sayings[1], "Two") } },
        }));

        // Each entry is the first saying after its own Load. With two equally likely sayings,
        // twenty entries without an equal pair of neighbours would come up about once in 2^19 =
        // 524,288 runs.
        string[] firsts = [.. Enumerable.Range(0, 20).Select(_ => After(static () => SystemRegistry.Load()))];

        Assert.Contains(firsts.Zip(firsts.Skip(1)), static lives => lives.First == lives.Second); // else they would take turns
    }

    [Fact]
    public void Who_has_said_all_begins_again_with_what_he_has_said_longest_ago()
    {
        var choice = new RandomNode();
        foreach (string words in (string[])["Satu", "Dua", "Tiga", "Empat"])
        {
            choice.Sayings.Add(new() { Outputs = { Add(_talks, Say(words)) } });
            // Add has just appended the line, so it is the last node, and the four lines get the
            // ids 1 to 4, which differ so that a snapshot can tell them apart.
            _talks.Nodes[^1].Id = _talks.Nodes.Count;
        }
        _talks.Root.Add(Add(_talks, choice));
        SystemRegistry.Load();

        List<string> first = [Talk(), Talk(), Talk(), Talk()], again = [Talk(), Talk()];
        SystemRegistry.Load(SystemRegistry.Snapshot()); // he remembers it when she has closed the game
        again.AddRange([Talk(), Talk()]);

        Assert.Equal(4, first.Distinct().Count());
        // The order must repeat, not just the words: after Dua, Satu, Empat, Tiga the one said
        // longest ago is Dua, then Satu, and so on.
        Assert.Equal(first, again);
    }

    [Fact]
    public void What_a_talk_puts_there_stands_there_until_she_leaves()
    {
        SceneData home = GLOBAL.CurrentScene;
        Picture stamp = _play.Stage.Pictures.Get("places/small/stamp");
        _talks.Root.Add(Add(_talks, Say("Minum dulu.", SpawnPrefab.At(home, "the stove", stamp))));
        SystemRegistry.Load();
        Talk();
        // The mark is in drawing units and Foot is not, hence the division; Single also fails if
        // the stamp was put there twice.
        Assert.Equal(home.layout!.FindMark("the stove")!.at / Thing.DrawingUnits, Stamps().Single());

        _play.RideTo("Area 1").RideTo("Rumah Ibu");
        Assert.Empty(Stamps());
        Assert.Throws<FormatException>(() => SpawnPrefab.At(home, "the moon", stamp));

        Vector2[] Stamps() =>
            [.. _play.Stage.ActiveScene.Roots.Where(thing => thing.Get<Sprite>()?.Picture == stamp).Select(static thing => thing.Foot)];
    }

    [Fact]
    public void Parts_in_turn_are_said_one_for_each_talk()
    {
        DialogNode first = Say("Satu", Say("dan", Say("Dua", Say("dan", Say("Tiga")))));
        DialogNode second = first.Outputs[0].Outputs[0], third = second.Outputs[0].Outputs[0];
        // The three marked nodes each begin a part, and a talk ends where the next part begins:
        // the chain of five lines is said as "Satu dan", "Dua dan", "Tiga", and then from the
        // start.
        first.Type = second.Type = third.Type = DialogNodeType.SceneSave;
        _talks.Root.Add(Add(_talks, first));
        SystemRegistry.Load();

        Assert.Equal(["Satu dan", "Dua dan", "Tiga", "Satu dan", "Dua dan"], [Talk(), Talk(), Talk(), Talk(), Talk()]);

        // "Tiga" would be next here, but the scene change sends the turn back to the first part.
        GameEvents.RaiseSceneChanged();
        Assert.Equal("Satu dan", Talk());

        GameEvents.RaiseDayStarted();
        Assert.Equal("Satu dan", Talk());

        // "Dua dan" would be next, but its rule fails, and the turn goes back to "Satu" rather
        // than on to "Tiga".
        second.Rules.Add(new Never());
        Assert.Equal("Satu dan", Talk());
    }

    [Fact]
    public void Without_a_word_for_the_reason_it_is_an_everyday_talk_and_without_any_none()
    {
        Assert.False(_talks.HasPlayable());
        Assert.Equal("-", Talk());

        _talks.Root.Add(Add(_talks, Say("Halo!")));
        DialogNode welcome = Add(_talks, Say("Selamat datang!"));
        _talks.Add(Surprise, [welcome]);
        SystemRegistry.Load();
        Assert.Equal(["Selamat datang!", "Halo!"], [Talk(Surprise), Talk()]);

        // With its rule failing, the reason has nothing left to say, so the talk falls back to
        // Root.
        welcome.Rules.Add(new Never());
        Assert.Equal("Halo!", Talk(Surprise));
    }

    [Fact]
    public void Texts_know_her_name_and_where_she_is()
    {
        GLOBAL.Player.SetName("Ayu <b>#1");
        _talks.Root.Add(Add(_talks, Say("[Player] di [place]! [EMOJI=3] [emoji=16] [emoji=03] [siapa] [best2ndbachelor]")));
        SystemRegistry.Load();

        // A zero-width space after < and # keeps the name from being read as markup; placeholders
        // that are not recognised stay as written.
        Assert.Equal("Ayu <\u200Bb>#\u200B1 di Rumah Ibu! <sprite=3> [emoji=16] [emoji=03] [siapa] Angga", Talk());
    }

    [Fact]
    public void A_talk_within_a_talk_is_a_part_of_it()
    {
        DialogGraph inner = Empty("Sekar");
        inner.Root.Add(Add(inner, Say("Kata Sekar")));
        _talks.Root.Add(Add(_talks, Say("Dengar:", new NestNode { Inner = inner, Outputs = { Say("Begitu.") } })));
        SystemRegistry.Load();

        int timesWoken = 0;
        EVENT.Register<AppResumedEvent>(() => timesWoken++);
        // Tuple items are evaluated from left to right, so Talk has finished when timesWoken is
        // read. The count of 1 shows that the inner graph raises no event of its own.
        Assert.Equal(("Dengar: Kata Sekar Begitu.", 1), (Talk(), timesWoken));
    }

    [Fact]
    public void What_is_to_be_said_in_the_middle_of_a_talk_comes_after_it()
    {
        _talks.Root.Add(Add(_talks, Say("Halo!", Say("Sampai besok!"))));
        _talks.Add(Surprise, [Add(_talks, Say("Minta [itemquest], ya."))]);
        SystemRegistry.Load();

        _talks.Play(Nina, () => _heard.Add("(end)"));
        _talks.SubstitutionTextProcessor = new Wish();
        // The first talk is still on its opening line, so this one waits until that has finished
        // and called back. The text processor is set before this call and serves this one talk;
        // the last assertion sees the placeholder untouched again.
        _talks.Play(Nina.Actor, Surprise, () => _heard.Add("(end)"));
        Listen();

        Assert.Equal(["Halo!", "Sampai besok!", "(end)", "Minta Apel, ya.", "(end)"], _heard);
        Assert.Equal("Minta [itemquest], ya.", Talk(Surprise)); // whoever wished for it has had his say
    }

    [Theory]
    [InlineData("sleep")]
    [InlineData("walk")]
    [InlineData("menu")]
    public void When_she_is_taken_away_nobody_waits_for_her(string where)
    {
        int ends = 0;
        DialogGraph inner = Empty("Angga");
        inner.Root.Add(Add(inner, Say("Halo!", Say("Hei!"))));
        _talks.Root.Add(Add(_talks, new NestNode { Inner = inner, Outputs = { Say("Lho?") } }));
        SystemRegistry.Load();
        _talks.Play(Nina, () => ends++);

        if (where == "sleep") GLOBAL.App.ToNextDay();
        else if (where == "walk") GLOBAL.App.LoadArea(GLOBAL.CurrentScene.doors[0].to);
        else GLOBAL.App.ToMainMenu();
        _play.Wait(seconds: 0.5f).WaitUntil(static () => !GLOBAL.App.IsInFlow);

        // The outer talk's callback runs once although both the inner and the outer talk were cut
        // off; neither "Hei!" nor "Lho?" may follow.
        Assert.Equal((1, true, false), (ends, _talks.muteOnTalk, Presenter.IsSpeaking));
        // In the main menu clock and input must not both be on, whereas after sleeping or walking
        // they must be.
        Assert.Equal(where != "menu", SystemLocator.GameClock.IsRunning && SystemLocator.InputService.Enabled);
        Assert.Equal(["Halo!"], _heard);
    }

    [Fact]
    public void Whoever_still_wants_to_speak_is_not_heard_in_the_next_game()
    {
        // The first text is being shown and the second is waiting, so Load has to clear both.
        foreach (string words in (string[])["Halo!", "Lho?"]) Presenter.ShowText(words, SpeakerInfo.Empty, onDone: static () => { });

        SystemRegistry.Load();

        Assert.False(Presenter.IsSpeaking);
    }

    [Fact]
    public void Somebody_can_look_different_in_one_talk()
    {
        SpeakerInfo speaker = default;
        Presenter.SpeakerShown += shown => speaker = shown;
        _talks.Root.Add(Add(_talks, Say("Halo!")));
        SystemRegistry.Load();

        _talks.Play(Nina.Actor, DialogMark.NONE, onComplete: null, GLOBAL.PlayerData.RenderData);
        Listen();
        // The appearance given to Play replaces the portrait and leaves Actor null, while the name
        // stays Nina's.
        Assert.Equal((null, "Bu Nina", GLOBAL.PlayerData.RenderData.portrait), (speaker.Actor, speaker.Name, speaker.Portrait));

        Talk();
        Assert.Equal(Nina, speaker);
    }

    [Fact]
    public void A_talk_that_fails_does_not_keep_the_village_waiting()
    {
        int ends = 0;
        _talks.Root.Add(Add(_talks, new Broken()));
        SystemRegistry.Load();

        // The exception reaches the caller, yet the callback has run and the clock is going again.
        Assert.Throws<NotSupportedException>(() => _talks.Play(Nina, () => ends++));

        Assert.Equal((1, true), (ends, SystemLocator.GameClock.IsRunning));
    }

    /// <summary>What is heard until the talk has ended, or "-".</summary>
    private string Talk(DialogMark mark = DialogMark.NONE)
    {
        int ends = 0;
        _heard.Clear();
        _talks.PlayEventOrDefault(Nina, mark, () => ends++);
        Listen();
        // Even a talk with nothing to say must call back, exactly once, and muteOnTalk must be
        // true just when nothing was heard.
        Assert.Equal((1, _heard.Count == 0), (ends, _talks.muteOnTalk));
        return _heard.Count == 0 ? "-" : string.Join(' ', _heard);
    }

    private string After(Action change)
    {
        change();
        return Talk();
    }

    private static void Listen()
    {
        while (Presenter.IsSpeaking) Presenter.Next();
    }

    private DialogGraph Empty(string person)
    {
        var talks = _play.Stage.Content.Get<DialogGraph>(person);
        talks.Root.Clear();
        talks.Nodes.Clear();
        return talks;
    }

    /// <summary>Adds this and all that follows it.</summary>
    private static DialogNode Add(DialogGraph talks, DialogNode first)
    {
        // Goes depth first through Outputs without a check for nodes already added, so the outputs
        // must form a tree; a loop would recurse without end. Lines inside a RandomNode's Sayings
        // or a NestNode's Inner are not reached and need their own Add.
        talks.Nodes.Add(first);
        first.Outputs.ForEach(next => Add(talks, next));
        return first;
    }

    /// <summary>
    /// Both texts of the Wording are the same, so a test hears these words whichever is used.
    /// </summary>
    private static Entry Say(string words, params ReadOnlySpan<DialogNode> next)
    {
        var line = new Entry { Texts = new Wording(words, words) };
        line.Outputs.AddRange(next);
        return line;
    }

    private sealed class Broken : DialogNode
    {
        protected override void Execute() => throw new NotSupportedException();
    }

    private sealed record Never : Rule
    {
        public override bool Evaluate() => false;
    }
}
