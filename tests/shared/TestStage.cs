namespace shared;

/// <summary>A stage without a window, with a data folder of its own. It collects the errors that are logged.</summary>
public sealed class TestStage : IDisposable
{
    public static readonly string GameContentFolder = Path.Combine(AppContext.BaseDirectory, "content");

    private const int FramesBetweenPauses = 64;

    // The longest wait, for half a day in the village, takes two seconds with eight test programs side by side.
    private const int TimeoutSeconds = 30;

    private readonly int _seed;
    private readonly string _contentFolder;
    private readonly TimeProvider _clock;
    private readonly Func<string, string?> _readSetting;

    public TestStage(int seed = 1, string? contentFolder = null, TimeProvider? clock = null, Func<string, string?>? readSetting = null)
    {
        _seed = seed;
        _contentFolder = contentFolder ?? GameContentFolder;
        _clock = clock ?? TimeProvider.System;
        // The environment variables of this computer may name a real server. Cutscenes are off, because they would interrupt the
        // tests.
        _readSetting = readSetting ?? (static name => name == "PELUNDI_STORY" ? "off" : null);
        Stage = CreateStage();
    }

    public Stage Stage { get; private set; }
    public string Folder { get; } = Directory.CreateTempSubdirectory("pelundi-test-").FullName;
    public List<LogLine> LoggedErrors { get; } = [];
    public bool HasNetwork { get; set; } = true;

    /// <summary>Whether frames are rendered. Without it, the stage runs faster.</summary>
    public bool IsRendering { get; set; } = true;

    /// <summary>Quits the game and starts it again with the same data folder.</summary>
    public void Restart()
    {
        Stage.Dispose();
        Stage = CreateStage();
    }

    public SceneObject Add(string name) => Stage.ActiveScene.Add(name);
    public void Step(float seconds = 1 / 60f) => Stage.Step(seconds, IsRendering);

    /// <summary>Whether the player could use a widget of this name now.</summary>
    public bool CanUse(string name) => Stage.Canvases.Find(name) is Widget widget && Stage.Canvases.CanReach(widget);

    /// <summary>Plays for a time at 60 frames per second of game time, as fast as possible.</summary>
    public void Play(float seconds)
    {
        for (int frames = (int)MathF.Round(seconds * 60); frames > 0; frames--) Step();
    }

    /// <summary>
    /// Plays until the condition holds. The limit is in real time, because the condition may depend on background work.
    /// </summary>
    public void StepUntil(Func<bool> condition)
    {
        long start = TimeProvider.System.GetTimestamp();
        for (int frames = 1; !condition(); frames++)
        {
            Assert.True(TimeProvider.System.GetElapsedTime(start).TotalSeconds < TimeoutSeconds, "The condition was not met in time.");
            Step();
            if (frames % FramesBetweenPauses == 0) YieldToBackgroundWork();
        }
    }

    public void Dispose()
    {
        Stage.Dispose();
        Assert.True(SpinWait.SpinUntil(TryDelete, TimeSpan.FromSeconds(10)), $"{Folder} could not be deleted.");
    }

    /// <summary>Disposes the stage, and fails the test if an error was logged.</summary>
    public void DisposeAndCheckErrors()
    {
        Dispose();
        Assert.Empty(LoggedErrors);
    }

    /// <summary>Gives background work a millisecond of processor time.</summary>
    private static void YieldToBackgroundWork() => SpinWait.SpinUntil(static () => false, millisecondsTimeout: 1);

    /// <summary>False while a file in the folder is still being written.</summary>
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

    private Stage CreateStage()
    {
        var stage = new Stage(new Platform
        {
            DataFolder = Folder,
            ContentFolder = _contentFolder,
            Seed = _seed,
            IsSynchronous = true,
            Clock = _clock,
            Setting = _readSetting,
            HasNetwork = () => HasNetwork,
        });
        stage.Log.Written += line =>
        {
            if (line.Kind is not (LogKind.Message or LogKind.Warning)) LoggedErrors.Add(line);
        };
        return stage;
    }
}
