using dialog;
using rules;

namespace cutscene;

/// <summary>How authors write what a scene changes in her life, behind a &gt;. All that works in a talk does so here, too.</summary>
internal static class EffectWords
{
    private static readonly Sentences<CutsceneNode> s_sentences = new("effect",
    [
        .. ModifierWords.Sentences.Select(static words => (words.Example, After(words.Read, static effect => new ModifierNode(effect)))),
        .. TalkSteps.Effects.Select(static words => (words.Example, After(words.Read, static step => new TalkStep(step)))),
    ]);

    /// <exception cref="FormatException">There is no such effect, or it speaks of something that there is not.</exception>
    public static CutsceneNode Read(string words, ContentNames names) => s_sentences.Read(words, names);

    private static Func<Said, CutsceneNode> After<T>(Func<Said, T> read, Func<T, CutsceneNode> make) => said => make(read(said));
}
