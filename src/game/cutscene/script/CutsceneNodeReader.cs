using rules;

namespace cutscene;

/// <summary>
/// Parses stage directions, the lines that begin with a ~. Each group of steps has its own table beside the steps. Add new tables
/// here.
/// </summary>
internal static class CutsceneNodeReader
{
    /// <summary>Creates the step of a sentence that has been read, from the line with its text and nested lines.</summary>
    private delegate CutsceneNode NodeFactory(StageDirection line);

    private static readonly SentenceReader<NodeFactory> s_sentences = new("stage direction",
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
    private static IEnumerable<(string, Func<SentenceArguments, NodeFactory>)> FromSentences(
        (string Example, Func<SentenceArguments, CutsceneNode> Read)[] table)
    {
        foreach ((string example, Func<SentenceArguments, CutsceneNode> read) in table) yield return (example, args => _ => read(args));
    }

    /// <summary>Steps that also read a text behind a colon, or nested lines.</summary>
    private static IEnumerable<(string, Func<SentenceArguments, NodeFactory>)> FromBlocks(
        (string Example, Func<SentenceArguments, StageDirection, CutsceneNode> Read)[] table)
    {
        foreach ((string example, Func<SentenceArguments, StageDirection, CutsceneNode> read) in table)
        {
            yield return (example, args => line => read(args, line));
        }
    }
}
