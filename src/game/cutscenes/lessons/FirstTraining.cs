using System.Collections;
using core;
using player;

namespace cutscene;

/// <summary>She trains for an hour, and it costs nothing.</summary>
internal static class FirstTraining
{
    public static IEnumerator Train(ActivityType activity)
    {
        bool isDone = false;
        SystemLocator.Get<IActivityPanels>()!.OpenLesson(activity, () => isDone = true);
        yield return Wait.Until(() => isDone);
    }
}
