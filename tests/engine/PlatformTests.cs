/*
 * Runs the platform's logging, preferences, file writing and browser opening against real files in
 * a temporary folder. The tests that need a whole stage get it from Start, which points the
 * platform at _folder and sends its log to _logLines, where the asserts read it. xUnit creates a
 * new instance of the class for each test, so neither field carries anything over. A stage has to
 * be disposed before Dispose deletes the folder, which the tests ensure with using or by an
 * explicit call.
 */
namespace engine.tests;

public sealed class PlatformTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;
    private readonly List<LogLine> _logLines = [];

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Failure_of_an_unawaited_task_is_logged_but_not_its_cancellation()
    {
        var log = new Log();
        log.Written += _logLines.Add;

        // Both tasks have already ended, and the assert follows without waiting, so LogFailure has
        // to log at once for such tasks. The line joins the label, the exception type and the
        // message.
        Task.FromException(new IOException("The disk is full.")).LogFailure(log, "saving");
        Task.FromCanceled(new CancellationToken(canceled: true)).LogFailure(log);

        Assert.Equal("saving: IOException: The disk is full.", Assert.Single(_logLines).Text);
    }

    [Fact]
    public void Preferences_are_kept_for_the_next_start()
    {
        // The block disposes the first stage before the second starts. No step runs in between, so
        // disposing alone must bring the values to disk.
        using (Stage first = Start())
        {
            Preferences written = first.Platform.Preferences;
            written.Set("Music", -6.5f);
            written.Set("Footstep", 0);
            written.Set("isTall", true);
            written.Set("name", "Ayu");
        }

        using Stage second = Start();
        Preferences loaded = second.Platform.Preferences;
        // Each default differs from the stored value, so a lost preference can't pass unnoticed.
        Assert.Equal(-6.5f, loaded.Get("Music", -12f));
        Assert.Equal(0, loaded.Get("Footstep", 1));
        Assert.True(loaded.Get("isTall", false));
        Assert.Equal("Ayu", loaded.Get("name", ""));
    }

    [Fact]
    public void Default_replaces_a_preference_that_is_missing_or_of_another_type()
    {
        const float defaultVolume = -12;
        using Stage stage = Start();
        Preferences preferences = stage.Platform.Preferences;
        // Text stored under a key that is later read as a number.
        preferences.Set("Music", "loud");

        Assert.Equal(defaultVolume, preferences.Get("SFX", defaultVolume));
        Assert.Equal(defaultVolume, preferences.Get("Music", defaultVolume));
    }

    [Fact]
    public void Preferences_reach_the_file_soon_after_a_change()
    {
        using Stage stage = Start();
        stage.Platform.Preferences.Set("Music", -3);
        string file = Path.Combine(_folder, "preferences.json");

        stage.Step(0.4f);
        Assert.False(File.Exists(file)); // waits half a second for other changes
        // Makes 0.8 seconds of stage time in all, which is past the half second.
        stage.Step(0.4f);

        // Polls in real time, since the file may appear only after the step has returned.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(file), TimeSpan.FromSeconds(10)));
    }

    [Theory]
    [InlineData("")]               // empty, as after a power cut
    [InlineData("{\"Music\": -3")] // cut off
    [InlineData("[]")] // no object
    [InlineData("{\"Music\": 1, \"Music\": 2}")] // a duplicate key
    public void Damaged_preferences_are_set_aside_and_the_log_says_so(string damaged)
    {
        // Has to be there before the stage starts, so that loading meets the damage.
        File.WriteAllText(Path.Combine(_folder, "preferences.json"), damaged);
        using Stage stage = Start();

        Assert.Equal(-12f, stage.Platform.Preferences.Get("Music", -12f));
        stage.Platform.Preferences.Set("Music", -3);

        // Single also proves that reading and setting afterwards add no second line.
        Assert.Contains("preferences.json is damaged", Assert.Single(_logLines).Text);
        Assert.Equal(damaged, File.ReadAllText(Path.Combine(_folder, "preferences.damaged.json")));
    }

    /// <summary>For example a virus scanner. Only Windows refuses to write a file that is open elsewhere.</summary>
    [Fact]
    public async Task Writing_waits_while_another_program_has_the_file_open()
    {
        string file = Path.Combine(_folder, "diary.txt");
        File.WriteAllText(file, "Monday");
        // Declared outside the block, so that it can be awaited once the file is closed again.
        Task writing;
        using (File.OpenRead(file))
        {
            writing = Task.Run(() => AtomicFile.Write(file, "Tuesday"u8), TestContext.Current.CancellationToken);
            // Leaves the file open for up to 100 ms while the write tries. WhenAny doesn't throw
            // if the write has already ended, as it can on systems that don't refuse it.
            await Task.WhenAny(writing, Task.Delay(100, TestContext.Current.CancellationToken));
        }
        // Rethrows the exception if the write gave up.
        await writing;
        Assert.Equal("Tuesday", File.ReadAllText(file));
    }

    [Fact]
    public void Repeated_warnings_and_errors_are_logged_once()
    {
        using Stage stage = Start();

        for (int day = 0; day < 3; day++)
        {
            stage.Log.Message("Good morning");
            stage.Log.Warning("Little rice left");
            stage.Log.Error("No rice left");
        }

        // Of nine calls, five lines remain: three messages, one warning and one error.
        Assert.Equal(3, _logLines.Count(line => line.Kind == LogKind.Message));
        Assert.Equal(["Little rice left", "No rice left"], from line in _logLines where line.Kind != LogKind.Message select line.Text);
    }

    [Fact]
    public void Ending_event_reaches_each_handler_once_even_if_one_throws()
    {
        int callCount = 0;
        Stage stage = Start();
        // Subscribed first on purpose: a plain invocation of the event would stop here and leave
        // callCount at 0.
        stage.Platform.Ending += () => throw new InvalidOperationException("not now");
        stage.Platform.Ending += () => callCount++;

        stage.Dispose();
        // Disposing again must neither raise the event nor log anything.
        stage.Dispose();

        Assert.Equal(1, callCount);
        Assert.Contains("not now", Assert.Single(_logLines).Text);
    }

    /// <summary>
    /// Cases without a second argument get an empty array, so they expect that no page opens. The
    /// others expect the address as Uri normalizes it, with a space escaped or a slash added after
    /// the host.
    /// </summary>
    [Theory]
    [InlineData("https://pelundi.example/a?b=c d", "https://pelundi.example/a?b=c%20d")]
    [InlineData("http://pelundi.example", "http://pelundi.example/")]
    [InlineData("file:///bin/sh")]
    [InlineData("/bin/sh")]
    [InlineData("calc.exe")]
    [InlineData("steam://run/1")]
    [InlineData("")]
    public void Only_web_addresses_are_opened_in_the_browser(string address, params string[] openedPages)
    {
        var pages = new List<string>();
        // The list takes the place of the browser, so the test opens nothing.
        new Platform { DataFolder = _folder, OpenBrowser = page => pages.Add(page.AbsoluteUri) }.OpenPage(address);
        Assert.Equal(openedPages, pages);
    }

    /// <summary>
    /// Connects the log before it creates the stage, so lines written during the start are caught
    /// too. The caller disposes the stage.
    /// </summary>
    private Stage Start()
    {
        var platform = new Platform { DataFolder = _folder };
        platform.Log.Written += _logLines.Add;
        return new Stage(platform);
    }
}
