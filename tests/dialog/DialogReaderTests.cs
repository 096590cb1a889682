/*
 * Loads small .talk files through the real content loader and checks the faults it returns and the
 * ids it gives to steps. Load writes the texts as Talk 1.talk, Talk 2.talk and so on into the
 * stage's content folder and then loads the content, so a test can predict the names in faults and
 * references. FaultsIn builds and disposes the stage for tests that need nothing but the faults;
 * the test of the ids keeps its stage open to read the loaded graphs.
 */
using System.Text.RegularExpressions;
using flows;

namespace dialog.tests;

public sealed partial class DialogReaderTests
{
    [Fact]
    public async Task All_errors_in_a_talk_file_are_reported_at_once()
    {
        string brokenFile = Path.Combine(ContentCopy.TestDialogFolder, "broken", "Broken");

        IReadOnlyList<string> faults = await FaultsIn(File.ReadAllText(brokenFile + ".talk"));

        // The .faults file holds one fault per line without the file name, so that prefix is cut
        // off; the order must match too.
        Assert.Equal(File.ReadAllLines(brokenFile + ".faults"), faults.Select(static fault => fault.Replace("talks/Talk 1.talk, ", "")));
    }

    [Fact]
    public async Task Circular_reference_between_talk_files_is_reported_for_both()
    {
        IReadOnlyList<string> faults = await FaultsIn("== talk\n\n> talk Talk 2\n", "== talk\n\n> talk Talk 1\n");

        const string fault = "line 3: leads back to this file, so the dialogue never ends";
        Assert.Equal([$"talks/Talk 1.talk, {fault}", $"talks/Talk 2.talk, {fault}"], faults);
    }

    [Fact]
    public async Task Examples_in_the_README_of_talks_have_no_errors()
    {
        string readme = File.ReadAllText(Path.Combine(TestStage.GameContentFolder, "talks", "README.md"));

        Assert.Equal([], await FaultsIn([.. Example.Matches(readme).Select(static example => example.Groups[1].Value)]));
    }

    [Fact]
    public async Task Dialogue_step_keeps_its_id_when_others_are_added()
    {
        const string talk = "== talk\n\nBu Nina: ...\nBu Nina: ...\nPlayer: Bu?\n  | Bu?\n";
        using var content = new ContentCopy();
        using var testStage = new TestStage(contentFolder: content.Folder);
        // Talk 2 is Talk 1 with two steps put before the player's line, so an id that depended on
        // position would change there and fail the superset check.
        await Load(testStage, talk, talk.Replace("Player", "> quietly\nMama: Nak?\n  | Child?\nPlayer"));

        HashSet<int> before = IdsIn("Talk 1");
        HashSet<int> after = IdsIn("Talk 2");

        Assert.Equal(4, before.Count); // three lines, of which two are equal, and the heading
        Assert.Superset(before, after);
        Assert.Equal(6, after.Count); // with the two new steps
        Assert.DoesNotContain(0, after);

        HashSet<int> IdsIn(string name) => [.. testStage.Stage.Content.Get<DialogGraph>(name).Nodes.Select(static step => step.Id)];
    }

    private static async Task<IReadOnlyList<string>> FaultsIn(params string[] talks)
    {
        // Disposal runs in reverse, so the stage is gone before the folder it reads from.
        using var content = new ContentCopy();
        using var testStage = new TestStage(contentFolder: content.Folder);
        return await Load(testStage, talks);
    }

    private static Task<IReadOnlyList<string>> Load(TestStage testStage, params string[] talks)
    {
        for (int i = 0; i < talks.Length; i++)
        {
            File.WriteAllText(Path.Combine(testStage.Stage.Platform.ContentFolder, "talks", $"Talk {i + 1}.talk"), talks[i]);
        }
        return testStage.Stage.Content.AddKinds().Load();
    }

    [GeneratedRegex("```talk\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex Example { get; }
}
