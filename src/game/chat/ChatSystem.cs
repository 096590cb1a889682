using System.Collections;
using System.Text.Json.Serialization;
using actor;
using core;
using cutscene;
using dialog;
using gameEvent;
using localization;
using quest;
using time;
using tovarine.util;

namespace chat;

/// <summary>
/// Lets villagers write to the player on the phone. A <see cref="ChatGraph"/> has the messages that a villager can send, and is
/// queued until he has finished his previous chat. A <see cref="ChatConversation"/> keeps what was written. The README of
/// <c>content/chats</c> describes the format for authors.
/// </summary>
public sealed class ChatSystem : IGameSystem
{
    private const int Version = 1;

    // Time that a villager needs to write a line.
    private const float SecondsPerLine = 1.2f;

    // Pause before another villager writes, so that the player doesn't get several chats at once.
    private const float SecondsBetweenSenders = 30;

    private readonly DialogTextSubstitution _textSubstitution = new();
    private readonly Dictionary<string, ChatGraph> _chats = [];
    private readonly OrderedDictionary<IActor, ChatConversation> _conversations = [];
    private readonly Dictionary<ChatGraph, RoutineInstance> _pendingMessages = [];
    private RoutineInstance? _sending;
    private IActor? _lastSender;

    // Time of the stage, in seconds, from which another villager may write.
    private double _pauseEnd;

    /// <summary>Raised when a villager's message has been added to the conversation.</summary>
    public event Action<ChatConversation>? LineArrived;

    /// <summary>Raised when answers that the player can choose appear or disappear.</summary>
    public event Action<ChatConversation>? AnswersChanged;

    public string Alias => "ChatSystem";
    public int Priority => 80; // before the quests, which look up chats
    public LocalizeString SavedPartName => LeftOutTexts.Chats;

    /// <summary>Conversations by villager, the one with the newest message first.</summary>
    public IReadOnlyDictionary<IActor, ChatConversation> Conversations => _conversations;

    private static Log Log => Stage.Current.Log;

    // Without the story, which developers can turn off, no pause is needed.
    private bool IsPauseOver => Stage.Current.Now >= _pauseEnd || !SystemLocator.CutsceneSystem.IsStoryEnabled;

    public IEnumerator Initialize()
    {
        foreach (ChatGraph chat in Stage.Current.Content.All<ChatScript>().SelectMany(static script => script.Chats))
        {
            chat.System = new ChatDialogPresenter(this, chat);
            _chats.Add(chat.Name, chat);
        }
        SystemLocator.CutsceneSystem.CutsceneEnded += StartSending;
        yield break;
    }

    public void NewGame()
    {
        Clear();
        GameEvents.DayStarted += OnDayStarted;
        GameEvents.SceneChanged += StartSending;
        EVENT.Register<GameplayStartedEvent>(ContinueChats);
    }

    public void Clear()
    {
        GameEvents.DayStarted -= OnDayStarted;
        GameEvents.SceneChanged -= StartSending;
        _sending?.Cancel();
        foreach (RoutineInstance pendingMessage in _pendingMessages.Values) pendingMessage.Cancel();
        _pendingMessages.Clear();
        _lastSender = null;
        _pauseEnd = 0;
        _conversations.Clear();
        foreach (ChatGraph chat in _chats.Values) chat.Initialize();
    }

    public object Save() => new SerializeData(Version, [.. _conversations.Values.Select(Write)]);

    public void Load(SavedPart saved)
    {
        saved.ReadVersion("version", Version);
        foreach (SavedPart? conversation in saved.ReadParts("chats"))
        {
            if (conversation is not null) Read(conversation);
        }
    }

    /// <summary>Finds the chat that a villager sends about this quest for this reason, or returns null if there is none.</summary>
    public ChatGraph? Find(QuestData quest, ChatReason reason) => _chats.GetValueOrDefault(QuestChatHeading.Of(quest, reason));

    /// <summary>Whether the chat is queued or running.</summary>
    public bool IsQueuedOrRunning(ChatGraph chat) =>
        _conversations.Values.Any(conversation => conversation.RunningChat == chat || conversation.QueuedChats.Contains(chat));

    /// <summary>
    /// Queues a chat, which is sent as soon as possible. <paramref name="processor"/> replaces the tags that only this chat has, and
    /// <paramref name="onMark"/> is called with the player's decision: see <see cref="ChatGraph.MarkReached"/>.
    /// </summary>
    public void RegisterChat(ChatGraph chat, ISubstitutionTextProcessor? processor = null, Action<DialogMark>? onMark = null)
    {
        if (SystemLocator.ActorSystem.FindActor(chat.SenderData) is not WorldNpcActor villager)
        {
            GameLog.Log($"[ChatSystem] {chat.Name} - there is no villager {chat.SenderData}");
            return;
        }
        ChatConversation conversation = ConversationWith(villager);
        if (conversation.QueuedChats.Contains(chat))
        {
            GameLog.Log($"[ChatSystem] {chat.Name} - is already queued");
            return;
        }
        if (conversation.RunningChat == chat) EndUnanswered(conversation); // the villager asks again
        GameLog.Log($"[ChatSystem] {chat.Name} - Register to play with actor {villager.Name}");
        chat.Actor = villager;
        chat.SubstitutionTextProcessor = processor;
        if (onMark is not null) chat.MarkReached += onMark;
        conversation.QueuedChats.Add(chat);
        StartSending();
    }

    /// <summary>Withdraws a quest's chat that comes too late: the villager would wait for an answer, and write nothing else.</summary>
    public void Cancel(QuestData quest, ChatReason reason)
    {
        if (Find(quest, reason) is { } chat) Cancel(chat);
    }

    /// <summary>Removes a chat from the queue, or ends it if it is running.</summary>
    public void Cancel(ChatGraph chat)
    {
        foreach (ChatConversation conversation in _conversations.Values.ToArray())
        {
            if (conversation.QueuedChats.Remove(chat)) chat.Initialize();
            if (conversation.RunningChat == chat) EndUnanswered(conversation);
        }
    }

    /// <summary>Adds a message: the player's at once, a villager's after the time that he needs to write it.</summary>
    internal void ShowLine(ChatGraph chat, string text, SpeakerInfo speaker, Action? onDone, ISubstitutionTextProcessor? processor)
    {
        if (chat.IsCurrentNodeShown || string.IsNullOrWhiteSpace(text))
        {
            onDone?.Invoke();
            return;
        }
        if (speaker.IsPlayer) AddMessage();
        else _pendingMessages[chat] = RoutineRunner.Run(WriteAfterDelay(AddMessage), "Chat push");

        void AddMessage()
        {
            _pendingMessages.Remove(chat);
            chat.SetCurrentNodeShown();
            Add(ConversationWith(chat.Actor!), _textSubstitution.FillIn(TranslationTracker.Retranslate(text), processor), speaker.IsPlayer);
            onDone?.Invoke();
        }
    }

    /// <summary>Shows these answers until the player chooses one.</summary>
    internal DialogChoiceSet ShowChoices(ChatGraph chat, DialogChoiceSet choices)
    {
        ChatConversation conversation = ConversationWith(chat.Actor!);
        var shownChoices = new DialogChoiceSet();
        foreach ((int index, DialogChoiceSet.Choice choice) in choices.Choices.Index())
        {
            string text = _textSubstitution.FillIn(choice.Text, chat.SubstitutionTextProcessor);
            shownChoices.AddChoice(text, () => PickAnswer(index, text, choice.OnPick));
        }
        SetAnswers(conversation, shownChoices);
        chat.OnChoicesShown();
        return shownChoices;

        void PickAnswer(int index, string text, Action? onPick)
        {
            if (conversation.Answers != shownChoices) return; // the player has answered already

            shownChoices.Answer = index;
            SetAnswers(conversation, null);
            Add(conversation, TranslationTracker.Retranslate(text), isPlayer: true);
            onPick?.Invoke();
        }
    }

    private ChatConversation ConversationWith(IActor actor)
    {
        if (_conversations.TryGetValue(actor, out ChatConversation? conversation)) return conversation;

        conversation = new ChatConversation(actor);
        _conversations.Add(actor, conversation);
        return conversation;
    }

    private void Add(ChatConversation conversation, string text, bool isPlayer)
    {
        _conversations.Remove(conversation.Actor);
        _conversations.Insert(0, conversation.Actor, conversation);
        conversation.Add(new ChatLine(isPlayer, text, Date.Now.GetDayOfStory()));
        if (!isPlayer) LineArrived.RaiseSafely(conversation, Log);
    }

    private void SetAnswers(ChatConversation conversation, DialogChoiceSet? answers)
    {
        conversation.SetAnswers(answers);
        AnswersChanged.RaiseSafely(conversation, Log);
    }

    private static IEnumerator WriteAfterDelay(Action write)
    {
        yield return Wait.Seconds(SecondsPerLine);
        if (GLOBAL.IsScenePlaying) yield return Wait.Until(static () => !GLOBAL.IsScenePlaying);
        write();
    }

    /// <summary>Ends chats that the player hasn't answered for a whole day if the villager has something else to write.</summary>
    private void OnDayStarted()
    {
        foreach (ChatConversation conversation in _conversations.Values.ToArray())
        {
            bool isOld = conversation.Lines is [.., var last] && last.day < Date.Now.GetDayOfStory() - 1;
            if (isOld && conversation.Answers is not null && conversation.QueuedChats.Exists(static chat => chat.HasPlayable()))
            {
                EndUnanswered(conversation);
            }
        }
        StartSending();
    }

    private void EndUnanswered(ChatConversation conversation)
    {
        if (conversation.RunningChat is not { } chat) return;

        if (_pendingMessages.Remove(chat, out RoutineInstance? pendingMessage)) pendingMessage.Cancel();
        SetAnswers(conversation, null);
        chat.EndUnanswered();
    }

    /// <summary>Starts to send queued chats, one after the other, unless this is already happening.</summary>
    private void StartSending()
    {
        bool hasToSend =
            _conversations.Values.Any(static conversation => conversation.QueuedChats.Count > 0 && conversation.RunningChat is null);
        if (hasToSend && _sending is null or { IsComplete: true }) _sending = RoutineRunner.Run(SendQueuedChats(), "Chat start");
    }

    private IEnumerator SendQueuedChats()
    {
        yield return Wait.Until(static () => GLOBAL.App.IsIdle);
        while (FindNext() is { } next)
        {
            if (next.Conversation.Actor == _lastSender || IsPauseOver) Begin(next.Conversation, next.Chat);
            else yield return Wait.Until(() => IsPauseOver);
            yield return Wait.Until(static () => GLOBAL.App.IsIdle);
        }
    }

    /// <summary>Finds the next chat to send, or returns null if there is none. The villager who wrote last goes first.</summary>
    private (ChatConversation Conversation, ChatGraph Chat)? FindNext()
    {
        foreach (ChatConversation conversation in _conversations.Values.OrderByDescending(other => other.Actor == _lastSender))
        {
            if (conversation.RunningChat is not null || IsBachelorPresent(conversation.Actor.Data)) continue;
            if (conversation.QueuedChats.Find(static chat => chat.HasPlayable()) is { } chat) return (conversation, chat);
        }
        return null;
    }

    /// <summary>Whether the villager is a bachelor in the current place. He then doesn't write; all other villagers do.</summary>
    private static bool IsBachelorPresent(ActorData actorData) =>
        actorData is BachelorData && SystemLocator.ActorSystem.IsPresent(actorData);

    private void Begin(ChatConversation conversation, ChatGraph chat)
    {
        conversation.QueuedChats.Remove(chat);
        conversation.RunningChat = chat;
        _lastSender = conversation.Actor;
        _pauseEnd = Stage.Current.Now + SecondsBetweenSenders;
        chat.StartOrContinue(() => End(conversation));
    }

    /// <summary>Continues the chats that were running when the game was saved.</summary>
    private void ContinueChats()
    {
        foreach (ChatConversation conversation in _conversations.Values.ToArray())
        {
            conversation.RunningChat?.StartOrContinue(() => End(conversation));
        }
        StartSending();
    }

    private void End(ChatConversation conversation)
    {
        conversation.RunningChat = null;
        StartSending();
    }

    private static SavedChat Write(ChatConversation conversation) => new(
        conversation.Actor.Data.id,
        [.. conversation.Lines],
        [.. conversation.QueuedChats.Select(static chat => chat.Name)],
        conversation.RunningChat?.Name,
        conversation.LastNode?.Id,
        conversation.UnreadLines);

    private void Read(SavedPart saved)
    {
        int id = saved.Read("actor", 0);
        if (!SystemLocator.ActorSystem.TryGetActor(id, out IActor? villager))
        {
            saved.Skip($"there is no villager {id}");
            return;
        }
        ChatConversation conversation = ConversationWith(villager);
        IEnumerable<ChatLine> lines = saved.ReadList<ChatLine>("lines").Where(static line => line.Date.IsValid());
        conversation.Restore(lines, saved.Read<int?>("unread", null));
        string runningChat = saved.Read("playing", "");
        if (runningChat != "" && FindChat(runningChat) is { } chat)
        {
            if (chat.Restore(saved.Read("node", 0))) conversation.RunningChat = chat;
            else conversation.QueuedChats.Add(chat);
        }
        foreach (string name in saved.ReadList<string>("waiting"))
        {
            if (FindChat(name) is { } next) conversation.QueuedChats.AddUnique(next);
        }

        ChatGraph? FindChat(string name)
        {
            if (_chats.TryGetValue(name, out ChatGraph? found) && found.SenderData == villager.Data)
            {
                found.Actor = villager;
                return found;
            }
            saved.Skip($"{villager.Data} has no chat \"{name}\"");
            return null;
        }
    }

    /// <summary>Data of this system in a save. The member names are part of the save format.</summary>
    private sealed record SerializeData(int version, SavedChat[] chats);

    /// <summary>Saved conversation.</summary>
    /// <param name="actor">Id of the villager.</param>
    /// <param name="lines">All messages.</param>
    /// <param name="waiting">Names of the queued chats.</param>
    /// <param name="playing">Name of the running chat. Left out if there is none.</param>
    /// <param name="node">Id of the last visible node of the running chat. Left out if there is none.</param>
    /// <param name="unread">Number of messages that the player hasn't seen.</param>
    private sealed record SavedChat(
        int actor,
        ChatLine[] lines,
        string[] waiting,
        [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string? playing,
        [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] int? node,
        int unread);
}
