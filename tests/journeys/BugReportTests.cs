/*
 * Writes bug reports through the settings and reads the files that result. Tests record lines in
 * the game log, send a report, and check that the player's name, folders and the query of a link
 * are cut out. A sent report empties the log, while a failed one keeps it so that nothing is lost.
 */
using core;
using time;

namespace journeys;

/// <summary>Bug reports, which the player writes in the settings. The log in them contains no names or folders of the player.</summary>
public sealed class BugReportTests : IDisposable
{
    private readonly GameDriver _driver = new();

    public void Dispose() => _driver.Dispose();

    private string ReportsFolder => Path.Combine(_driver.Stage.Platform.DataFolder, "reports");

    [Fact]
    public void Sent_report_is_saved_to_file_without_private_data_and_clears_log()
    {
        _driver.BeginGame("Sekarwangi");
        string savesFile = $"{_driver.Stage.Platform.DataFolder}/saves.db";
        // One line with everything that must disappear: the name and the folder become "...", and
        // the link loses what follows the question mark.
        GameLog.Record($"Sekarwangi is stuck in {savesFile}, see https://pelundi.example/time?secret=t1me");
        OpenReport().Type("Eni");
        Assert.False(_driver.CanUse("send")); // the title is too short

        // Typing replaces the short title. Tab leads to the description.
        _driver.Type("Eni hilang").PressKeys(Key.Tab).Type("Sejak kemarin").Tap("send").Tap("ok").WaitForVillage();

        string report = File.ReadAllText(Assert.Single(Directory.GetFiles(ReportsFolder, "*.txt")));
        // The literal has the line endings of the source file, but the report is written with
        // "\n".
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
        _driver.BeginGame();
        // A real exception is thrown, because only then does its stack trace contain the paths of
        // the build.
        GameLog.Record(Assert.Throws<FormatException>(static () => Time.Parse("noon")).StackTrace!);
        // A written example, so that a Windows path is tested on other systems too.
        GameLog.Record(@"at Well.Draw() in C:\Users\Sari Dewi\pelundi\src\Well.cs:line 7");

        OpenReport().Type("Jam mati").Tap("send").Tap("ok");

        string report = File.ReadAllText(Assert.Single(Directory.GetFiles(ReportsFolder, "*.txt")));
        Assert.Matches(@" in (\.[/\\].+)?Time\.cs:line \d", report); // file and line stay readable
        Assert.Contains(" in Well.cs:line 7", report);
    }

    [Fact]
    public void Failed_report_shows_message_and_keeps_log()
    {
        // A file with the folder's name makes it impossible to create the folder, so saving fails.
        File.WriteAllText(ReportsFolder, "no folder can be where a file is");
        _driver.WaitFor<Widget>("newGame");
        GameLog.Record(new string('e', 1500));

        // No game has begun here: reports can be sent from the main menu as well.
        _driver.Tap("settings").Tap("report").Type("Eni hilang").Tap("send").WaitFor<Widget>("ok");

        Assert.StartsWith("Laporanmu belum terkirim.", _driver.PopUpText); // "Your report could not be sent."
        Assert.Contains("eee", GameLog.GetReport());
        _driver.Tap("ok").WaitFor<Widget>("newGame");
    }

    private GameDriver OpenReport() => _driver.Tap("phone").Tap("settings").Tap("report");
}
