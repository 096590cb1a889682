namespace engine.tests;

public sealed class MachineTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;
    private readonly List<LogLine> _said = [];

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Work_that_nobody_waits_for_says_when_it_fails_and_not_when_it_is_called_off()
    {
        var log = new Log();
        log.Written += _said.Add;

        Task.FromException(new IOException("The disk is full.")).LogFailure(log, "saving");
        Task.FromCanceled(new CancellationToken(canceled: true)).LogFailure(log);

        Assert.Equal("saving: IOException: The disk is full.", Assert.Single(_said).Text);
    }

    [Fact]
    public void Preferences_are_there_again_in_the_next_game()
    {
        using (Stage first = Start())
        {
            Preferences old = first.Machine.Preferences;
            old.Set("Music", -6.5f);
            old.Set("Footstep", 0);
            old.Set("isTall", true);
            old.Set("name", "Ayu");
        }

        using Stage second = Start();
        Preferences kept = second.Machine.Preferences;
        Assert.Equal(-6.5f, kept.Get("Music", -12f));
        Assert.Equal(0, kept.Get("Footstep", 1));
        Assert.True(kept.Get("isTall", false));
        Assert.Equal("Ayu", kept.Get("name", ""));
        Assert.Equal(-12f, kept.Get("SFX", -12f));
        Assert.Equal(-12f, kept.Get("name", -12f)); // a text is no number
    }

    [Fact]
    public void Preferences_reach_the_file_soon_after_a_change()
    {
        using Stage stage = Start();
        stage.Machine.Preferences.Set("Music", -3);
        string file = Path.Combine(_folder, "preferences.json");

        stage.Step(0.4f);
        Assert.False(File.Exists(file));
        stage.Step(0.4f);

        Assert.True(SpinWait.SpinUntil(() => File.Exists(file), TimeSpan.FromSeconds(10)));
    }

    [Theory]
    [InlineData("")]               // what a power cut leaves of a careless writer
    [InlineData("{\"Music\": -3")]
    [InlineData("[]")]
    [InlineData("{\"Music\": 1, \"Music\": 2}")]
    public void Damaged_preferences_are_set_aside_and_the_log_says_so(string damaged)
    {
        File.WriteAllText(Path.Combine(_folder, "preferences.json"), damaged);
        using Stage stage = Start();

        Assert.Equal(-12f, stage.Machine.Preferences.Get("Music", -12f));
        stage.Machine.Preferences.Set("Music", -3);

        Assert.Contains("preferences.json is damaged", Assert.Single(_said).Text);
        Assert.Equal(damaged, File.ReadAllText(Path.Combine(_folder, "preferences.damaged.json")));
    }

    /// <summary>A virus scanner, say. Only on Windows is it in the way.</summary>
    [Fact]
    public async Task Another_program_that_looks_into_a_file_for_a_moment_is_waited_for()
    {
        string file = Path.Combine(_folder, "diary.txt");
        File.WriteAllText(file, "Monday");
        Task writing;
        using (File.OpenRead(file))
        {
            writing = Task.Run(() => WholeFile.Write(file, "Tuesday"u8), TestContext.Current.CancellationToken);
            await Task.WhenAny(writing, Task.Delay(100, TestContext.Current.CancellationToken));
        }
        await writing;
        Assert.Equal("Tuesday", File.ReadAllText(file));
    }

    [Fact]
    public void What_goes_wrong_again_and_again_is_said_once()
    {
        using Stage stage = Start();

        for (int day = 0; day < 3; day++)
        {
            stage.Log.Message("Good morning");
            stage.Log.Warning("Little rice left");
            stage.Log.Error("No rice left");
        }

        Assert.Equal(3, _said.Count(line => line.Kind == LogKind.Message));
        Assert.Equal(["Little rice left", "No rice left"], from line in _said where line.Kind != LogKind.Message select line.Text);
    }

    [Fact]
    public void The_end_is_told_once_to_everyone()
    {
        int told = 0;
        Stage stage = Start();
        stage.Machine.Ending += () => throw new InvalidOperationException("not now");
        stage.Machine.Ending += () => told++;

        stage.Dispose();
        stage.Dispose();

        Assert.Equal(1, told);
        Assert.Contains("not now", Assert.Single(_said).Text);
    }

    [Theory]
    [InlineData("https://pelundi.example/a?b=c d", "https://pelundi.example/a?b=c%20d")]
    [InlineData("http://pelundi.example", "http://pelundi.example/")]
    [InlineData("file:///bin/sh")]
    [InlineData("/bin/sh")]
    [InlineData("calc.exe")]
    [InlineData("steam://run/1")]
    [InlineData("")]
    public void The_browser_gets_web_pages_and_nothing_else(string address, params string[] opened)
    {
        var pages = new List<string>();
        new Machine { DataFolder = _folder, Browser = page => pages.Add(page.AbsoluteUri) }.OpenPage(address);
        Assert.Equal(opened, pages);
    }

    private Stage Start()
    {
        var machine = new Machine { DataFolder = _folder };
        machine.Log.Written += _said.Add;
        return new Stage(machine);
    }
}
