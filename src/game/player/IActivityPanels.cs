namespace player;

/// <summary>Opens the training panels, for dialogues, objects and tutorials.</summary>
public interface IActivityPanels
{
    void OpenActivity(ActivityType activity);

    /// <summary>
    /// Opens a panel for one free session in a tutorial. When it is over, the panel closes and the tutorial goes on.
    /// </summary>
    void OpenTutorial(ActivityType activity, Action onComplete);
}

/// <summary>Kinds of paid training.</summary>
public enum ActivityType { Gym, LesKomunikasi, LesPengetahuan, PerpusPengetahuan, SalonKecantikan }
