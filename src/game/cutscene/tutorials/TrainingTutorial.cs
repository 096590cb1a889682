using System.Collections;
using core;
using player;

namespace cutscene;

/// <summary>Tutorial for training: one hour, free of charge.</summary>
internal static class TrainingTutorial
{
    public static IEnumerator Train(ActivityType activity)
    {
        yield return Wait.For(done => SystemLocator.Get<IActivityPanels>()!.OpenTutorial(activity, done));
    }
}
