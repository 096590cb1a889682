/*
 * Checks the reader of cutscene scripts: a broken script must yield its whole list of faults, and
 * the examples in the README none. FaultsIn writes the scripts over existing cutscenes in a copy
 * of the content, loads it and returns the faults.
 */
using System.Text.RegularExpressions;
using flows;

namespace cutscene.tests;

public sealed partial class CutsceneReaderTests
{
    [Fact]
    public async Task All_faults_of_a_cutscene_script_are_reported_at_once()
    {
        string brokenFile = Path.Combine(AppContext.BaseDirectory, "cutscene", "scenes", "Broken");

        IReadOnlyList<string> faults = await FaultsIn(File.ReadAllText(brokenFile + ".scene"));

        // The script is loaded in place of "Utang", so its faults carry that file name, which the
        // list of expected faults leaves out.
        Assert.Equal(File.ReadAllLines(brokenFile + ".faults"),
            faults.Select(static fault => fault.Replace("cutscenes/Utang.scene, ", "")));
    }

    [Fact]
    public async Task Examples_in_the_README_of_cutscenes_are_valid()
    {
        string readme = File.ReadAllText(Path.Combine(TestStage.GameContentFolder, "cutscenes", "README.md"));

        Assert.Equal([], await FaultsIn([.. Example.Matches(readme).Select(static example => example.Groups[1].Value)]));
    }

    private static async Task<IReadOnlyList<string>> FaultsIn(params string[] scripts)
    {
        // Cutscenes whose scripts are replaced, since each script needs an entry in cutscenes.json.
        string[] names =
        [
            "Utang", "Cermin", "Lunas", "Enam Koper", "Gym Togar", "Kunci Biru", "Antar Rumah", "Tepuk Tangan", "Semangka", "Detak",
            "Diresmikan", "Uang Jajan",
        ];
        using var content = new ContentCopy();
        using var testStage = new TestStage(contentFolder: content.Folder);
        // Zip stops at the shorter list: a single script replaces only "Utang", and each example
        // in the README needs a name above.
        foreach ((string name, string script) in names.Zip(scripts))
        {
            File.WriteAllText(Path.Combine(content.Folder, "cutscenes", name + ".scene"), script);
        }
        return await testStage.Stage.Content.AddKinds().Load();
    }

    /// <summary>
    /// Singleline lets the dot match line breaks, and the lazy group ends at the next fence.
    /// </summary>
    [GeneratedRegex("```scene\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex Example { get; }
}
