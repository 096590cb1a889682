using dialog;
using tovarine.util;

namespace chat;

/// <summary>Shows the lines of a chat on the phone. There is no dialogue box, so nothing has to be confirmed or closed.</summary>
internal sealed class ChatDialogPresenter(ChatSystem chats, ChatGraph chat) : IDialogPresenter
{
    public event Action<SpeakerInfo>? SpeakerShown { add { } remove { } }
    public event Action<string>? PageShown { add { } remove { } }
    public event Action<string>? TextShown { add { } remove { } }
    public event Action? Closed { add { } remove { } }
    public event Action<SpeakerInfo, DialogChoiceSet>? ChoicesShown { add { } remove { } }
    public event Action<float>? ChoiceTimeProgress { add { } remove { } }

    public bool IsSpeaking => chat.IsPlaying;

    public void ShowText(string text, SpeakerInfo speaker, Action? onDone = null, ISubstitutionTextProcessor? processor = null) =>
        chats.ShowLine(chat, text, speaker, onDone, processor);

    public WaitCondition ShowTextAndWait(string text, SpeakerInfo speaker, ISubstitutionTextProcessor? processor = null)
    {
        bool isShown = false;
        ShowText(text, speaker, () => isShown = true, processor);
        return new WaitCondition(() => isShown || !IsSpeaking, breakTest: () => !isShown);
    }

    public void ShowChoices(SpeakerInfo speaker, DialogChoiceSet choices) => chats.ShowChoices(chat, choices);

    public WaitTask<int?> Ask(SpeakerInfo speaker, DialogChoiceSet choices)
    {
        DialogChoiceSet shownChoices = chats.ShowChoices(chat, choices);
        return new WaitTask<int?>(() => shownChoices.Answer is not null || !IsSpeaking, () => shownChoices.Answer);
    }

    public void Next() { }
    public void Hide() { }
}
