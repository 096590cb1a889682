/*
 * Checks what the content loader reports about chat files. FaultsIn writes a text as the chat file
 * of one person into a copy of the content and returns the faults found while loading, where an
 * empty list means that the text is valid.
 */
using System.Text.RegularExpressions;
using flows;

namespace chat.tests;

public sealed partial class ChatReaderTests
{
    [Fact]
    public async Task All_faults_of_a_chat_file_are_reported_at_once()
    {
        string brokenFile = Path.Combine(AppContext.BaseDirectory, "chat", "chats", "Broken");

        IReadOnlyList<string> faults = await FaultsIn(File.ReadAllText(brokenFile + ".chat"), "Bu Nina");

        // The file name is cut off, so the expected list holds only the rest of each fault.
        Assert.Equal(File.ReadAllLines(brokenFile + ".faults"), faults.Select(static fault => fault.Replace("chats/Bu Nina.chat, ", "")));
    }

    [Fact]
    public async Task Example_in_the_README_of_chats_is_valid()
    {
        string readme = File.ReadAllText(Path.Combine(TestStage.GameContentFolder, "chats", "README.md"));

        Assert.Equal([], await FaultsIn(Example.Match(readme).Groups[1].Value, "Mang Pepeng"));
    }

    private static async Task<IReadOnlyList<string>> FaultsIn(string chats, string person)
    {
        using var content = new ContentCopy();
        using var testStage = new TestStage(contentFolder: content.Folder);
        // Written after the stage is created but before Load, which reads it.
        File.WriteAllText(Path.Combine(content.Folder, "chats", person + ".chat"), chats);
        return await testStage.Stage.Content.AddKinds().Load();
    }

    /// <summary>
    /// The lazy group ends at the first closing fence, so only the first example is checked.
    /// </summary>
    [GeneratedRegex("```chat\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex Example { get; }
}
