namespace player;

/// <summary>What talks, things and lessons ask of whoever shows the trainings.</summary>
public interface IActivityPanels
{
    void OpenActivity(ActivityType activity);

    /// <summary>A lesson: one run that costs nothing. When the hour has passed the panel closes, and the lesson goes on.</summary>
    void OpenLesson(ActivityType activity, Action onComplete);
}

/// <summary>What she can train for money.</summary>
public enum ActivityType { Gym, LesKomunikasi, LesPengetahuan, PerpusPengetahuan, SalonKecantikan }
