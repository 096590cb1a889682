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
    private readonly Play _play = new Play().BeginGame();
    private readonly DialogGraph _talks;
    private readonly List<string> _heard = [];

    public DialogGraphTests()
    {
        _talks = Empty("Bu Nina");
        Presenter.PageShown += _heard.Add;
    }

    // A mark for which the villagers of this test have no lines at first.
    private const DialogMark Surprise = DialogMark.RECEIVE_ITEM_NOT_QUEST;

    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;
    private static SpeakerInfo Nina =>
        SystemLocator.ActorSystem.worldActors.Single(static villager => villager.Data.name == "Bu Nina").GetSpeakerInfo();

    public void Dispose() => _play.Dispose();

    [Theory]
    [InlineData(DialogPlayType.Normal, "Halo! Halo! Halo! Halo! Halo!")]
    [InlineData(DialogPlayType.Once, "Halo! - - - Halo!")]
    [InlineData(DialogPlayType.UntilSceneRefresh, "Halo! Halo! - - Halo!")]
    [InlineData(DialogPlayType.UntilNextDay, "Halo! Halo! Halo! - Halo!")]
    public void Dialogue_plays_again_as_often_as_its_play_type_allows(DialogPlayType often, string heard)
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
    public void Random_line_may_repeat_in_a_new_game()
    {
        string[] sayings = ["Satu", "Dua"];
        _talks.Root.Add(Add(_talks, new RandomNode
        {
            Sayings = { new() { Texts = new BilingualText(sayings[0], "One") }, new() { Texts = new BilingualText(sayings[1], "Two") } },
        }));

        string[] firsts = [.. Enumerable.Range(0, 20).Select(_ => After(static () => SystemRegistry.Load()))];

        Assert.Contains(firsts.Zip(firsts.Skip(1)), static lives => lives.First == lives.Second); // otherwise the lines would alternate
    }

    [Fact]
    public void Random_lines_repeat_in_the_same_order_also_after_loading()
    {
        var choice = new RandomNode();
        foreach (string words in (string[])["Satu", "Dua", "Tiga", "Empat"])
        {
            choice.Sayings.Add(new() { Outputs = { Add(_talks, Say(words)) } });
            _talks.Nodes[^1].Id = _talks.Nodes.Count;
        }
        _talks.Root.Add(Add(_talks, choice));
        SystemRegistry.Load();

        List<string> first = [Talk(), Talk(), Talk(), Talk()], again = [Talk(), Talk()];
        SystemRegistry.Load(SystemRegistry.Snapshot()); // the order is saved
        again.AddRange([Talk(), Talk()]);

        Assert.Equal(4, first.Distinct().Count());
        Assert.Equal(first, again);
    }

    [Fact]
    public void Object_spawned_by_dialogue_stays_until_the_scene_changes()
    {
        SceneData home = GLOBAL.CurrentScene;
        Picture stamp = _play.Stage.Pictures.Get("places/small/stamp");
        _talks.Root.Add(Add(_talks, Say("Minum dulu.", SpawnPrefab.At(home, "the stove", stamp))));
        SystemRegistry.Load();
        Talk();
        Assert.Equal(home.layout!.FindMark("the stove")!.at / WorldDrawable.DrawingUnits, Stamps().Single());

        _play.RideTo("Area 1").RideTo("Rumah Ibu");
        Assert.Empty(Stamps());
        Assert.Throws<FormatException>(() => SpawnPrefab.At(home, "the moon", stamp));

        Vector2[] Stamps() =>
            [.. _play.Stage.ActiveScene.Roots.Where(thing => thing.Get<Sprite>()?.Picture == stamp).Select(static thing => thing.Foot)];
    }

    [Fact]
    public void Sequential_parts_play_one_per_conversation_and_restart_with_scene_or_day()
    {
        DialogNode first = Say("Satu", Say("dan", Say("Dua", Say("dan", Say("Tiga")))));
        DialogNode second = first.Outputs[0].Outputs[0], third = second.Outputs[0].Outputs[0];
        first.Type = second.Type = third.Type = DialogNodeType.SceneSave;
        _talks.Root.Add(Add(_talks, first));
        SystemRegistry.Load();

        Assert.Equal(["Satu dan", "Dua dan", "Tiga", "Satu dan", "Dua dan"], [Talk(), Talk(), Talk(), Talk(), Talk()]);

        GameEvents.RaiseSceneChanged();
        Assert.Equal("Satu dan", Talk());

        GameEvents.RaiseDayStarted();
        Assert.Equal("Satu dan", Talk());

        second.Rules.Add(new Never());
        Assert.Equal("Satu dan", Talk());
    }

    [Fact]
    public void Dialogue_without_lines_for_its_mark_falls_back_to_the_default_lines()
    {
        Assert.False(_talks.HasPlayable());
        Assert.Equal("-", Talk());

        _talks.Root.Add(Add(_talks, Say("Halo!")));
        DialogNode welcome = Add(_talks, Say("Selamat datang!"));
        _talks.Add(Surprise, [welcome]);
        SystemRegistry.Load();
        Assert.Equal(["Selamat datang!", "Halo!"], [Talk(Surprise), Talk()]);

        welcome.Rules.Add(new Never());
        Assert.Equal("Halo!", Talk(Surprise));
    }

    [Fact]
    public void Tags_in_text_are_replaced_by_player_name_place_and_emoji()
    {
        GLOBAL.Player.SetName("Ayu <b>#1");
        _talks.Root.Add(Add(_talks, Say("[Player] di [place]! [EMOJI=3] [emoji=16] [emoji=03] [siapa] [best2ndbachelor]")));
        SystemRegistry.Load();

        Assert.Equal("Ayu <\u200Bb>#\u200B1 di Rumah Ibu! <sprite=3> [emoji=16] [emoji=03] [siapa] Angga", Talk());
    }

    [Fact]
    public void Nested_dialogue_resumes_the_game_only_once()
    {
        DialogGraph inner = Empty("Sekar");
        inner.Root.Add(Add(inner, Say("Kata Sekar")));
        _talks.Root.Add(Add(_talks, Say("Dengar:", new NestNode { Inner = inner, Outputs = { Say("Begitu.") } })));
        SystemRegistry.Load();

        int timesWoken = 0;
        EVENT.Register<AppResumedEvent>(() => timesWoken++);
        Assert.Equal(("Dengar: Kata Sekar Begitu.", 1), (Talk(), timesWoken));
    }

    [Fact]
    public void Dialogue_started_during_another_plays_after_it_with_its_own_text_processor()
    {
        _talks.Root.Add(Add(_talks, Say("Halo!", Say("Sampai besok!"))));
        _talks.Add(Surprise, [Add(_talks, Say("Minta [itemquest], ya."))]);
        SystemRegistry.Load();

        _talks.Play(Nina, () => _heard.Add("(end)"));
        _talks.SubstitutionTextProcessor = new Wish();
        _talks.Play(Nina.Actor, Surprise, () => _heard.Add("(end)"));
        ReadToEnd();

        Assert.Equal(["Halo!", "Sampai besok!", "(end)", "Minta Apel, ya.", "(end)"], _heard);
        Assert.Equal("Minta [itemquest], ya.", Talk(Surprise)); // the processor applied only once
    }

    [Theory]
    [InlineData("sleep")]
    [InlineData("walk")]
    [InlineData("menu")]
    public void Sleep_scene_change_or_main_menu_ends_dialogue_and_calls_back_once(string where)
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

        Assert.Equal((1, true, false), (ends, _talks.muteOnTalk, Presenter.IsSpeaking));
        Assert.Equal(where != "menu", SystemLocator.GameClock.IsRunning && SystemLocator.InputService.Enabled);
        Assert.Equal(["Halo!"], _heard);
    }

    [Fact]
    public void Queued_texts_are_dropped_when_a_game_is_loaded()
    {
        foreach (string words in (string[])["Halo!", "Lho?"]) Presenter.ShowText(words, SpeakerInfo.Empty, onDone: static () => { });

        SystemRegistry.Load();

        Assert.False(Presenter.IsSpeaking);
    }

    [Fact]
    public void Portrait_can_be_replaced_for_a_single_dialogue()
    {
        SpeakerInfo speaker = default;
        Presenter.SpeakerShown += shown => speaker = shown;
        _talks.Root.Add(Add(_talks, Say("Halo!")));
        SystemRegistry.Load();

        _talks.Play(Nina.Actor, DialogMark.NONE, onComplete: null, GLOBAL.PlayerData.RenderData);
        ReadToEnd();
        Assert.Equal((null, "Bu Nina", GLOBAL.PlayerData.RenderData.portrait), (speaker.Actor, speaker.Name, speaker.Portrait));

        Talk();
        Assert.Equal(Nina, speaker);
    }

    [Fact]
    public void Failed_dialogue_calls_back_and_the_game_clock_goes_on()
    {
        int ends = 0;
        _talks.Root.Add(Add(_talks, new Broken()));
        SystemRegistry.Load();

        Assert.Throws<NotSupportedException>(() => _talks.Play(Nina, () => ends++));

        Assert.Equal((1, true), (ends, SystemLocator.GameClock.IsRunning));
    }

    /// <summary>Plays a dialogue to its end. Returns the pages that were shown, or "-" if there are none.</summary>
    private string Talk(DialogMark mark = DialogMark.NONE)
    {
        int ends = 0;
        _heard.Clear();
        _talks.PlayEventOrDefault(Nina, mark, () => ends++);
        ReadToEnd();
        Assert.Equal((1, _heard.Count == 0), (ends, _talks.muteOnTalk));
        return _heard.Count == 0 ? "-" : string.Join(' ', _heard);
    }

    private string After(Action change)
    {
        change();
        return Talk();
    }

    private static void ReadToEnd()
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

    /// <summary>Adds this node and all nodes that follow it.</summary>
    private static DialogNode Add(DialogGraph talks, DialogNode first)
    {
        talks.Nodes.Add(first);
        first.Outputs.ForEach(next => Add(talks, next));
        return first;
    }

    private static Entry Say(string words, params ReadOnlySpan<DialogNode> next)
    {
        var line = new Entry { Texts = new BilingualText(words, words) };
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
