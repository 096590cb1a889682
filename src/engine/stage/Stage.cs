namespace engine;

/// <summary>
/// Everything that plays: scenes and their objects, routines, tweens, input, sound and what is to be drawn.
/// The window calls <see cref="Step"/> sixty times a second; a test calls it as often and as fast as it likes.
/// Start reading here, then <see cref="SceneObject"/> and <see cref="Component"/>.
/// </summary>
public sealed class Stage : IDisposable
{
    /// <summary>How much time passes between two moves of bodies and walkers.</summary>
    public const float FixedSeconds = 0.02f;

    // A long hitch (a laptop waking up) must not be caught up with in hundreds of fixed steps.
    private const int MostFixedStepsInOneStep = 10;

    private readonly FrameThread _thread;
    private readonly Lineup _lineup;
    private readonly List<Scene> _scenes = [];
    private float _unspentSeconds;

    public Stage(Machine machine)
    {
        Machine = machine;
        _thread = new FrameThread(machine.IsPatient);
        Log = machine.Log;
        (Chance, Whims) = (new Chance(machine.Seed), new Chance(machine.Seed));
        Routines = new RoutineRunner(Log);
        Tweens = new TweenRunner(Log);
        _lineup = new Lineup(Log);
        Input = new Input(this);
        Bodies = new Bodies();
        Pictures = new PictureStore(machine);
        Texts = new Texts(machine);
        World = new World(this);
        Canvases = new Canvases(this);
        Sounds = new Sounds(machine);
        Content = new ContentStore(machine.ContentFolder, Log)
            .File(Pictures.Get, static picture => picture.IsStandIn)
            .File(Sounds.Get, static sound => sound.IsBroken);
        Persistent = new Scene(this, "Persistent");
        ActiveScene = Persistent;
        Current = this;
    }

    /// <summary>
    /// The stage that the running game plays on: its static services reach the engine here. The engine itself never does.
    /// </summary>
    public static Stage Current { get; private set; } = null!;

    /// <summary>What only the machine can do: folders, the log, devices.</summary>
    public Machine Machine { get; }
    public Log Log { get; }
    public Chance Chance { get; }

    /// <summary>Decides what is only seen or heard, such as when somebody blinks: it must not change what happens to her.</summary>
    public Chance Whims { get; }

    public TweenRunner Tweens { get; }
    public Input Input { get; }
    public Bodies Bodies { get; }
    public PictureStore Pictures { get; }
    public Texts Texts { get; }
    public Sounds Sounds { get; }

    /// <summary>What authors have written.</summary>
    public ContentStore Content { get; }

    /// <summary>What stands in the scenes and is seen by the camera.</summary>
    public World World { get; }

    /// <summary>The screens that lie over the world.</summary>
    public Canvases Canvases { get; }

    /// <summary>What the last step left to be drawn.</summary>
    public Frame Frame { get; } = new();

    /// <summary>Holds what outlives every change of scene.</summary>
    public Scene Persistent { get; }

    /// <summary>Where new objects go unless another scene is named.</summary>
    public Scene ActiveScene { get; private set; }
    public IReadOnlyList<Scene> Scenes => _scenes;

    /// <summary>Seconds played since the stage was made.</summary>
    public double Now { get; private set; }

    /// <summary>She looks at something else on her computer: until she is back, no time passes here.</summary>
    public bool IsResting { get; set; }

    /// <summary>Seconds that this step stands for; inside a fixed step, its 0.02 s.</summary>
    public float DeltaSeconds { get; private set; }

    internal RoutineRunner Routines { get; }

    /// <summary>With a seed, all that comes is as it was from the start, however long this stage has played.</summary>
    public void BeginAnew()
    {
        Chance.BeginAnew();
        _unspentSeconds = 0; // or everybody would walk in other steps
    }

    /// <summary>Adds an empty scene beside the others.</summary>
    public Scene AddScene(string name)
    {
        var scene = new Scene(this, name);
        _scenes.Add(scene);
        return scene;
    }

    public void Activate(Scene scene) => ActiveScene = scene;

    /// <summary>Plays one frame of the given length. Reads no clock.</summary>
    /// <param name="seconds">How long it is.</param>
    /// <param name="isSeen">Whether anybody looks at it. If not, it is not drawn, which is the greater half of the work.</param>
    public void Step(float seconds, bool isSeen = true)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(seconds);
        using var _ = _thread.Enter();
        if (IsResting) seconds = 0;
        Now += seconds;
        DeltaSeconds = seconds;

        Routines.BeginFrame();
        Pictures.TakeIn();
        _thread.RunContinuations(Log);
        Input.Deliver(seconds);
        StepFixed(seconds);
        _lineup.Update();
        Routines.Advance(seconds);
        Tweens.Advance(seconds);
        Routines.AdvanceEndOfFrame();
        _lineup.Bury();
        Sounds.Advance(seconds, IsResting);
        Machine.Advance(seconds);
        World.Look(seconds);
        Canvases.LayOut();
        if (isSeen) Draw();
    }

    public void Dispose()
    {
        using var _ = _thread.Enter();
        Machine.End();
        foreach (Scene scene in _scenes.ToArray()) scene.Unload();
        Persistent.Unload();
        Sounds.Silence();
        Texts.Dispose();
        Machine.Close();
    }

    internal void Join(Component component) => _lineup.Add(component);
    internal void Leave(Component component) => _lineup.Remove(component);
    internal void BuryLater(SceneObject gone) => _lineup.BuryLater(gone);

    internal void Forget(Scene scene)
    {
        _scenes.Remove(scene);
        if (ActiveScene == scene) ActiveScene = _scenes.LastOrDefault() ?? Persistent;
    }

    private void StepFixed(float seconds)
    {
        _unspentSeconds = Math.Min(_unspentSeconds + seconds, MostFixedStepsInOneStep * FixedSeconds);
        DeltaSeconds = FixedSeconds;
        Bodies.BeginSteps();
        while (_unspentSeconds >= FixedSeconds)
        {
            _unspentSeconds -= FixedSeconds;
            _lineup.FixedUpdate();
            Bodies.Step(FixedSeconds);
        }
        Bodies.EndSteps(_unspentSeconds / FixedSeconds);
        DeltaSeconds = seconds;
    }

    private void Draw()
    {
        Frame.Clear();
        bool hasLetters = !Texts.Tidy();
        World.Draw(Frame);
        Canvases.Draw(Frame);
        if (Frame.ShowScreen(canWait: hasLetters)) Pictures.LastSeen = Pictures.Frame;
        Frame.Focus(DeltaSeconds);
    }
}
