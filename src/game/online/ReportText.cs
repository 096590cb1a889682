using System.Text.RegularExpressions;
using actor;
using core;

namespace online;

/// <summary>
/// What a report of a fault says: her own words, and the end of the game's log. Of the log it takes out whatever is
/// secret or tells who she is.
/// </summary>
internal static partial class ReportText
{
    private const int LongestLog = 1001;
    private const string TakenOut = "...";

    // What follows the question mark of an address can hold a key.
    [GeneratedRegex(@"(?<=\bhttps?://[^\s?]*)\?\S*")]
    private static partial Regex Query { get; }

    // Where an error came up. Of a source file its name is enough: the folders are somebody's own.
    [GeneratedRegex(@"(?<= in )(/|\w:\\).*[/\\](?=[^/\\]+:line \d)")]
    private static partial Regex SourceFolder { get; }

    public static string Write(string title, string description)
    {
        string log = Clean(GameLog.GetReport());
        if (log.Length > LongestLog) log = log[^LongestLog..];
        return $"""
            ID : {GLOBAL.UserId} - [{GLOBAL.ReportSlotIndex}]
            Version {Stage.Current.Machine.Version}
            -- {title} --
            {description}

            LOG:
            {log}

            """.ReplaceLineEndings("\n");
    }

    private static string Clean(string log)
    {
        // Her folders carry the name by which she is known to her computer.
        Machine machine = Stage.Current.Machine;
        log = SourceFolder.Replace(log, "");
        foreach (string secret in (string[])[.. WebServices.Endpoints.Secrets, machine.DataFolder, machine.ContentFolder])
        {
            if (secret != "") log = log.Replace(secret, TakenOut);
        }
        string name = GLOBAL.Player.Name;
        return Query.Replace(name == "" ? log : Regex.Replace(log, $@"(?<!\w){Regex.Escape(name)}(?!\w)", TakenOut), "");
    }
}
