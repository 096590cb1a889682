using chat;
using core;
using dialog;

namespace quest;

/// <summary>A quest that somebody asks of her on the phone. It begins when she has said yes.</summary>
public abstract class AskedByPhone(QuestData quest) : QuestInstance(quest)
{
    // In a saved game.
    private bool _isWaiting;

    private bool _hasAnswered;

    /// <summary>She has yet to answer.</summary>
    protected bool IsAsking => Chat is { } chat && Phone.IsUnderWay(chat);

    private static ChatSystem Phone => SystemLocator.ChatSystem;

    private ChatGraph? Chat => Phone.Find(Data, "start");

    /// <summary>Who has no words for it does not wait for an answer.</summary>
    public override void Begin()
    {
        if (Chat is not { } chat) Start();
        else SetUp(() => Phone.RegisterChat(chat, this as ISubstitutionTextProcessor, OnChatMark), () => StopAsking(chat));
    }

    /// <summary>The chat itself is in the same save.</summary>
    public override void Restore(SavedPart? saved, QuestState state)
    {
        base.Restore(saved, state);
        _isWaiting = state == QuestState.WaitStart;
        if (_isWaiting && Chat is { } chat) SetUp(() => chat.MarkReached += OnChatMark, () => StopAsking(chat));
    }

    /// <summary>If a damaged save has lost the chat, he asks anew: she could never answer.</summary>
    public override void GoOn()
    {
        if (!_isWaiting) base.GoOn();
        else if (!IsAsking)
        {
            Release();
            Begin();
        }
    }

    /// <summary>She has said no.</summary>
    protected virtual void Refuse() => Quests.Fail(this);

    private void OnChatMark(DialogMark mark)
    {
        _hasAnswered = true; // what he says to that she still reads
        if (mark == DialogMark.QUEST_FAIL) Refuse();
        if (mark != DialogMark.QUEST_START) return;

        Release();
        Start();
    }

    private void StopAsking(ChatGraph chat)
    {
        chat.MarkReached -= OnChatMark;
        if (!_hasAnswered) Phone.Withdraw(chat);
    }
}
