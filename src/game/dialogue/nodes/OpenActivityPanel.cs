using core;
using player;

namespace dialog;

/// <summary>She can train something now. As with a shop, the talk goes on first.</summary>
public sealed class OpenActivityPanel : DialogNode
{
    public required ActivityType ActivityType { get; init; }

    protected override void Execute()
    {
        Next();
        if (SystemLocator.Get<IActivityPanels>() is { } panels) panels.OpenActivity(ActivityType);
        else GameLog.Log($"Nobody shows trainings yet: {ActivityType} stays closed");
    }
}
