/*
 * Checks the log that goes into reports, both in memory through GetReport and in its file. Start
 * creates a stage on a temporary folder and loads the log, and disposing the stage completes the
 * file. A session is therefore the span between the two, and a test can run several in the same
 * folder.
 */
using System.Text.Json;

namespace core.tests;

public sealed class GameLogTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    /// <summary>
    /// Tests write and read this file directly, so the name must match the one GameLog uses.
    /// </summary>
    private string LogPath => Path.Combine(_folder, "pelundi_log.pln");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Report_contains_errors_and_recorded_lines_but_no_other_messages()
    {
        using Stage stage = await Start();

        stage.Log.Error("the well is dry");
        stage.Log.Warning("the well is low");
        GameLog.Log("the well is deep");
        GameLog.Record("Memory Low");

        // An error is followed by an empty line, a recorded line is not.
        Assert.Equal("- the well is dry\n\n- Memory Low\n", GameLog.GetReport());
    }

    [Fact]
    public async Task Report_also_contains_lines_of_the_previous_session()
    {
        // The stage is disposed at the end of this statement, before the second session reads the
        // file.
        using (await Start()) GameLog.Record("the well is dry");

        using Stage second = await Start();
        GameLog.Record("the bridge is out");

        Assert.Equal("- the well is dry\n- the bridge is out\n", GameLog.GetReport());
    }

    [Fact]
    public async Task Repeated_error_is_recorded_once_and_again_after_clearing()
    {
        using Stage stage = await Start();
        stage.Log.Error("the well is dry");

        GameLog.Clear();
        Assert.Equal("", GameLog.GetReport());

        // Clear also forgets which errors were seen, so the same text is recorded again, but once
        // for the two calls.
        for (int frame = 0; frame < 2; frame++) stage.Log.Error("the well is dry");
        Assert.Equal("- the well is dry\n\n", GameLog.GetReport());
    }

    [Fact]
    public async Task Lines_recorded_while_the_log_loads_follow_the_older_ones()
    {
        const int maxLines = 21;
        string[] olderLines = [.. Enumerable.Range(1, 25).Select(static number => $"{number}")];
        File.WriteAllText(LogPath, JsonSerializer.Serialize(new { lines = olderLines }));

        using Stage stage = new(new Platform { DataFolder = _folder });
        // Awaited only after both records, so they can arrive while the file is being read. Of 27
        // lines the last 21 remain, 7 to 27.
        Task reading = GameLog.Init();
        GameLog.Record("26");
        GameLog.Record("27");
        await reading;

        IEnumerable<string> lastLines = olderLines.Append("26").Append("27").TakeLast(maxLines);
        // The report ends with a line break, so Split yields an empty last element, which is cut
        // off.
        Assert.Equal(lastLines.Select(static line => $"- {line}"), GameLog.GetReport().Split('\n')[..^1]);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"lines\":[\"a\"")] // cut off
    [InlineData("{}")] // without lines
    [InlineData("null")]
    public async Task Damaged_log_file_is_replaced(string damaged)
    {
        File.WriteAllText(LogPath, damaged);
        using Stage stage = await Start();
        Assert.Equal("", GameLog.GetReport());

        // Disposing writes the file, so it must come before reading it. The using declaration
        // disposes the stage again at the end, which must do no harm.
        stage.Dispose();

        Assert.Equal("{\"lines\":[]}", File.ReadAllText(LogPath));
    }

    [Fact]
    public async Task Newest_log_line_is_written_last()
    {
        using (Stage stage = await Start())
        {
            // The loop returns after all 200 parallel calls, so "last" is recorded after them. It
            // must also end the file, whatever order the writes were started in.
            Parallel.For(0, 200, number => GameLog.Record($"{number}"));
            GameLog.Record("last");
        }

        Assert.EndsWith("\"last\"]}", File.ReadAllText(LogPath));
    }

    private async Task<Stage> Start()
    {
        // The stage comes first because it supplies the data folder that Init reads from. The
        // caller must dispose it.
        var stage = new Stage(new Platform { DataFolder = _folder });
        await GameLog.Init();
        return stage;
    }
}
