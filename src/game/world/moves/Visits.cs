using gameEvent;
using time;

namespace environment;

/// <summary>
/// Lets things of a place be there only at their hours: a cat that spends the afternoon elsewhere. Nobody ever sees it come
/// or go.
/// </summary>
internal sealed class Visits(IReadOnlyList<(PlaceThing Thing, SceneObject Place)> visitors) : Component
{
    // World units: a whole cat is out of sight then.
    private const float Margin = 2;

    protected override void OnEnable()
    {
        GameEvents.TimeChanged += RefreshUnseen;
        foreach ((PlaceThing thing, SceneObject place) in visitors) place.IsActive = thing.IsThereAt(Time.Now);
    }

    protected override void OnDisable() => GameEvents.TimeChanged -= RefreshUnseen;

    private void RefreshUnseen()
    {
        Rect seen = Stage.World.View.Area.Inset(-Margin);
        foreach ((PlaceThing thing, SceneObject place) in visitors)
        {
            if (!seen.Contains(place.Foot)) place.IsActive = thing.IsThereAt(Time.Now);
        }
    }
}
