namespace player;

/// <summary>What talks ask of whoever shows the trainings.</summary>
public interface IActivityPanels
{
    void OpenActivity(ActivityType activity);
}

/// <summary>What she can train for money.</summary>
public enum ActivityType { Gym, LesKomunikasi, LesPengetahuan, PerpusPengetahuan, SalonKecantikan }
