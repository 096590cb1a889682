namespace engine.tests;

/// <summary>A stage without a window, on a data folder of its own. It keeps what went wrong.</summary>
public sealed class QuietStage : IDisposable
{
    public QuietStage(int seed = 1)
    {
        Folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;
        Stage = new Stage(new Machine { DataFolder = Folder, Seed = seed });
        Stage.Log.Written += line =>
        {
            if (line.Kind is not (LogKind.Message or LogKind.Warning)) Faults.Add(line);
        };
    }

    public Stage Stage { get; }
    public string Folder { get; }
    public List<LogLine> Faults { get; } = [];

    public SceneObject Add(string name) => Stage.ActiveScene.Add(name);
    public void Step(float seconds = 1 / 60f) => Stage.Step(seconds);

    /// <summary>Plays on, sixty frames a second, as fast as it can.</summary>
    public void Play(float seconds)
    {
        for (int frames = (int)MathF.Round(seconds * 60); frames > 0; frames--) Step();
    }

    /// <summary>Plays on until background work has brought its answer; fails after ten real seconds.</summary>
    public void StepUntil(Func<bool> done)
    {
        long start = TimeProvider.System.GetTimestamp();
        while (!done())
        {
            Assert.True(TimeProvider.System.GetElapsedTime(start).TotalSeconds < 10, "It never came.");
            Step();
            Thread.Yield();
        }
    }

    public void Dispose()
    {
        Stage.Dispose();
        Directory.Delete(Folder, recursive: true);
    }
}
