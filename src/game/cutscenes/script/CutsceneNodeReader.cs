using rules;

namespace cutscene;

/// <summary>
/// Parses stage directions, the lines that begin with a ~. Each group of steps has its own table beside the steps. Add new tables
/// here.
/// </summary>
internal static class StageDirections
{
    private static readonly Sentences<Func<SceneLine, CutsceneNode>> s_sentences = new("stage direction",
    [
        .. Short(FlowWords.Sentences),
        .. Long(FlowWords.Blocks),
        .. Short(SoundWords.Sentences),
        .. Short(SceneWords.Sentences),
        .. Long(SceneWords.Blocks),
        .. Short(ScreenWords.Sentences),
        .. Long(ScreenWords.Blocks),
        .. Long(DialogWords.Blocks),
        .. Short(ActorWords.Sentences), // last: they begin with any name
    ]);

    /// <exception cref="FormatException">The step doesn't exist, or names unknown content.</exception>
    public static CutsceneNode Read(string sentence, SceneLine line, ContentNames names) => s_sentences.Read(sentence, names)(line);

    /// <summary>Steps that need only their sentence.</summary>
    private static IEnumerable<(string, Func<Said, Func<SceneLine, CutsceneNode>>)> Short(
        (string Example, Func<Said, CutsceneNode> Read)[] table) =>
        Long([.. table.Select(static entry => (entry.Example, Ignoring(entry.Read)))]);

    /// <summary>Steps that also read a text behind a colon, or nested lines.</summary>
    private static IEnumerable<(string, Func<Said, Func<SceneLine, CutsceneNode>>)> Long(
        (string Example, Func<Said, SceneLine, CutsceneNode> Read)[] table) =>
        table.Select(static entry =>
            (entry.Example, (Func<Said, Func<SceneLine, CutsceneNode>>)(said => line => entry.Read(said, line))));

    private static Func<Said, SceneLine, CutsceneNode> Ignoring(Func<Said, CutsceneNode> read) => (said, _) => read(said);
}
