namespace engine.tests;

/// <summary>A stage without a window, on a data folder of its own. It keeps what went wrong.</summary>
public sealed class QuietStage : IDisposable
{
    public static readonly string RealContent = Path.Combine(AppContext.BaseDirectory, "content");

    private const int FramesBetweenPauses = 64;

    // The longest wait, for half a day in the village, takes two of them with eight test programs side by side.
    private const int SecondsToWait = 30;

    private readonly int _seed;
    private readonly string _content;
    private readonly TimeProvider _clock;
    private readonly Func<string, string?> _setting;

    public QuietStage(int seed = 1, string? content = null, TimeProvider? clock = null, Func<string, string?>? setting = null)
    {
        _seed = seed;
        _content = content ?? RealContent;
        _clock = clock ?? TimeProvider.System;
        // Whoever runs the tests may play on a real server, and a story would keep her from what they are about.
        _setting = setting ?? (static name => name == "PELUNDI_STORY" ? "off" : null);
        Stage = Open();
    }

    public Stage Stage { get; private set; }
    public string Folder { get; } = Directory.CreateTempSubdirectory("pelundi-test-").FullName;
    public List<LogLine> Faults { get; } = [];
    public bool HasNetwork { get; set; } = true;

    /// <summary>Whether somebody looks at it. Otherwise nothing is drawn, and time flies.</summary>
    public bool IsWatched { get; set; } = true;

    /// <summary>Ends the game and starts the program anew, on the same data folder.</summary>
    public void Restart()
    {
        Stage.Dispose();
        Stage = Open();
    }

    public SceneObject Add(string name) => Stage.ActiveScene.Add(name);
    public void Step(float seconds = 1 / 60f) => Stage.Step(seconds, IsWatched);

    /// <summary>Whether the player could use a widget of this name now.</summary>
    public bool Has(string name) => Stage.Canvases.Find(name) is Widget widget && Stage.Canvases.CanReach(widget);

    /// <summary>Plays on, sixty frames a second, as fast as it can.</summary>
    public void Play(float seconds)
    {
        for (int frames = (int)MathF.Round(seconds * 60); frames > 0; frames--) Step();
    }

    /// <summary>Plays on until this holds. Background work may have to bring an answer first, so it is real time that runs out.</summary>
    public void StepUntil(Func<bool> done)
    {
        long start = TimeProvider.System.GetTimestamp();
        for (int frames = 1; !done(); frames++)
        {
            Assert.True(TimeProvider.System.GetElapsedTime(start).TotalSeconds < SecondsToWait, "It never came.");
            Step();
            if (frames % FramesBetweenPauses == 0) LetOthersWork();
        }
    }

    public void Dispose()
    {
        Stage.Dispose();
        Assert.True(SpinWait.SpinUntil(TryDelete, TimeSpan.FromSeconds(10)), "Something goes on writing there.");
    }

    /// <summary>Ends it, and fails the test if anything went wrong on it.</summary>
    public void EndWell()
    {
        Dispose();
        Assert.Empty(Faults);
    }

    /// <summary>Whoever steps without a pause takes the processor from the work that he waits for.</summary>
    private static void LetOthersWork() => SpinWait.SpinUntil(static () => false, millisecondsTimeout: 1);

    /// <summary>A file may still be on its way to the disk.</summary>
    private bool TryDelete()
    {
        try
        {
            Directory.Delete(Folder, recursive: true);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    private Stage Open()
    {
        var stage = new Stage(new Machine
        {
            DataFolder = Folder,
            ContentFolder = _content,
            Seed = _seed,
            IsPatient = true,
            Clock = _clock,
            Setting = _setting,
            HasNetwork = () => HasNetwork,
        });
        stage.Log.Written += line =>
        {
            if (line.Kind is not (LogKind.Message or LogKind.Warning)) Faults.Add(line);
        };
        return stage;
    }
}
