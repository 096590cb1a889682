using System.Collections;
using actor;
using core;
using gameEvent;
using quest;

namespace screens;

/// <summary>What waits behind her phone. The badges of the menus show it.</summary>
public sealed class MenuNotificationState : IGameSystem
{
    private QuestNews _questNews = null!;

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

    /// <summary>Villagers whom she has not met yet.</summary>
    public NotificationSet<IActor> NewActors { get; }

    /// <summary>Villagers who have written to her.</summary>
    public NotificationSet<IActor> ChatActors { get; }

    /// <summary>What she has been asked, or may fetch a reward for.</summary>
    public NotificationSet<IQuestInstance> Quests { get; }

    /// <summary>How much there is altogether.</summary>
    public int Count => NewActors.Count + ChatActors.Count + Quests.Count;

    public IEnumerator Initialize()
    {
        _questNews = new QuestNews(this, SystemLocator.QuestSystem);
        _questNews.Follow();
        yield break;
    }

    public void NewGame()
    {
        ResetActors();
        GameEvents.GameplayStarted += _questNews.Remind;
    }

    /// <summary>Forgets everything before another game begins. Nobody is told.</summary>
    public void ResetActors()
    {
        NewActors.Forget();
        ChatActors.Forget();
        Quests.Forget();
    }

    internal void TellChanged() => Changed.Tell(Stage.Current.Log);
}
