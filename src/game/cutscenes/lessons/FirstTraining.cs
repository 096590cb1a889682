using System.Collections;
using core;
using player;

namespace cutscene;

/// <summary>She trains for an hour, and it costs nothing.</summary>
internal static class FirstTraining
{
    public static IEnumerator Train(ActivityType activity)
    {
        yield return Wait.For(done => SystemLocator.Get<IActivityPanels>()!.OpenLesson(activity, done));
    }
}
