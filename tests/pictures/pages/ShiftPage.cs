using minigame;
using userInterface;

namespace pictures;

/// <summary>A shift of each kind: she is about to begin, works, rests, or has no breath left.</summary>
internal sealed class ShiftPage(string job, Action<WorkMiniGameUI>? then = null) : Component
{
    protected override void OnCreate()
    {
        WorkMiniGameUI shift = Object.Add(new WorkMiniGameUI(Stage.Kit));
        shift.Set(Stage.Content.Get<Work>(job));
        then?.Invoke(shift);
    }
}
