using tovarine.util;

namespace dialog;

/// <summary>Shows texts and questions to the player. The dialogue box listens to its events.</summary>
public interface IDialogPresenter
{
    /// <summary>Raised before a text or a question of this speaker is shown.</summary>
    event Action<SpeakerInfo>? SpeakerShown;

    /// <summary>Raised with the whole text of a new page, so that its lines can be laid out before they are typed.</summary>
    event Action<string>? PageShown;

    /// <summary>Raised with the part of the page that is visible so far.</summary>
    event Action<string>? TextShown;

    /// <summary>
    /// Raised when a text has been read or hidden, or a question was answered, hidden or has timed out. The next text may follow at
    /// once. Not raised when a question replaces a text or another question.
    /// </summary>
    event Action? Closed;

    /// <summary>
    /// Raised when the player is asked a question. All tags are filled in, and each answer closes the dialogue box before its
    /// callback.
    /// </summary>
    event Action<SpeakerInfo, DialogChoiceSet>? ChoicesShown;

    /// <summary>Raised in every frame of a question with a time limit, with the remaining fraction of it.</summary>
    event Action<float>? ChoiceTimeProgress;

    /// <summary>Whether a text or a question is shown.</summary>
    bool IsSpeaking { get; }

    /// <summary>
    /// Shows a text, page by page. If another text or a question is shown, the new text waits for its end, or is dropped if it has no
    /// <paramref name="onDone"/>.
    /// </summary>
    /// <param name="text">The text. An empty line begins a new page.</param>
    /// <param name="speaker">The speaker, with the state of his face and of the screen.</param>
    /// <param name="onDone">
    /// Called once when the player has read the whole text or a question replaces it, or in place of an empty text. Not called if the
    /// text is hidden.
    /// </param>
    /// <param name="processor">Fills in the tags that the game itself doesn't know.</param>
    void ShowText(string text, SpeakerInfo speaker, Action? onDone = null, ISubstitutionTextProcessor? processor = null);

    /// <summary>
    /// Like <see cref="ShowText"/>, for coroutines: <c>yield return presenter.ShowTextAndWait(...)</c> waits until the player has read the
    /// text. If it is broken off, the wait ends as a <see cref="WaitCondition.IsYieldBreak"/>.
    /// </summary>
    WaitCondition ShowTextAndWait(string text, SpeakerInfo speaker, ISubstitutionTextProcessor? processor = null);

    /// <summary>Asks the player a question at once. It replaces the current text or question.</summary>
    void ShowChoices(SpeakerInfo speaker, DialogChoiceSet choices);

    /// <summary>
    /// Like <see cref="ShowChoices"/>, for coroutines. The result is the index of the answer, or null if the time ran out,
    /// another question was asked, or the dialogue box was closed.
    /// </summary>
    WaitTask<int?> Ask(SpeakerInfo speaker, DialogChoiceSet choices);

    /// <summary>
    /// Handles a tap of the player: completes the page, shows the next one, or closes the dialogue box. Does nothing during a question.
    /// </summary>
    void Next();

    /// <summary>
    /// Ends the current text or question at once, without its callbacks. The next text that waits is shown then.
    /// </summary>
    void Hide();
}
