namespace player;

/// <summary>What talks ask of whoever shows the trainings.</summary>
public interface IActivityPanels
{
    void OpenActivity(ActivityType activity);
}
