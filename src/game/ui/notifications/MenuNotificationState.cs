using actor;

namespace userInterface;

/// <summary>What waits behind her phone. The badges of the menus show it.</summary>
public sealed class MenuNotificationState
{
    public MenuNotificationState()
    {
        NewActors = new NotificationSet<IActor>(this, unique: false);
        ChatActors = new NotificationSet<IActor>(this, unique: true);
    }

    public event Action? Changed;

    /// <summary>Villagers whom she has not met yet.</summary>
    public NotificationSet<IActor> NewActors { get; }

    /// <summary>Villagers who have written to her.</summary>
    public NotificationSet<IActor> ChatActors { get; }

    /// <summary>How much there is altogether.</summary>
    public int Count => NewActors.Count + ChatActors.Count;

    /// <summary>Forgets everything before another game begins. Nobody is told.</summary>
    public void ResetActors()
    {
        NewActors.Forget();
        ChatActors.Forget();
    }

    internal void TellChanged() => Changed.Tell(Stage.Current.Log);
}
