using System.Collections;
using actor;
using chat;
using core;
using localization;
using quest;

namespace phone;

/// <summary>Holds what is new on the phone: messages, quests and villagers. The badges on its buttons show the numbers.</summary>
public sealed class MenuNotificationState : IGameSystem
{
    private QuestNotifier _questNotifier = null!;

    // Ids of the quests that were new when the game was saved, or null in older saves.
    private int[]? _newQuestIds;

    public MenuNotificationState()
    {
        NewActors = new NotificationSet<IActor>(this, unique: false); // a villager is new only once
        ChatActors = new NotificationSet<IActor>(this, unique: true);
        Quests = new NotificationSet<IQuestInstance>(this, unique: true);
    }

    /// <summary>Raised for each change of the sets, see <see cref="NotificationSet{T}"/>. Not used by the game.</summary>
    public event Action? Changed;

    /// <summary>The name of this system in saved games, kept from older versions.</summary>
    public string Alias => "userInterface.UI";
    public int Priority => -9; // before the relations, which may send a message as soon as a game starts
    public LocalizeString SavedPartName => LeftOutTexts.Chats;

    /// <summary>Villagers with a badge in the list of people. Only saved games contain any; the game itself adds none.</summary>
    public NotificationSet<IActor> NewActors { get; }

    /// <summary>Villagers with unread messages.</summary>
    public NotificationSet<IActor> ChatActors { get; }

    /// <summary>Quests that are new, and finished ones with a reward to claim.</summary>
    public NotificationSet<IQuestInstance> Quests { get; }

    /// <summary>Number of all new entries, including today's reward.</summary>
    public int Count => NewActors.Count + ChatActors.Count + Quests.Count + (RewardSystem.CanTake ? 1 : 0);

    private static DailyRewardSystem RewardSystem => SystemLocator.Get<DailyRewardSystem>()!;

    public IEnumerator Initialize()
    {
        _questNotifier = new QuestNotifier(this, SystemLocator.QuestSystem);
        _questNotifier.Subscribe();
        new ChatNotifier(this, SystemLocator.ChatSystem).Subscribe();
        yield break;
    }

    public void NewGame()
    {
        ResetActors();
        _newQuestIds = null;
        GameEvents.GameplayStarted += OnGameplayStarted;
    }

    public object Save() => new SerializeData(
        GetNames(NewActors), GetNames(ChatActors), [.. Quests.Entries.Select(static quest => quest.Data.id)]);

    public void Load(SavedPart saved)
    {
        NewActors.Restore(ReadActors("newActor"));
        ChatActors.Restore(ReadActors("chatLog"));
        _newQuestIds = saved.Read<int[]?>("quests", null);

        IEnumerable<IActor> ReadActors(string member)
        {
            foreach (string name in saved.ReadList<string>(member))
            {
                if (SystemLocator.ActorSystem.TryGetActorByName(name, out IActor? actor)) yield return actor;
                else saved.Skip($"there is no villager {name}");
            }
        }
    }

    /// <summary>
    /// Clears all sets, not only those of villagers, without raising <see cref="Changed"/>. Call before another game begins.
    /// </summary>
    public void ResetActors()
    {
        NewActors.ClearSilently();
        ChatActors.ClearSilently();
        Quests.ClearSilently();
    }

    internal void RaiseChanged() => Changed.RaiseSafely(Stage.Current.Log);

    private void OnGameplayStarted()
    {
        _questNotifier.MarkNewQuests(_newQuestIds);
        // In older saves, all messages since the player's last answer count as unread, even those of villagers without a badge.
        foreach (ChatConversation chat in SystemLocator.ChatSystem.Conversations.Values)
        {
            if (!ChatActors.Contains(chat.Actor)) chat.MarkRead();
        }
        // Until the server has answered, no reward is counted.
        RewardSystem.RequestRewards().LogFailure(Stage.Current.Log);
    }

    private static string[] GetNames(NotificationSet<IActor> actors) => [.. actors.Entries.Select(static actor => actor.Data.name)];

    /// <summary>Format in saved games. The names must not change.</summary>
    private sealed record SerializeData(string[] newActor, string[] chatLog, int[] quests);
}
