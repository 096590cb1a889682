using dialog;

namespace cutscene;

/// <summary>Makes steps of what is said in a scene, and of what she answers.</summary>
internal static class DialogWords
{
    public static CutsceneNode Say(TalkSpeech speech) => new DialogEntry(speech);

    /// <param name="speech">What she is asked.</param>
    /// <param name="answers">What she can say to that.</param>
    /// <param name="seconds">How long she may think; 0 for as long as she likes.</param>
    /// <param name="silence">What follows when she has said nothing.</param>
    public static CutsceneNode Ask(TalkSpeech speech, IReadOnlyList<SceneAnswer> answers, float seconds, Sequence? silence) =>
        new DialogChoice(speech, answers, seconds, silence);
}
