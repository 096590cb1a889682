/*
 * Writes .talk texts into a ContentCopy folder, loads the content and compares the returned faults
 * with what is expected: the list in Broken.faults for a file full of mistakes, and none for the
 * examples in the README.
 */
using System.Text.RegularExpressions;
using core;
using engine.tests;

namespace dialog.tests;

public sealed partial class TalkReaderTests
{
    [Fact]
    public async Task An_author_reads_at_once_all_that_is_wrong()
    {
        string broken = Path.Combine(ContentCopy.Talks, "broken", "Broken");

        IReadOnlyList<string> faults = await FaultsIn(File.ReadAllText(broken + ".talk"));

        Assert.Equal(File.ReadAllLines(broken + ".faults"), faults.Select(static fault => fault.Replace("talks/Talk 1.talk, ", "")));
    }

    [Fact]
    public async Task What_authors_are_told_is_true()
    {
        string told = File.ReadAllText(Path.Combine(QuietStage.RealContent, "talks", "README.md"));

        Assert.Equal([], await FaultsIn([.. Example.Matches(told).Select(static example => example.Groups[1].Value)]));
    }

    private static async Task<IReadOnlyList<string>> FaultsIn(params string[] talks)
    {
        using var content = new ContentCopy();
        for (int i = 0; i < talks.Length; i++) File.WriteAllText(Path.Combine(content.Folder, "talks", $"Talk {i + 1}.talk"), talks[i]);
        // The stage is created after the files are written, and it is disposed before the folder,
        // since disposal runs in reverse.
        using var quiet = new QuietStage(content: content.Folder);
        return await quiet.Stage.Content.AddKinds().Load();
    }

    /// <summary>
    /// Singleline lets the dot cross line ends, and the lazy match stops at the first closing
    /// fence, so each example is captured by itself.
    /// </summary>
    [GeneratedRegex("```talk\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex Example { get; }
}
