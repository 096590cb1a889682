using System.Collections;
using actor;
using chat;
using core;
using localization;
using quest;

namespace phone;

/// <summary>What waits behind her phone. The badges of the menus show it.</summary>
public sealed class MenuNotificationState : IGameSystem
{
    private QuestNews _questNews = null!;

    // By their ids: the save whose game goes on knows what she has looked at. Older ones do not.
    private int[]? _newQuests;

    public MenuNotificationState()
    {
        NewActors = new NotificationSet<IActor>(this, unique: false);
        ChatActors = new NotificationSet<IActor>(this, unique: true);
        Quests = new NotificationSet<IQuestInstance>(this, unique: true);
    }

    public event Action? Changed;

    /// <summary>So saves have always called it.</summary>
    public string Alias => "userInterface.UI";
    public int Priority => -9;
    public LocalizeString Keeps => LeftOutTexts.Chats;

    /// <summary>Villagers who are new to her. Only a save can name any: play adds nobody.</summary>
    public NotificationSet<IActor> NewActors { get; }

    /// <summary>Villagers who have written to her.</summary>
    public NotificationSet<IActor> ChatActors { get; }

    /// <summary>What she has been asked, or may fetch a reward for.</summary>
    public NotificationSet<IQuestInstance> Quests { get; }

    /// <summary>How much there is altogether, with today's present.</summary>
    public int Count => NewActors.Count + ChatActors.Count + Quests.Count + (Presents.CanTake ? 1 : 0);

    private static DailyRewardSystem Presents => SystemLocator.Get<DailyRewardSystem>()!;

    public IEnumerator Initialize()
    {
        _questNews = new QuestNews(this, SystemLocator.QuestSystem);
        _questNews.Follow();
        new ChatNews(this).Follow(SystemLocator.ChatSystem);
        yield break;
    }

    public void NewGame()
    {
        ResetActors();
        _newQuests = null;
        GameEvents.GameplayStarted += Remind;
    }

    public object Save() => new SerializeData(
        NamesIn(NewActors), NamesIn(ChatActors), [.. Quests.Entries.Select(static quest => quest.Data.id)]);

    public void Load(SavedPart saved)
    {
        NewActors.Restore(Find("newActor"));
        ChatActors.Restore(Find("chatLog"));
        _newQuests = saved.Read<int[]?>("quests", null);

        IEnumerable<IActor> Find(string member)
        {
            foreach (string name in saved.ReadList<string>(member))
            {
                if (SystemLocator.ActorSystem.TryGetActorByName(name, out IActor? actor)) yield return actor;
                else saved.LeaveOut($"nobody here is {name}");
            }
        }
    }

    /// <summary>Forgets everything before another game begins. Nobody is told.</summary>
    public void ResetActors()
    {
        NewActors.Forget();
        ChatActors.Forget();
        Quests.Forget();
    }

    internal void TellChanged() => Changed.Tell(Stage.Current.Log);

    private void Remind()
    {
        _questNews.Remind(_newQuests);
        // Older saves only know to how much she has not replied.
        foreach (ChatConversation chat in SystemLocator.ChatSystem.Conversations.Values)
        {
            if (!ChatActors.Contains(chat.Actor)) chat.MarkRead();
        }
        Presents.Open().LogFailure(Stage.Current.Log); // until there is an answer, none is counted
    }

    private static string[] NamesIn(NotificationSet<IActor> actors) => [.. actors.Entries.Select(static actor => actor.Data.name)];

    /// <summary>Its part of a save. The names stand in every saved game.</summary>
    private sealed record SerializeData(string[] newActor, string[] chatLog, int[] quests);
}
