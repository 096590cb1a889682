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
    private const float SecondsPerLine = 1.2f;

    // Pause before another villager writes, so that the player doesn't get several chats at once.
    private const float SecondsBetweenPeople = 30;

    private readonly DialogTextSubstitution _tags = new();
    private readonly Dictionary<string, ChatGraph> _chats = [];
    private readonly OrderedDictionary<IActor, ChatConversation> _conversations = [];
    private readonly Dictionary<ChatGraph, RoutineInstance> _pushes = [];
    private RoutineInstance? _sending;
    private IActor? _lastSender;
    private double _quietUntil;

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
    private bool IsQuiet => Stage.Current.Now >= _quietUntil || !SystemLocator.CutsceneSystem.IsStoryEnabled;

    public IEnumerator Initialize()
    {
        foreach (ChatGraph chat in Stage.Current.Content.All<ChatScript>().SelectMany(static script => script.Chats))
        {
            chat.System = new ChatDialogPresenter(this, chat);
            _chats.Add(chat.Name, chat);
        }
        SystemLocator.CutsceneSystem.CutsceneEnded += SendSoon;
        yield break;
    }

    public void NewGame()
    {
        Clear();
        GameEvents.DayStarted += OnDayStarted;
        GameEvents.SceneChanged += SendSoon;
        EVENT.Register<GameplayStartedEvent>(ContinueChats);
    }

    public void Clear()
    {
        GameEvents.DayStarted -= OnDayStarted;
        GameEvents.SceneChanged -= SendSoon;
        _sending?.Cancel();
        foreach (RoutineInstance push in _pushes.Values) push.Cancel();
        _pushes.Clear();
        (_lastSender, _quietUntil) = (null, 0);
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

    /// <summary>
    /// Finds the chat that a villager sends when this quest begins, has failed or has one day left. Null if there is none.
    /// </summary>
    /// <param name="quest">The quest.</param>
    /// <param name="reason">"start", "fail" or "last day", as in the heading of the chat.</param>
    public ChatGraph? Find(QuestData quest, string reason) => _chats.GetValueOrDefault($"quest {quest.name} {reason}");

    /// <summary>Whether the chat is queued or running.</summary>
    public bool IsUnderWay(ChatGraph chat) =>
        _conversations.Values.Any(conversation => conversation.Playing == chat || conversation.Waiting.Contains(chat));

    /// <summary>Queues a chat, which is sent as soon as possible.</summary>
    /// <param name="chat">The chat.</param>
    /// <param name="processor">Replaces tags that the game itself doesn't know, or null.</param>
    /// <param name="onMark">Called with the player's decision: see <see cref="ChatGraph.MarkReached"/>.</param>
    public void RegisterChat(ChatGraph chat, ISubstitutionTextProcessor? processor = null, Action<DialogMark>? onMark = null)
    {
        if (SystemLocator.ActorSystem.FindActor(chat.Person) is not WorldNpcActor villager)
        {
            GameLog.Log($"[ChatSystem] {chat.Name} - there is no villager {chat.Person}");
            return;
        }
        ChatConversation conversation = With(villager);
        if (conversation.Waiting.Contains(chat))
        {
            GameLog.Log($"[ChatSystem] {chat.Name} - is already queued");
            return;
        }
        if (conversation.Playing == chat) GiveUp(conversation); // the villager asks again
        GameLog.Log($"[ChatSystem] {chat.Name} - Register to play with actor {villager.Name}");
        chat.Actor = villager;
        chat.SubstitutionTextProcessor = processor;
        if (onMark is not null) chat.MarkReached += onMark;
        conversation.Waiting.Add(chat);
        SendSoon();
    }

    /// <summary>
    /// Withdraws a quest's chat when it is too late for it. Otherwise the villager would wait for an answer and write nothing
    /// else.
    /// </summary>
    /// <inheritdoc cref="Find"/>
    public void Cancel(QuestData quest, string reason)
    {
        if (Find(quest, reason) is { } chat) Cancel(chat);
    }

    /// <summary>Removes a chat from the queue, or ends it if the villager is waiting for an answer.</summary>
    public void Cancel(ChatGraph chat)
    {
        foreach (ChatConversation conversation in _conversations.Values.ToArray())
        {
            if (conversation.Waiting.Remove(chat)) chat.Initialize();
            if (conversation.Playing == chat) GiveUp(conversation);
        }
    }

    /// <summary>Adds a message: the player's at once, a villager's after the time that he needs to write it.</summary>
    internal void ShowLine(ChatGraph chat, string text, SpeakerInfo speaker, Action? onDone, ISubstitutionTextProcessor? processor)
    {
        if (chat.IsSaid || string.IsNullOrWhiteSpace(text))
        {
            onDone?.Invoke();
            return;
        }
        if (speaker.IsPlayer) Write();
        else _pushes[chat] = RoutineRunner.Run(Push(Write), "Chat push");

        void Write()
        {
            _pushes.Remove(chat);
            chat.SetSaid();
            Add(With(chat.Actor!), _tags.FillIn(TranslationTracker.Retranslate(text), processor), speaker.IsPlayer);
            onDone?.Invoke();
        }
    }

    /// <summary>Shows these answers until the player chooses one.</summary>
    internal DialogChoiceSet ShowChoices(ChatGraph chat, DialogChoiceSet choices)
    {
        ChatConversation conversation = With(chat.Actor!);
        var asked = new DialogChoiceSet();
        foreach ((int place, DialogChoiceSet.Choice choice) in choices.Choices.Index())
        {
            string words = _tags.FillIn(choice.Text, chat.SubstitutionTextProcessor);
            asked.AddChoice(words, () => Answer(place, words, choice.OnPick));
        }
        Offer(conversation, asked);
        chat.Ask();
        return asked;

        void Answer(int place, string words, Action? onPick)
        {
            if (conversation.Answers != asked) return; // the player has answered already

            asked.Answer = place;
            Offer(conversation, null);
            Add(conversation, TranslationTracker.Retranslate(words), isPlayer: true);
            onPick?.Invoke();
        }
    }

    private ChatConversation With(IActor actor)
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

    private void Offer(ChatConversation conversation, DialogChoiceSet? answers)
    {
        conversation.Offer(answers);
        AnswersChanged.RaiseSafely(conversation, Log);
    }

    private static IEnumerator Push(Action write)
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
            if (isOld && conversation.Answers is not null && conversation.Waiting.Exists(static chat => chat.HasPlayable()))
            {
                GiveUp(conversation);
            }
        }
        SendSoon();
    }

    private void GiveUp(ChatConversation conversation)
    {
        if (conversation.Playing is not { } chat) return;

        if (_pushes.Remove(chat, out RoutineInstance? push)) push.Cancel();
        Offer(conversation, null);
        chat.GiveUp();
    }

    /// <summary>Starts to send queued chats, one after the other, unless this is already happening.</summary>
    private void SendSoon()
    {
        bool hasToSend = _conversations.Values.Any(static conversation => conversation.Waiting.Count > 0 && conversation.Playing is null);
        if (hasToSend && _sending is null or { IsComplete: true }) _sending = RoutineRunner.Run(Send(), "Chat start");
    }

    private IEnumerator Send()
    {
        yield return Wait.Until(static () => GLOBAL.App.IsIdle);
        while (FindNext() is var (next, chat))
        {
            if (next.Actor == _lastSender || IsQuiet) Begin(next, chat);
            else yield return Wait.Until(() => IsQuiet);
            yield return Wait.Until(static () => GLOBAL.App.IsIdle);
        }
    }

    /// <summary>Finds the next chat to send. The villager who wrote last goes first.</summary>
    private (ChatConversation With, ChatGraph Chat)? FindNext()
    {
        foreach (ChatConversation conversation in _conversations.Values.OrderByDescending(one => one.Actor == _lastSender))
        {
            if (conversation.Playing is not null || IsBachelorHere(conversation.Actor.Data)) continue;
            if (conversation.Waiting.Find(static chat => chat.HasPlayable()) is { } chat) return (conversation, chat);
        }
        return null;
    }

    /// <summary>Whether the villager is a bachelor in the current place. He then doesn't write; all other villagers do.</summary>
    private static bool IsBachelorHere(ActorData man) => man is BachelorData && SystemLocator.ActorSystem.IsHere(man);

    private void Begin(ChatConversation conversation, ChatGraph chat)
    {
        conversation.Waiting.Remove(chat);
        conversation.Playing = chat;
        (_lastSender, _quietUntil) = (conversation.Actor, Stage.Current.Now + SecondsBetweenPeople);
        chat.Write(() => End(conversation));
    }

    /// <summary>Continues the chats that were running when the game was saved.</summary>
    private void ContinueChats()
    {
        foreach (ChatConversation conversation in _conversations.Values.ToArray()) conversation.Playing?.Write(() => End(conversation));
        SendSoon();
    }

    private void End(ChatConversation conversation)
    {
        conversation.Playing = null;
        SendSoon();
    }

    private static SavedChat Write(ChatConversation conversation) => new(
        conversation.Actor.Data.id,
        [.. conversation.Lines],
        [.. conversation.Waiting.Select(static chat => chat.Name)],
        conversation.Playing?.Name,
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
        ChatConversation conversation = With(villager);
        conversation.Restore(saved.ReadList<ChatLine>("lines").Where(static line => line.Date.Exists()), saved.Read<int?>("unread", null));
        if (saved.Read("playing", "") is not "" and var playing && Find(playing) is { } chat)
        {
            if (chat.Restore(saved.Read("node", 0))) conversation.Playing = chat;
            else conversation.Waiting.Add(chat);
        }
        foreach (string name in saved.ReadList<string>("waiting"))
        {
            if (Find(name) is { } next) conversation.Waiting.AddUnique(next);
        }

        ChatGraph? Find(string name)
        {
            if (_chats.TryGetValue(name, out ChatGraph? found) && found.Person == villager.Data)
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

    /// <summary>Saved conversation. The running chat and its node are left out if there is none.</summary>
    private sealed record SavedChat(
        int actor,
        ChatLine[] lines,
        string[] waiting,
        [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string? playing,
        [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] int? node,
        int unread);
}
