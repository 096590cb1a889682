using actor;
using player;
using userInterface;

namespace relation;

/// <summary>
/// Shows a villager's hearts: three golden ones for friends, six pink ones for bachelors. Hidden for anyone who has no hearts.
/// </summary>
public sealed class HeartView(UITheme theme) : Hearts(theme, maxCount: 6)
{
    // The villager and the icon that the hearts show now.
    private (IActor?, string) _shown;

    /// <summary>Shows the hearts of this villager. A change is animated if the same villager was shown before.</summary>
    public void Set(IActor? actor)
    {
        IsVisible = actor?.Data is NPCData and not AntagonistData;
        if (actor is null || !IsVisible) return;

        LevelProgress hearts = actor.GetLevel();
        string bachelorIcon = actor.IsRejected() ? "heart-rejected" : "heart-full";
        string icon = actor.Data is BachelorData ? bachelorIcon : "heart-friend";
        if (_shown == (actor, icon)) Count = hearts.level; // animates a change
        else Show(hearts.level, hearts.maxLevel, icon);
        _shown = (actor, icon);
    }
}
