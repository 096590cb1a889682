using System.Collections;
using actor;
using core;

namespace screens;

/// <summary>What waits behind her phone. The badges of the menus show it.</summary>
public sealed class MenuNotificationState : IGameSystem
{
    public MenuNotificationState()
    {
        NewActors = new NotificationSet<IActor>(this, unique: false);
        ChatActors = new NotificationSet<IActor>(this, unique: true);
    }

    public event Action? Changed;

    /// <summary>So saves have always called it.</summary>
    public string Alias => "userInterface.UI";
    public int Priority => -9;

    /// <summary>Villagers whom she has not met yet.</summary>
    public NotificationSet<IActor> NewActors { get; }

    /// <summary>Villagers who have written to her.</summary>
    public NotificationSet<IActor> ChatActors { get; }

    /// <summary>How much there is altogether.</summary>
    public int Count => NewActors.Count + ChatActors.Count;

    public IEnumerator Initialize()
    {
        yield break;
    }

    public void NewGame() => ResetActors();

    /// <summary>Forgets everything before another game begins. Nobody is told.</summary>
    public void ResetActors()
    {
        NewActors.Forget();
        ChatActors.Forget();
    }

    internal void TellChanged() => Changed.Tell(Stage.Current.Log);
}
