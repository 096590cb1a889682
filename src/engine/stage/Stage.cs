namespace engine;

/// <summary>
/// Root of the engine and its game loop: owns scenes, coroutines, tweens, input, sound and the draw list. The window calls
/// <see cref="Step"/> sixty times a second; a test calls it as often and as fast as it likes. Start reading here, then
/// <see cref="SceneObject"/> and <see cref="Component"/>.
/// </summary>
public sealed class Stage : IDisposable
{
    /// <summary>Length of a fixed step, for physics and walking.</summary>
    public const float FixedSeconds = 0.02f;

    // Limits how much is caught up after a long hitch, such as a laptop waking up.
    private const int MaxFixedStepsPerFrame = 10;

    private readonly FrameSynchronizationContext _synchronizationContext;
    private readonly ComponentUpdater _updater;
    private readonly List<Scene> _scenes = [];
    private float _accumulatedSeconds;

    public Stage(Platform platform)
    {
        Platform = platform;
        _synchronizationContext = new FrameSynchronizationContext(platform.IsSynchronous);
        Log = platform.Log;
        Random = new RandomSource(platform.Seed);
        CosmeticRandom = new RandomSource(platform.Seed);
        Coroutines = new CoroutineRunner(Log);
        Tweens = new TweenRunner(Log);
        _updater = new ComponentUpdater(Log);
        Input = new Input(this);
        Physics = new PhysicsWorld();
        Pictures = new PictureStore(platform);
        TextResources = new TextResources(platform);
        World = new World(this);
        Canvases = new Canvases(this);
        Sounds = new Sounds(platform);
        Content = new ContentStore(platform.ContentFolder, Log)
            .File(Pictures.Get, static picture => picture.IsPlaceholder)
            .File(Sounds.Get, static sound => sound.IsBroken);
        Persistent = new Scene(this, "Persistent");
        ActiveScene = Persistent;
        Current = this;
    }

    /// <summary>The running stage, for the game's static services. Engine code must not use it.</summary>
    public static Stage Current { get; private set; } = null!;

    /// <summary>Platform services: folders, the log, devices.</summary>
    public Platform Platform { get; }
    public Log Log { get; }
    public RandomSource Random { get; }

    /// <summary>
    /// Random numbers for effects that are only seen or heard, such as blinking. Separate, so that they can't change the course
    /// of the game.
    /// </summary>
    public RandomSource CosmeticRandom { get; }

    public TweenRunner Tweens { get; }
    public Input Input { get; }
    public PhysicsWorld Physics { get; }
    public PictureStore Pictures { get; }
    public TextResources TextResources { get; }
    public Sounds Sounds { get; }

    /// <summary>Authored game data.</summary>
    public ContentStore Content { get; }

    /// <summary>Camera, drawing and hit testing for the objects in the scenes.</summary>
    public World World { get; }

    /// <summary>The UI canvases above the world.</summary>
    public Canvases Canvases { get; }

    /// <summary>Everything that the last drawn frame shows.</summary>
    public Frame Frame { get; } = new();

    /// <summary>A scene that is never unloaded. Its objects survive every scene change.</summary>
    public Scene Persistent { get; }

    /// <summary>The scene for new objects, unless another one is named.</summary>
    public Scene ActiveScene { get; private set; }
    public IReadOnlyList<Scene> Scenes => _scenes;

    /// <summary>Game time in seconds since the stage was created.</summary>
    public double Now { get; private set; }

    /// <summary>Pauses game time while the player uses another window.</summary>
    public bool IsSuspended { get; set; }

    /// <summary>Length of this frame in seconds; during a fixed update, 0.02 s.</summary>
    public float DeltaSeconds { get; private set; }

    internal CoroutineRunner Coroutines { get; }

    /// <summary>Restarts <see cref="Random"/> and the fixed steps, so that a seeded game plays the same each time.</summary>
    public void Reseed()
    {
        Random.Reseed();
        _accumulatedSeconds = 0; // a remainder would shift all fixed steps
    }

    public Scene AddScene(string name)
    {
        var scene = new Scene(this, name);
        _scenes.Add(scene);
        return scene;
    }

    public void Activate(Scene scene) => ActiveScene = scene;

    /// <summary>Runs one frame. Never reads the system clock.</summary>
    /// <param name="seconds">Length of the frame.</param>
    /// <param name="isDrawn">Whether to draw the frame. Drawing is more than half of the work.</param>
    public void Step(float seconds, bool isDrawn = true)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(seconds);
        using var _ = _synchronizationContext.Enter();
        if (IsSuspended) seconds = 0;
        Now += seconds;
        DeltaSeconds = seconds;

        Coroutines.BeginFrame();
        Pictures.BeginFrame();
        _synchronizationContext.RunContinuations(Log);
        Input.DispatchQueuedEvents(seconds);
        StepFixed(seconds);
        _updater.Update();
        Coroutines.Advance(seconds);
        Tweens.Advance(seconds);
        Coroutines.AdvanceEndOfFrame();
        _updater.DestroyScheduled();
        Sounds.Advance(seconds, IsSuspended);
        Platform.Advance(seconds);
        World.UpdateView(seconds);
        Canvases.LayOut();
        if (isDrawn) Draw();
    }

    public void Dispose()
    {
        using var _ = _synchronizationContext.Enter();
        Platform.End();
        foreach (Scene scene in _scenes.ToArray()) scene.Unload();
        Persistent.Unload();
        Sounds.StopVoices();
        TextResources.Dispose();
        Platform.Close();
    }

    internal void AddComponent(Component component) => _updater.Add(component);
    internal void RemoveComponent(Component component) => _updater.Remove(component);
    internal void DestroyLater(SceneObject sceneObject) => _updater.DestroyLater(sceneObject);

    internal void Remove(Scene scene)
    {
        _scenes.Remove(scene);
        if (ActiveScene == scene) ActiveScene = _scenes.LastOrDefault() ?? Persistent;
    }

    private void StepFixed(float seconds)
    {
        _accumulatedSeconds = Math.Min(_accumulatedSeconds + seconds, MaxFixedStepsPerFrame * FixedSeconds);
        DeltaSeconds = FixedSeconds;
        Physics.BeginSteps();
        while (_accumulatedSeconds >= FixedSeconds)
        {
            _accumulatedSeconds -= FixedSeconds;
            _updater.FixedUpdate();
            Physics.Step(FixedSeconds);
        }
        Physics.EndSteps(_accumulatedSeconds / FixedSeconds);
        DeltaSeconds = seconds;
    }

    private void Draw()
    {
        Frame.Clear();
        bool hasGlyphs = !TextResources.ClearIfTooLarge();
        World.Draw(Frame);
        Canvases.Draw(Frame);
        // Without its glyphs, the previous screen can't stay visible until missing pictures have arrived.
        if (Frame.TryShowScreen(canWait: hasGlyphs)) Pictures.ShownFrame = Pictures.CurrentFrame;
        Frame.UpdateBlur(DeltaSeconds);
    }
}
