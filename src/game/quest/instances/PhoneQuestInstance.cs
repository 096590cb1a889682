using chat;
using core;
using dialog;

namespace quest;

/// <summary>A quest that is offered in a phone chat. It starts when the player accepts it there.</summary>
public abstract class PhoneQuestInstance(QuestData quest) : QuestInstance(quest)
{
    // Whether the quest was offered, but not accepted, when the game was saved.
    private bool _wasUnanswered;

    private bool _hasAnswered;

    /// <summary>Whether the chat that offers the quest is still open.</summary>
    protected bool IsOfferOpen => Chat is { } chat && Chats.IsQueuedOrRunning(chat);

    private static ChatSystem Chats => SystemLocator.ChatSystem;

    // The chat that offers the quest.
    private ChatGraph? Chat => Chats.Find(Data, ChatReason.Start);

    /// <summary>Opens the chat that offers the quest. Without one, the quest starts at once.</summary>
    public override void Begin()
    {
        if (Chat is not { } chat) Start();
        else SetUp(() => Chats.RegisterChat(chat, TextProcessor, OnChatMark), () => EndOffer(chat));
    }

    /// <summary>Only subscribes to the chat again. The chat itself is saved by the <see cref="ChatSystem"/>.</summary>
    public override void Restore(SavedPart? saved, QuestState state)
    {
        base.Restore(saved, state);
        _wasUnanswered = state == QuestState.WaitStart;
        if (_wasUnanswered && Chat is { } chat) SetUp(() => chat.MarkReached += OnChatMark, () => EndOffer(chat));
    }

    /// <summary>Offers the quest anew if a damaged save has lost its chat, since the player could never answer.</summary>
    public override void Resume()
    {
        if (!_wasUnanswered) base.Resume();
        else if (!IsOfferOpen)
        {
            Release();
            Begin();
        }
    }

    /// <summary>Called when the player declines.</summary>
    protected virtual void OnDeclined() => Quests.Fail(this);

    private void OnChatMark(DialogMark mark)
    {
        _hasAnswered = true; // the chat stays open for the villager's reply
        if (mark == DialogMark.QUEST_FAIL) OnDeclined();
        if (mark != DialogMark.QUEST_START) return;

        Release();
        Start();
    }

    private void EndOffer(ChatGraph chat)
    {
        chat.MarkReached -= OnChatMark;
        if (!_hasAnswered) Chats.Cancel(chat);
    }
}
