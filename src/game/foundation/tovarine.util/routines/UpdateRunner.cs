namespace tovarine.util;

/// <summary>Calls an action in every frame, for classes that aren't components. It goes on after a scene change.</summary>
public static class UpdateRunner
{
    /// <summary>
    /// Calls the body in every frame until the stop test is true, then calls the end action. The name is used in the log.
    /// </summary>
    public static UpdateInstance Run(Action body, Func<bool> stopTest, Action? onEnd, string name) =>
        Stage.Current.Persistent.Add(name).Add(new UpdateInstance(body, stopTest, onEnd));
}
