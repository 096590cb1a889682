namespace tovarine.util;

public static class TransformUtil
{
    /// <summary>Ends them after this frame, the last one first.</summary>
    public static void DestroyChildren(this SceneObject thing)
    {
        for (int i = thing.Children.Count - 1; i >= 0; i--) thing.Children[i].Destroy();
    }

    /// <summary>Ends them at once, the first one first.</summary>
    public static void DestroyChildrenNow(this SceneObject thing)
    {
        while (thing.Children.Count > 0) thing.Children[0].DestroyNow();
    }
}
