using core;
using time;

namespace journeys;

/// <summary>Bug reports, which the player writes in the settings. The log in them contains no names or folders of the player.</summary>
public sealed class BugReportTests : IDisposable
{
    private readonly Play _play = new();

    public void Dispose() => _play.Dispose();

    private string Reports => Path.Combine(_play.Stage.Platform.DataFolder, "reports");

    [Fact]
    public void Sent_report_is_saved_to_file_without_private_data_and_clears_log()
    {
        _play.BeginGame("Sekarwangi");
        GameLog.Record($"Sekarwangi is stuck in {_play.Stage.Platform.DataFolder}/saves.db, see https://pelundi.example/time?secret=t1me");
        Open().Type("Eni");
        Assert.False(_play.Has("send"));

        _play.Type("Eni hilang").Strike(Key.Tab).Type("Sejak kemarin").Tap("send").Tap("ok").See<Widget>("phone");

        string report = File.ReadAllText(Assert.Single(Directory.GetFiles(Reports, "*.txt")));
        Assert.Equal($"""
            ID : {GLOBAL.UserId} - [0]
            Version 0.0.0
            -- Eni hilang --
            Sejak kemarin

            LOG:
            - ... is stuck in .../saves.db, see https://pelundi.example/time


            """.ReplaceLineEndings("\n"), report);
        Assert.Equal("", GameLog.GetReport());
    }

    [Fact]
    public void Report_does_not_reveal_folder_where_game_was_built()
    {
        _play.BeginGame();
        GameLog.Record(Assert.Throws<FormatException>(static () => Time.Parse("noon")).StackTrace!);
        GameLog.Record(@"at Well.Draw() in C:\Users\Sari Dewi\pelundi\src\Well.cs:line 7");

        Open().Type("Jam mati").Tap("send").Tap("ok");

        string report = File.ReadAllText(Assert.Single(Directory.GetFiles(Reports, "*.txt")));
        Assert.Matches(@" in (\.[/\\].+)?Time\.cs:line \d", report); // file and line stay readable
        Assert.Contains(" in Well.cs:line 7", report);
    }

    [Fact]
    public void Failed_report_shows_message_and_keeps_log()
    {
        File.WriteAllText(Reports, "no folder can be where a file is");
        _play.See<Widget>("newGame");
        GameLog.Record(new string('e', 1500));

        _play.Tap("settings").Tap("report").Type("Eni hilang").Tap("send").See<Widget>("ok");

        Assert.StartsWith("Laporanmu belum terkirim.", ((Label)_play.Stage.Canvases.Find("words")!).Text);
        Assert.Contains("eee", GameLog.GetReport());
        _play.Tap("ok").See<Widget>("newGame");
    }

    private Play Open() => _play.Tap("phone").Tap("settings").Tap("report");
}
