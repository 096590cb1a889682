using System.Text.RegularExpressions;
using actor;
using core;

namespace online;

/// <summary>
/// Writes the text of a bug report: the player's description, and the end of the game's log without secrets and personal data.
/// </summary>
internal static partial class BugReportText
{
    private const int MaxLogLength = 1001; // in characters
    private const string Placeholder = "...";

    // The query part of an address can contain a key.
    [GeneratedRegex(@"(?<=\bhttps?://[^\s?]*)\?\S*")]
    private static partial Regex Query { get; }

    // The folders of source files in stack traces can contain a user name.
    [GeneratedRegex(@"(?<= in )(/|\w:\\).*[/\\](?=[^/\\]+:line \d)")]
    private static partial Regex SourceFolder { get; }

    public static string Write(string title, string description)
    {
        string log = RemoveSecrets(GameLog.GetReport());
        if (log.Length > MaxLogLength) log = log[^MaxLogLength..];
        return $"""
            ID : {GLOBAL.UserId} - [{GLOBAL.ReportSlotIndex}]
            Version {Stage.Current.Platform.Version}
            -- {title} --
            {description}

            LOG:
            {log}

            """.ReplaceLineEndings("\n");
    }

    private static string RemoveSecrets(string log)
    {
        // The data folder contains the user name.
        Platform platform = Stage.Current.Platform;
        log = SourceFolder.Replace(log, "");
        foreach (string secret in (string[])[.. WebServices.Endpoints.Secrets, platform.DataFolder, platform.ContentFolder])
        {
            if (secret != "") log = log.Replace(secret, Placeholder);
        }
        string name = GLOBAL.Player.Name;
        return Query.Replace(name == "" ? log : Regex.Replace(log, $@"(?<!\w){Regex.Escape(name)}(?!\w)", Placeholder), "");
    }
}
