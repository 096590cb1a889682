using actor;
using player;
using userInterface;

namespace relation;

/// <summary>
/// Shows a villager's hearts: three golden ones for friends, six pink ones for bachelors. Hidden for anyone who has no hearts.
/// </summary>
public sealed class HeartView(UITheme theme) : Hearts(theme, maxCount: 6)
{
    private (IActor?, string) _shown;

    public void Set(IActor? actor)
    {
        IsVisible = actor?.Data is NPCData and not AntagonistData;
        if (actor is null || !IsVisible) return;

        LevelProgress hearts = actor.GetLevel();
        string icon = actor.Data is not BachelorData ? "heart-friend" : actor.IsRejected() ? "heart-rejected" : "heart-full";
        if (_shown == (actor, icon)) Count = hearts.level;
        else Show(hearts.level, hearts.maxLevel, icon);
        _shown = (actor, icon);
    }
}
