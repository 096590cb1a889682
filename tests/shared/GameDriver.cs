using System.Numerics;
using actor;
using core;
using cutscene;
using dialog;
using environment;
using flows;
using pawn;
using rules;
using save;
using time;
using tovarine.util;
using userInterface;

namespace shared;

/// <summary>
/// Plays the real game through pointer and keyboard, as fast as possible, with a data folder of its own. Widgets are found by their
/// names, and most methods wait until they can be used. Any error that the game logs fails the test.
/// </summary>
public sealed class GameDriver : IDisposable
{
    // Distance to a point at which the player character has reached it, in world units.
    private const float ArrivalDistance = 0.7f;

    // Distance within which two clicks can belong to a double click. Generous.
    private const float DoubleClickPixels = 50;

    // Enough to walk from one end of a place to the other.
    private const int MaxTaps = 20;

    // More than any dialogue has.
    private const int MaxDialogPages = 60;

    // Buttons that continue the game when there is no answer to choose, the topmost first.
    private static readonly string[] s_continueButtons = ["ok", "talk", "story"];

    private readonly TestStage _testStage;
    private readonly InputSimulator _input;
    private IReadOnlyList<string> _choices = [];

    // Canvas of the widget that was tapped last, or null if that was a point in the world.
    private Canvas? _lastTappedCanvas;

    /// <param name="seed">Seed of the random numbers.</param>
    /// <param name="contentFolder">A content folder to use instead of the game's own.</param>
    public GameDriver(int seed = 1, string? contentFolder = null)
    {
        _testStage = new TestStage(seed, contentFolder) { IsRendering = false };
        _input = new InputSimulator(_testStage);
        Booting.Start(_testStage.Stage);
    }

    public Stage Stage => _testStage.Stage;

    /// <summary>Renders all frames from now on. By default nothing is rendered, which is faster.</summary>
    public GameDriver EnableRendering()
    {
        _testStage.IsRendering = true;
        return this;
    }

    /// <summary>Quits the game and starts it again with the same data folder.</summary>
    public GameDriver Restart()
    {
        _testStage.Restart();
        Booting.Start(_testStage.Stage);
        return CheckErrors();
    }

    /// <summary>Whether the player could use the widget now.</summary>
    public bool CanUse(string name) => _testStage.CanUse(name);

    /// <summary>Whether a pop-up asks a yes/no question, such as before a saved game is replaced.</summary>
    public bool IsConfirmationOpen => CanUse("yes");

    /// <summary>Whether the HUD of the village is usable, which means that the player can walk about.</summary>
    public bool IsInVillage => _testStage.IsInVillage;

    /// <summary>Waits until the player can use the widget.</summary>
    public T WaitFor<T>(string name) where T : Widget
    {
        _testStage.StepUntil(() => CanUse(name) || _testStage.LoggedErrors.Count > 0);
        CheckErrors();
        return Assert.IsAssignableFrom<T>(Stage.Canvases.Find(name));
    }

    public GameDriver Tap(string name)
    {
        _input.Tap(WaitUntilStill(WaitFor<Widget>(name)));
        return CheckErrors();
    }

    /// <summary>Taps a drop target, which isn't a button. It has to be visible already.</summary>
    public GameDriver TapDropTarget(string name)
    {
        _input.Tap(Stage.Canvases.Find(name)!);
        return CheckErrors();
    }

    /// <summary>Double-clicks. The second click may hit what the first one has opened.</summary>
    public GameDriver DoubleTap(string name)
    {
        _input.Tap(WaitUntilStill(WaitFor<Widget>(name)));
        Stage.Input.Press(isDouble: true);
        _input.Release();
        return CheckErrors();
    }

    /// <summary>Presses the widget for a second.</summary>
    public GameDriver LongPress(string name)
    {
        _input.PointAt(WaitUntilStill(WaitFor<Widget>(name))).Press();
        Wait(seconds: 1);
        _input.Release();
        return CheckErrors();
    }

    /// <summary>Drags an item to an element, which may appear only during the drag.</summary>
    public GameDriver Drag(string item, string target)
    {
        BeginDrag(item);
        _input.PointAt(Stage.Canvases.Find(target)!).Release();
        return CheckErrors();
    }

    /// <summary>Drags an item to a point in the world.</summary>
    public GameDriver Drag(string item, Vector2 point)
    {
        BeginDrag(item);
        _input.PointAt(Stage.World.View.ToPixels(point)).Release();
        return CheckErrors();
    }

    /// <summary>Clicks a slider: 0 is its left end, 1 its right one.</summary>
    public GameDriver SetSlider(string name, float fraction)
    {
        Slider slider = WaitFor<Slider>(name);
        _input.PointAt(Vector2.Transform(slider.Size * new Vector2(fraction, 0.5f), slider.ToWindow)).Press().Release();
        return CheckErrors();
    }

    /// <summary>Turns the wheel over a list until the widget is visible in it.</summary>
    public GameDriver ScrollTo(string name, string listName)
    {
        WaitUntil(() => Stage.Canvases.Find(listName) is not null);
        Element listElement = Stage.Canvases.Find(listName)!;
        _input.PointAt(listElement);
        for (int turns = 0; !IsInView(); turns++)
        {
            Assert.True(turns < 200, $"There is no {name} among the {listName}.");
            _input.Scroll(-1);
            Wait(seconds: 0.2f);
        }
        return this;

        bool IsInView() =>
            CanUse(name) && new Rect(default, listElement.Size).Contains(listElement.FromWindow(CenterOf(Stage.Canvases.Find(name)!)));
    }

    /// <summary>Types into the focused text field, in place of its text.</summary>
    public GameDriver Type(string text)
    {
        _input.PressKeyCombination(Key.Control, Key.A).Type(text);
        return CheckErrors();
    }

    public GameDriver PressKeys(params ReadOnlySpan<Key> keys)
    {
        _input.PressKeys(keys);
        return CheckErrors();
    }

    /// <summary>Holds a key down until <see cref="ReleaseKey"/>. Time passes only with <see cref="Wait"/>.</summary>
    public GameDriver HoldKey(Key key)
    {
        Stage.Input.KeyDown(key);
        return this;
    }

    public GameDriver ReleaseKey(Key key)
    {
        Stage.Input.KeyUp(key);
        return this;
    }

    /// <summary>Moves the pointer to a position in the window.</summary>
    public GameDriver MovePointer(Vector2 pixels)
    {
        Stage.Input.MovePointer(pixels);
        return this;
    }

    /// <summary>Holds the pointer down until <see cref="ReleasePointer"/>. Time passes only with <see cref="Wait"/>.</summary>
    public GameDriver PressPointer()
    {
        Stage.Input.Press();
        return this;
    }

    public GameDriver ReleasePointer()
    {
        Stage.Input.Release();
        return this;
    }

    /// <summary>Begins a new game, in the mother's house at six in the morning.</summary>
    public GameDriver BeginGame(string name = "Ayu") => Tap("newGame").Type(name).Tap("ok").WaitForVillage().Wait(seconds: 0.5f);

    /// <summary>Waits until the player can walk about again, as after a panel, a mini-game or a night.</summary>
    public GameDriver WaitForVillage() => WaitUntil(() => IsInVillage);

    /// <summary>Sets a fact of <c>content/facts/App.json</c>. These facts last for the whole game.</summary>
    public GameDriver SetFact(string name, int value)
    {
        Fact fact = GLOBAL.AppBlackboard[name] ?? throw new ArgumentException($"There is no fact {name}.");
        fact.Encounter = value;
        return CheckErrors();
    }

    /// <summary>Enables cutscenes, which are off in tests by default, and checks their music.</summary>
    public GameDriver EnableCutscenes()
    {
        WaitFor<Widget>("newGame");
        Stage.Persistent.Add("Music checker").Add(new CutsceneMusicChecker());
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        SystemLocator.DialogSystem.Presenter.ChoicesShown += (_, choiceSet) =>
            _choices = [.. choiceSet.Choices.Select(static choice => choice.Text)];
        return this;
    }

    /// <summary>
    /// Continues dialogues and closes notes until the condition holds. After <see cref="EnableCutscenes"/> it also answers questions,
    /// always with the answer of this index, or the last one if there are fewer.
    /// </summary>
    public GameDriver ContinueUntil(Func<bool> condition, int answer = 0)
    {
        for (int turns = 0; !condition(); turns++)
        {
            Assert.True(turns < 2000, "The condition was not met in time.");
            int index = Math.Min(answer, _choices.Count - 1);
            string? choice = index < 0 ? null : _choices[index];
            if (choice is not null && CanUse(choice))
            {
                Wait(seconds: 0.4f).Tap(choice);
                _choices = [];
            }
            else if (Array.Find(s_continueButtons, CanUse) is { } button)
            {
                Tap(button);
            }
            Wait(seconds: 0.1f);
        }
        return this;
    }

    /// <summary>Sets the clock to an hour of the same day.</summary>
    public GameDriver SetTime(string time)
    {
        SystemLocator.GameClock.Set(Time.Parse(time), Date.Now);
        return CheckErrors();
    }

    /// <summary>Sets the clock to the minute before the villager sets out for a place of the day: 1 is the first one.</summary>
    public GameDriver SetTimeBeforeDeparture(WorldNpcActor villager, int placeNumber)
    {
        int minutes = ScheduleOf(villager)[placeNumber - 1].time.TotalMinutes() - 1;
        return SetTime($"{minutes / 60:00}:{minutes % 60:00}");
    }

    /// <summary>Puts the player character to the left of a point, such as a villager's position, without walking there.</summary>
    public GameDriver StandBeside(Vector2 point, float distance = 2)
    {
        GLOBAL.Player.Position = point - new Vector2(distance, 0);
        return this;
    }

    /// <summary>Walks to a point by taps on the ground. A long distance takes several.</summary>
    public GameDriver WalkTo(Vector2 point)
    {
        for (int taps = 0; taps < MaxTaps && Vector2.Distance(GLOBAL.Player.Position, point) > ArrivalDistance; taps++)
        {
            WalkTowards(point);
        }
        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, point), 0, ArrivalDistance);
        return this;
    }

    /// <summary>Taps the ground towards a point, as far away as is visible.</summary>
    public GameDriver WalkTowards(Vector2 point)
    {
        Vector2 target = Vector2.Clamp(point, TappableArea.Corner, TappableArea.Corner + TappableArea.Size);
        // At the edge of the visible area there may be an exit.
        if (MathF.Abs(point.X - target.X) > ArrivalDistance) target.X += 2 * MathF.Sign(GLOBAL.Player.Position.X - target.X);
        return TapWorld(AvoidPeople(target)).WaitUntilStanding();
    }

    /// <summary>Whether the point can be tapped without walking closer.</summary>
    public bool CanTap(Vector2 point) => TappableArea.Contains(point);

    /// <summary>Taps a villager, and waits until the player character has walked up to him.</summary>
    public GameDriver TapVillager(string name)
    {
        WorldNpcActor villager = Villager(name);
        for (int taps = 0; taps < MaxTaps && !CanTap(FaceOf(villager)); taps++) WalkTowards(villager.Position);
        return TapWorld(FaceOf(villager)).WaitUntilStanding();
    }

    /// <summary>Finds a place by its short name, such as "Warteg", which the methods below use, too.</summary>
    public SceneData Place(string name) => Stage.Content.Get<SceneData>("so_Scene - " + name);

    /// <summary>Taps a place on the map in the phone.</summary>
    public GameDriver TapOnMap(string place) => Tap(Place(place).name);

    /// <summary>Walks to the door of a neighbouring place and taps it.</summary>
    public GameDriver TapDoor(string place)
    {
        SceneObject gate = Gate(place);
        WalkTo(gate.Get<SceneGate>()!.SpawnPosition);
        return gate.IsDestroyed ? this : TapWorld(CenterOf(gate)); // the last step may have led inside
    }

    /// <summary>
    /// Goes through the door to a neighbouring place. If that is still closed, the clock moves to its opening hour.
    /// </summary>
    public GameDriver GoTo(string place) => EnsureOpen(Place(place)).TapDoor(place).WaitForArrival(place);

    /// <summary>Travels to any place, however far it is. If that is still closed, the clock moves to its opening hour.</summary>
    public GameDriver FastTravelTo(string place) => FastTravelTo(Place(place));

    public GameDriver FastTravelTo(SceneData place)
    {
        EnsureOpen(place);
        GLOBAL.App.FastTravel(place);
        return WaitForArrival(place);
    }

    /// <summary>Waits until the player can walk about in the place.</summary>
    public GameDriver WaitForArrival(string place) => WaitForArrival(Place(place));

    public GameDriver WaitForArrival(SceneData place)
    {
        _testStage.StepUntil(() => GLOBAL.CurrentScene == place || _testStage.LoggedErrors.Count > 0);
        return Wait(seconds: 2);
    }

    /// <summary>Sleeps in the bed of the current place until the morning, without saving.</summary>
    public GameDriver Sleep() => TapBed().ConfirmSleep();

    /// <summary>Chooses to sleep after a tap on the bed, and confirms all questions.</summary>
    public GameDriver ConfirmSleep()
    {
        Tap("Tidur");
        while (IsConfirmationOpen) Tap("yes");
        return Wait(seconds: 3);
    }

    public GameDriver TapBed() =>
        TapWorld(CenterOf(Stage.Scenes.SelectMany(scene => scene.Roots).Single(sceneObject => sceneObject.Name == "Bed")));

    /// <summary>
    /// Opens the question whether to quit the game, and checks that the state doesn't change until it is answered.
    /// </summary>
    public GameDriver CheckQuitQuestionPauses(Func<float> state)
    {
        Stage.Platform.RequestQuit();
        WaitFor<Widget>("no");
        Wait(seconds: 0.1f);
        float before = state();
        Wait(seconds: 20);
        Assert.Equal(before, state());
        Tap("no").Wait(seconds: 0.5f);
        Assert.NotEqual(before, state());
        return this;
    }

    public GameDriver Save(string slot)
    {
        var request = SaveGameRequest.SaveRoutine(Enum.Parse<UserFileType>(slot), sleep: false, forceOpen: false);
        RoutineInstance coroutine = RoutineRunner.Run(request, "Save request");
        return Tap("input").Type("Hidupku").Tap("ok").WaitUntil(() => coroutine.IsComplete);
    }

    /// <summary>Loads a saved game from the main menu.</summary>
    public GameDriver Load(string slot) => Tap("loadGame").Tap(slot).WaitForVillage();

    /// <summary>Reads the dialogue to its end, and returns its first page.</summary>
    public string ReadDialog()
    {
        WaitFor<Widget>("talk");
        string firstPage = ((SpeechBox)Stage.Canvases.Find("speech")!).Page;
        while (CanUse("talk")) Tap("talk");
        return firstPage;
    }

    /// <summary>Continues the dialogue until it has ended, with the first answer to each question.</summary>
    public GameDriver FinishDialog()
    {
        for (int pages = 0; SystemLocator.DialogSystem.Presenter.IsSpeaking; pages++)
        {
            Assert.True(pages < MaxDialogPages, "The dialogue does not end.");
            PressKeys(Key.D1).PressKeys(Key.Space).Wait(seconds: 0.3f); // answers, or turns the page
        }
        return this;
    }

    /// <summary>The text of the open pop-up.</summary>
    public string PopUpText => TextOf("message");

    /// <summary>What the shopkeeper, teacher or employer says in the open panel.</summary>
    public string KeeperText => TextOf("keeperSays");

    /// <summary>The last text that has risen over the player character's head.</summary>
    public string FloatingText => TextOf("overHead");

    /// <summary>The text of the current notification.</summary>
    public string NotificationText => Stage.Canvases.Find("notification")!.Children.OfType<Label>().Single().Text;

    public GameDriver TapWorld(Vector2 point)
    {
        _lastTappedCanvas = null;
        _input.PointAt(Stage.World.View.ToPixels(point)).Press().Release();
        return CheckErrors();
    }

    /// <summary>Waits until the player character stands still.</summary>
    public GameDriver WaitUntilStanding()
    {
        do Wait(seconds: 0.1f);
        while (GLOBAL.Player.Locomotion?.Velocity is { } velocity && velocity != Vector2.Zero);
        return this;
    }

    public static WorldNpcActor Villager(string name) =>
        SystemLocator.ActorSystem.worldActors.Single(villager => villager.Data.name == name);

    /// <summary>The villager's schedule for today.</summary>
    public static ScheduleEntry[] ScheduleOf(WorldNpcActor villager) =>
        ((NPCData)villager.Data).week.Single(static days => days.Key.HasFlag(Date.Now.GetWeekday().ToFlag())).Value;

    /// <summary>Unlocks all villagers, also those whom only a cutscene brings.</summary>
    public GameDriver UnlockAllVillagers()
    {
        foreach (WorldNpcActor villager in SystemLocator.ActorSystem.worldActors) SystemLocator.ActorSystem.UnlockActor(villager.Data);
        return this;
    }

    /// <summary>Enables cutscenes that a quest or dialogue registers. All others count as seen.</summary>
    public GameDriver EnableRegisteredCutscenes()
    {
        foreach (CutsceneGraph completed in Stage.Content.All<CutsceneGraph>()
            .Where(static cutscene => cutscene.Script is { NeedsRegistration: false }))
        {
            SystemLocator.CutsceneSystem.SetComplete(completed, Date.DayOne);
        }
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        return this;
    }

    /// <summary>The point where a villager is tapped, also behind a counter.</summary>
    public static Vector2 FaceOf(WorldNpcActor villager) => villager.Position + new Vector2(0, 3);

    /// <summary>The door that leads from the current place to this one.</summary>
    public SceneObject Gate(string place) =>
        SystemLocator.EnvironmentSystem.GetGate(Place(place))?.Object
        ?? throw new ArgumentException($"No door leads from {GLOBAL.CurrentScene} to {place}.");

    /// <summary>The point where a door or an object is tapped.</summary>
    public static Vector2 CenterOf(SceneObject sceneObject) =>
        new Vector2(sceneObject.Position.X, sceneObject.Position.Y) + ((Shape.Box)sceneObject.Get<Sprite>()!.TouchShape!).Center;

    public GameDriver Wait(float seconds)
    {
        _testStage.Play(seconds);
        return CheckErrors();
    }

    /// <summary>Plays until the condition holds. It may depend on background work.</summary>
    public GameDriver WaitUntil(Func<bool> condition)
    {
        _testStage.StepUntil(() => condition() || _testStage.LoggedErrors.Count > 0);
        return CheckErrors();
    }

    /// <summary>Starts a flow, such as a night or a mini-game, as soon as no other one is running.</summary>
    /// <param name="tryStart">Called in each frame until it returns true.</param>
    public GameDriver StartFlow(Func<bool> tryStart)
    {
        _testStage.StartFlow(tryStart);
        return CheckErrors();
    }

    /// <summary>Leaves the game without saving.</summary>
    public GameDriver ReturnToMainMenu() => StartFlow(GLOBAL.App.ToMainMenu);

    public void Dispose() => _testStage.Dispose();

    private string TextOf(string label) => ((Label)Stage.Canvases.Find(label)!).Text;

    private static Vector2 CenterOf(Element element) => Vector2.Transform(element.Size / 2, element.ToWindow);

    /// <summary>Waits until the widget stands still, as its window may be opening.</summary>
    private Widget WaitUntilStill(Widget widget)
    {
        Matrix3x2 before = default;
        for (int frames = 0; frames < 30 && widget.ToWindow != before; frames++)
        {
            before = widget.ToWindow;
            _testStage.Step();
        }
        // What opens under the pointer ignores clicks for a moment: they may belong to a double click.
        bool hasOpenedUnderPointer =
            widget.Canvas != _lastTappedCanvas && Vector2.Distance(CenterOf(widget), Stage.Input.Pointer) < DoubleClickPixels;
        if (hasOpenedUnderPointer) Wait(seconds: 0.5f);
        _lastTappedCanvas = widget.Canvas;
        return widget;
    }

    /// <summary>
    /// Moves the point closer to the player character until it hits nobody else: a tap on a person would start a dialogue.
    /// </summary>
    private Vector2 AvoidPeople(Vector2 point)
    {
        SceneObject[] people = [.. Stage.Scenes.Append(Stage.Persistent).SelectMany(static scene => scene.Roots).Where(IsOtherPerson)];
        Vector2 step = Vector2.Normalize(GLOBAL.Player.Position - point) * 0.5f;
        while (people.Any(person => IsOnPerson(person.Position))) point += step;
        return point;

        // A little more than the size of a person.
        bool IsOnPerson(Vector3 feet) => MathF.Abs(point.X - feet.X) < 0.9f && point.Y > feet.Y - 0.1f && point.Y < feet.Y + 5.5f;
        static bool IsOtherPerson(SceneObject sceneObject) =>
            sceneObject.IsActive && sceneObject != GLOBAL.Player.SceneObject && sceneObject.Get<ActorObject>() is not null;
    }

    private void BeginDrag(string item)
    {
        _input.PointAt(WaitFor<Widget>(item)).Press().PointAt(Stage.Input.Pointer - new Vector2(0, 50));
        Wait(seconds: 0.2f);
    }

    /// <summary>The part of the world that can be tapped. The item bar covers its lower edge, unless it is hidden.</summary>
    private Rect TappableArea
    {
        get
        {
            Rect view = Stage.World.View.Area.Inset(1);
            Vector2 barCorner = Vector2.Transform(Vector2.Zero, Stage.Canvases.Find("floatingItemBar")!.ToWindow);
            float hiddenHeight = MathF.Max(0, Stage.World.View.ToWorld(barCorner).Y + 0.1f - view.Y);
            return new Rect(view.X, view.Y + hiddenHeight, view.Width, view.Height - hiddenHeight);
        }
    }

    private GameDriver EnsureOpen(SceneData place) =>
        place.schedule is { } week && !week.IsOpenNow(out TimeSchedule.Entry today) && Time.Now.IsBefore(today.open)
            ? SetTime($"{today.open}")
            : this;

    private GameDriver CheckErrors()
    {
        Assert.Empty(_testStage.LoggedErrors);
        return this;
    }
}
