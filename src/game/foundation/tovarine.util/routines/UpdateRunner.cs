namespace tovarine.util;

/// <summary>Gives whoever is no component something to do in every frame, also across changes of scene.</summary>
public static class UpdateRunner
{
    /// <summary>
    /// Runs the body in every frame until the stop test holds, then calls the end action.
    /// The log calls it by the name given here.
    /// </summary>
    public static UpdateInstance Run(Action body, Func<bool> stopTest, Action? onEnd, string name) =>
        Stage.Current.Persistent.Add(name).Add(new UpdateInstance(body, stopTest, onEnd));
}
