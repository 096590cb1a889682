using tovarine.util;

namespace dialog;

/// <summary>Says something to the player. Whoever has something to say calls it; the talk box listens to its events.</summary>
public interface IDialogPresenter
{
    /// <summary>A line of this speaker is about to be shown.</summary>
    event Action<SpeakerInfo>? SpeakerShown;

    /// <summary>Gives the page that is written from now on: whole, so that its lines can be laid out.</summary>
    event Action<string>? PageShown;

    /// <summary>Gives what can be read of the page so far.</summary>
    event Action<string>? TextShown;
    event Action? Closed;

    /// <summary>
    /// She is to choose between these answers. The set is ready to be shown: tags are
    /// filled in, and each pick closes the box first.
    /// </summary>
    event Action<SpeakerInfo, DialogChoiceSet>? ChoicesShown;

    /// <summary>Gives the share of the time for an answer that is left, in every frame.</summary>
    event Action<float>? ChoiceTimeProgress;

    bool IsSpeaking { get; }

    /// <summary>Shows a text, page by page.</summary>
    /// <param name="text">What is said. An empty line begins a new page.</param>
    /// <param name="speaker">Who says it.</param>
    /// <param name="onDone">Runs once, when she has read all of it; at once when there is nothing to read.</param>
    /// <param name="processor">Fills in the tags that the game itself does not know.</param>
    void ShowText(string text, SpeakerInfo speaker, Action? onDone = null, ISubstitutionTextProcessor? processor = null);

    /// <summary>
    /// The same for a routine, which waits until she has read it: <c>yield return presenter.Say(...)</c>. The wait is also over
    /// when the talk is broken off, and then it is a <see cref="WaitCondition.IsYieldBreak"/>.
    /// </summary>
    WaitCondition Say(string text, SpeakerInfo speaker, ISubstitutionTextProcessor? processor = null);

    /// <summary>Lets her answer. Whatever is being said gives way to it.</summary>
    void ShowChoices(SpeakerInfo speaker, DialogChoiceSet choices);

    /// <summary>
    /// The same for a routine. The wait brings the place of her answer among the choices; null when she has let the time pass,
    /// was asked something else, or the talk was broken off.
    /// </summary>
    WaitTask<int?> Ask(SpeakerInfo speaker, DialogChoiceSet choices);

    /// <summary>She has tapped: shows the whole page, then the next one, then closes.</summary>
    void Next();

    /// <summary>Closes it at once. Whoever waits for the end of the text is not called.</summary>
    void Hide();
}
