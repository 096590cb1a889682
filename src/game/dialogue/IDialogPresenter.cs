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

    bool IsSpeaking { get; }

    /// <summary>Shows a text, page by page.</summary>
    /// <param name="text">What is said. An empty line begins a new page.</param>
    /// <param name="speaker">Who says it.</param>
    /// <param name="onDone">Runs once, when she has read all of it; at once when there is nothing to read.</param>
    void ShowText(string text, SpeakerInfo speaker, Action? onDone = null);

    /// <summary>She has tapped: shows the whole page, then the next one, then closes.</summary>
    void Next();

    /// <summary>Closes it at once. Whoever waits for the end of the text is not called.</summary>
    void Hide();
}
