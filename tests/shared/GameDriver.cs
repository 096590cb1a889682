using System.Numerics;
using actor;
using core;
using cutscene;
using dialog;
using engine.tests;
using environment;
using flows;
using pawn;
using save;
using time;
using tovarine.util;
using userInterface;

namespace journeys;

/// <summary>
/// Plays the real game through pointer and keyboard, as fast as possible, with a data folder of its own. Methods find widgets by
/// their names and wait until they can be used. Any error that the game logs fails the test.
/// </summary>
public sealed class Play : IDisposable
{
    private const float NearEnough = 0.7f;

    // Buttons that continue the game when there is no answer to choose, the topmost first.
    private static readonly string[] s_goOn = ["ok", "talk", "story"];

    private readonly QuietStage _quiet;
    private readonly Hand _hand;
    private IReadOnlyList<string> _answers = [];

    // Canvas of the last tap, or null after a tap in the world.
    private Canvas? _tapped;

    /// <param name="seed">Seed of the random numbers.</param>
    /// <param name="content">A content folder to use instead of the game's own.</param>
    public Play(int seed = 1, string? content = null)
    {
        _quiet = new QuietStage(seed, content) { IsWatched = false };
        _hand = new Hand(_quiet);
        Booting.Start(_quiet.Stage);
    }

    public Stage Stage => _quiet.Stage;

    /// <summary>Renders all frames from now on. By default nothing is rendered, which is faster.</summary>
    public Play Watch()
    {
        _quiet.IsWatched = true;
        return this;
    }

    /// <summary>Quits the game and starts it again with the same data folder.</summary>
    public Play Restart()
    {
        _quiet.Restart();
        Booting.Start(_quiet.Stage);
        return Check();
    }

    /// <summary>Whether the player could use the widget now.</summary>
    public bool Has(string name) => _quiet.Has(name);

    /// <summary>Waits until the player can use the widget.</summary>
    public T See<T>(string name) where T : Widget
    {
        _quiet.StepUntil(() => Has(name) || _quiet.Faults.Count > 0);
        Check();
        return Assert.IsAssignableFrom<T>(Stage.Canvases.Find(name));
    }

    public Play Tap(string name)
    {
        _hand.Tap(Settled(See<Widget>(name)));
        return Check();
    }

    /// <summary>Taps a drop target, which isn't a button.</summary>
    public Play TapSign(string name)
    {
        _hand.Tap(Stage.Canvases.Find(name)!);
        return Check();
    }

    /// <summary>Double-clicks. The second click may hit what the first one has opened.</summary>
    public Play DoubleTap(string name)
    {
        _hand.Tap(Settled(See<Widget>(name)));
        Stage.Input.Press(isDouble: true);
        _hand.Release();
        return Check();
    }

    /// <summary>Presses the widget for a second.</summary>
    public Play Hold(string name)
    {
        _hand.PointAt(Settled(See<Widget>(name))).Press();
        Wait(seconds: 1);
        _hand.Release();
        return Check();
    }

    /// <summary>Drags an item to an element, which may appear only during the drag.</summary>
    public Play Drag(string thing, string target)
    {
        Lift(thing);
        _hand.PointAt(Stage.Canvases.Find(target)!).Release();
        return Check();
    }

    /// <summary>Drags an item to a point in the world.</summary>
    public Play Drag(string thing, Vector2 point)
    {
        Lift(thing);
        _hand.PointAt(Stage.World.View.ToPixels(point)).Release();
        return Check();
    }

    /// <summary>Clicks a slider: 0 is its left end, 1 its right one.</summary>
    public Play Slide(string name, float share)
    {
        Slider slider = See<Slider>(name);
        _hand.PointAt(Vector2.Transform(slider.Size * new Vector2(share, 0.5f), slider.ToWindow)).Press().Release();
        return Check();
    }

    /// <summary>Turns the wheel over a list until the widget is visible in it.</summary>
    public Play ScrollTo(string name, string list)
    {
        WaitUntil(() => Stage.Canvases.Find(list) is not null);
        Element seen = Stage.Canvases.Find(list)!;
        _hand.PointAt(seen);
        for (int turns = 0; !IsInSight(); turns++)
        {
            Assert.True(turns < 200, $"There is no {name} among the {list}.");
            _hand.Scroll(-1);
            Wait(seconds: 0.2f);
        }
        return this;

        bool IsInSight() => Has(name) && new Rect(default, seen.Size).Contains(seen.FromWindow(MiddleOf(Stage.Canvases.Find(name)!)));
    }

    /// <summary>Types into the focused text field, in place of its text.</summary>
    public Play Type(string letters)
    {
        _hand.StrikeWith(Key.Control, Key.A).Type(letters);
        return Check();
    }

    public Play Strike(params ReadOnlySpan<Key> keys)
    {
        _hand.Strike(keys);
        return Check();
    }

    /// <summary>Begins a new game, in the mother's house at six in the morning.</summary>
    public Play BeginGame(string name = "Ayu")
    {
        Tap("newGame").Type(name).Tap("ok").See<Widget>("phone");
        return Wait(seconds: 0.5f);
    }

    /// <summary>Enables cutscenes, which are off in tests by default, and checks their music.</summary>
    public Play WithStory()
    {
        See<Widget>("newGame");
        Stage.Persistent.Add("Music checker").Add(new Ear());
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        SystemLocator.DialogSystem.Presenter.ChoicesShown += (_, asked) =>
            _answers = [.. asked.Choices.Select(static choice => choice.Text)];
        return this;
    }

    /// <summary>Continues until the condition holds, and always chooses the answer with this index, or the last one.</summary>
    public Play ReadUntil(Func<bool> done, int answer = 0)
    {
        for (int turns = 0; !done(); turns++)
        {
            Assert.True(turns < 2000, "The condition was not met in time.");
            if (_answers is [_, ..] && _answers[Math.Min(answer, _answers.Count - 1)] is var words && Has(words))
            {
                Wait(seconds: 0.4f).Tap(words);
                _answers = [];
            }
            else if (Array.Find(s_goOn, Has) is { } button) Tap(button);
            Wait(seconds: 0.1f);
        }
        return this;
    }

    /// <summary>Sets the clock to an hour of the same day.</summary>
    public Play At(string time)
    {
        SystemLocator.GameClock.Set(Time.Parse(time), Date.Now);
        return Check();
    }

    /// <summary>Sets the clock to the minute before the villager sets out for a place of the day: 1 is the second one.</summary>
    public Play Before(WorldNpcActor villager, int place)
    {
        int minutes = PlanOf(villager)[place - 1].time.TotalMinutes() - 1;
        return At($"{minutes / 60:00}:{minutes % 60:00}");
    }

    /// <summary>Walks to a point by taps on the ground. A long distance takes several.</summary>
    public Play WalkTo(Vector2 point)
    {
        for (int taps = 0; taps < 20 && Vector2.Distance(GLOBAL.Player.Position, point) > NearEnough; taps++) WalkTowards(point);
        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, point), 0, NearEnough);
        return this;
    }

    /// <summary>Taps a villager, and waits until the player character has walked up to him.</summary>
    public Play TapVillager(string name)
    {
        WorldNpcActor villager = Villager(name);
        for (int taps = 0; taps < 20 && !Sees(FaceOf(villager)); taps++) WalkTowards(villager.Position);
        return TapWorld(FaceOf(villager)).Stand();
    }

    /// <summary>Finds a place by its short name, such as "Warteg", which the methods below use, too.</summary>
    public SceneData Place(string name) => Stage.Content.Get<SceneData>("so_Scene - " + name);

    /// <summary>Walks to the door of a neighbouring place and taps it.</summary>
    public Play Knock(string place)
    {
        SceneObject gate = Gate(place);
        WalkTo(gate.Get<SceneGate>()!.SpawnPosition);
        return gate.IsDestroyed ? this : TapWorld(MiddleOf(gate)); // the last step may have led inside
    }

    /// <summary>
    /// Goes through the door to a neighbouring place. If that is still closed, the clock moves to its opening hour.
    /// </summary>
    public Play GoTo(string place) => WhenOpen(Place(place)).Knock(place).Arrive(place);

    /// <summary>Travels to any place, however far it is. If that is still closed, the clock moves to its opening hour.</summary>
    public Play RideTo(string place) => RideTo(Place(place));

    public Play RideTo(SceneData place)
    {
        WhenOpen(place);
        GLOBAL.App.FastTravel(place);
        return Arrive(place);
    }

    /// <summary>Waits until the player can walk about in the place.</summary>
    public Play Arrive(string place) => Arrive(Place(place));

    public Play Arrive(SceneData place)
    {
        _quiet.StepUntil(() => GLOBAL.CurrentScene == place || _quiet.Faults.Count > 0);
        return Wait(seconds: 2);
    }

    /// <summary>Sleeps in the bed of the current place until the morning, without saving.</summary>
    public Play Sleep() => TapBed().FallAsleep();

    /// <summary>Chooses to sleep after a tap on the bed, and confirms all questions.</summary>
    public Play FallAsleep()
    {
        Tap("Tidur");
        while (Has("yes")) Tap("yes");
        return Wait(seconds: 3);
    }

    public Play TapBed() => TapWorld(MiddleOf(Stage.Scenes.SelectMany(scene => scene.Roots).Single(thing => thing.Name == "Bed")));

    /// <summary>
    /// Opens the question whether to quit the game, and checks that the state doesn't change until it is answered.
    /// </summary>
    public Play AskMeanwhile(Func<float> state)
    {
        Stage.Platform.AskToQuit();
        See<Widget>("no");
        Wait(seconds: 0.1f);
        float before = state();
        Wait(seconds: 20);
        Assert.Equal(before, state());
        Tap("no").Wait(seconds: 0.5f);
        Assert.NotEqual(before, state());
        return this;
    }

    public Play Save(string slot)
    {
        var save = SaveGameRequest.SaveRoutine(Enum.Parse<UserFileType>(slot), sleep: false, forceOpen: false);
        RoutineInstance saving = RoutineRunner.Run(save, "Save request");
        return Tap("input").Type("Hidupku").Tap("ok").WaitUntil(() => saving.IsComplete);
    }

    /// <summary>Loads a saved game from the main menu.</summary>
    public Play Load(string slot)
    {
        Tap("loadGame").Tap(slot).See<Widget>("phone");
        return this;
    }

    /// <summary>Reads the dialogue to its end, and returns its first page.</summary>
    public string Hear()
    {
        See<Widget>("talk");
        string words = ((SpeechBox)Stage.Canvases.Find("speech")!).Page;
        while (Has("talk")) Tap("talk");
        return words;
    }

    /// <summary>The text of the current notification.</summary>
    public string News => Stage.Canvases.Find("notification")!.Children.OfType<Label>().Single().Text;

    public Play TapWorld(Vector2 point)
    {
        _tapped = null;
        _hand.PointAt(Stage.World.View.ToPixels(point)).Press().Release();
        return Check();
    }

    /// <summary>Waits until the player character stands still.</summary>
    public Play Stand()
    {
        do Wait(seconds: 0.1f);
        while (GLOBAL.Player.Locomotion?.Velocity is { } way && way != Vector2.Zero);
        return this;
    }

    public static WorldNpcActor Villager(string name) =>
        SystemLocator.ActorSystem.worldActors.Single(villager => villager.Data.name == name);

    /// <summary>The villager's schedule for today.</summary>
    public static ScheduleEntry[] PlanOf(WorldNpcActor villager) =>
        ((NPCData)villager.Data).week.Single(static days => days.Key.HasFlag(Date.Now.GetWeekday().ToFlag())).Value;

    /// <summary>Unlocks all villagers, also those whom only a cutscene brings.</summary>
    public Play LetEverybodyCome()
    {
        foreach (WorldNpcActor villager in SystemLocator.ActorSystem.worldActors) SystemLocator.ActorSystem.UnlockActor(villager.Data);
        return this;
    }

    /// <summary>Enables cutscenes that a quest or dialogue registers. All others count as seen.</summary>
    public Play TellStory()
    {
        foreach (CutsceneGraph past in Stage.Content.All<CutsceneGraph>().Where(static scene => scene.Script is { WaitsForCall: false }))
        {
            SystemLocator.CutsceneSystem.SetComplete(past, Date.DayOne);
        }
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        return this;
    }

    /// <summary>The point where a villager is tapped, also behind a counter.</summary>
    public static Vector2 FaceOf(WorldNpcActor villager) => villager.Position + new Vector2(0, 3);

    public SceneObject Gate(string place) =>
        SystemLocator.EnvironmentSystem.GetGate(Place(place))?.Object
        ?? throw new ArgumentException($"No door leads from {GLOBAL.CurrentScene} to {place}.");

    /// <summary>The point where a door or an object is tapped.</summary>
    public static Vector2 MiddleOf(SceneObject thing) =>
        new Vector2(thing.Position.X, thing.Position.Y) + ((Shape.Box)thing.Get<Sprite>()!.TouchShape!).Middle;

    private static Vector2 MiddleOf(Element element) => Vector2.Transform(element.Size / 2, element.ToWindow);

    public Play Wait(float seconds)
    {
        _quiet.Play(seconds);
        return Check();
    }

    /// <summary>Plays until the condition holds. It may depend on background work.</summary>
    public Play WaitUntil(Func<bool> done)
    {
        _quiet.StepUntil(() => done() || _quiet.Faults.Count > 0);
        return Check();
    }

    public void Dispose() => _quiet.Dispose();

    /// <summary>Waits until the widget stands still, as its window may be opening.</summary>
    private Widget Settled(Widget widget)
    {
        Matrix3x2 before = default;
        for (int frames = 0; frames < 30 && widget.ToWindow != before; frames++)
        {
            before = widget.ToWindow;
            _quiet.Step();
        }
        // What opens under the pointer ignores clicks for a moment: they may belong to a double click.
        if (widget.Canvas != _tapped && Vector2.Distance(MiddleOf(widget), Stage.Input.Pointer) < 50) Wait(seconds: 0.5f);
        _tapped = widget.Canvas;
        return widget;
    }

    /// <summary>Taps the ground towards a point, as far away as is visible.</summary>
    public Play WalkTowards(Vector2 point)
    {
        Vector2 seen = Vector2.Clamp(point, Sight.Corner, Sight.Corner + Sight.Size);
        // At the edge of the visible area there may be an exit.
        if (MathF.Abs(point.X - seen.X) > NearEnough) seen.X += 2 * MathF.Sign(GLOBAL.Player.Position.X - seen.X);
        return TapWorld(BesidePeople(seen)).Stand();
    }

    /// <summary>Whether the point can be tapped without walking closer.</summary>
    public bool Sees(Vector2 point) => Sight.Contains(point);

    /// <summary>
    /// Moves the point closer to the player character until it hits nobody else: a tap on a person would start a dialogue.
    /// </summary>
    private Vector2 BesidePeople(Vector2 point)
    {
        SceneObject[] others = [.. Stage.Scenes.Append(Stage.Persistent).SelectMany(static scene => scene.Roots).Where(IsSomebodyElse)];
        Vector2 back = Vector2.Normalize(GLOBAL.Player.Position - point) * 0.5f;
        while (others.Any(other => IsOn(other.Position))) point += back;
        return point;

        bool IsOn(Vector3 feet) => MathF.Abs(point.X - feet.X) < 0.9f && point.Y > feet.Y - 0.1f && point.Y < feet.Y + 5.5f;
        static bool IsSomebodyElse(SceneObject thing) =>
            thing.IsActive && thing != GLOBAL.Player.SceneObject && thing.Get<ActorObject>() is not null;
    }

    private void Lift(string thing)
    {
        _hand.PointAt(See<Widget>(thing)).Press().PointAt(Stage.Input.Pointer - new Vector2(0, 50));
        Wait(seconds: 0.2f);
    }

    /// <summary>The part of the world that can be tapped. The item bar covers its lower edge, unless it is hidden.</summary>
    private Rect Sight
    {
        get
        {
            Rect view = Stage.World.View.Area.Inset(1);
            float bagEdge = Stage.World.View.ToWorld(Vector2.Transform(Vector2.Zero, Stage.Canvases.Find("atHand")!.ToWindow)).Y + 0.1f;
            float hidden = MathF.Max(0, bagEdge - view.Y);
            return new Rect(view.X, view.Y + hidden, view.Width, view.Height - hidden);
        }
    }

    private Play WhenOpen(SceneData place) =>
        place.schedule is { } week && !week.IsOpenNow(out TimeSchedule.Entry today) && Time.Now.IsBefore(today.open)
            ? At($"{today.open}")
            : this;

    private Play Check()
    {
        Assert.Empty(_quiet.Faults);
        return this;
    }
}
