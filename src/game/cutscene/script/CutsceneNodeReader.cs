using rules;

namespace cutscene;

/// <summary>
/// Parses stage directions, the lines that begin with a ~. Each group of steps has its own table beside the steps. Add new tables
/// here.
/// </summary>
internal static class CutsceneNodeReader
{
    private static readonly SentenceReader<Func<StageDirection, CutsceneNode>> s_sentences = new("stage direction",
    [
        .. FromSentences(FlowNodeReader.Sentences),
        .. FromBlocks(FlowNodeReader.Blocks),
        .. FromSentences(SoundNodeReader.Sentences),
        .. FromSentences(SceneNodeReader.Sentences),
        .. FromBlocks(SceneNodeReader.Blocks),
        .. FromSentences(ScreenNodeReader.Sentences),
        .. FromBlocks(ScreenNodeReader.Blocks),
        .. FromBlocks(DialogNodeReader.Blocks),
        .. FromSentences(ActorNodeReader.Sentences), // last: they begin with any name
    ]);

    /// <exception cref="FormatException">The step doesn't exist, or names unknown content.</exception>
    public static CutsceneNode Read(string sentence, StageDirection line, ContentNames names) => s_sentences.Read(sentence, names)(line);

    /// <summary>Steps that need only their sentence.</summary>
    private static IEnumerable<(string, Func<SentenceArguments, Func<StageDirection, CutsceneNode>>)> FromSentences(
        (string Example, Func<SentenceArguments, CutsceneNode> Read)[] table) =>
        FromBlocks([.. table.Select(static entry => (entry.Example, IgnoreLine(entry.Read)))]);

    /// <summary>Steps that also read a text behind a colon, or nested lines.</summary>
    private static IEnumerable<(string, Func<SentenceArguments, Func<StageDirection, CutsceneNode>>)> FromBlocks(
        (string Example, Func<SentenceArguments, StageDirection, CutsceneNode> Read)[] table) =>
        table.Select(static entry =>
            (entry.Example, (Func<SentenceArguments, Func<StageDirection, CutsceneNode>>)(args => line => entry.Read(args, line))));

    private static Func<SentenceArguments, StageDirection, CutsceneNode> IgnoreLine(Func<SentenceArguments, CutsceneNode> read) =>
        (args, _) => read(args);
}
