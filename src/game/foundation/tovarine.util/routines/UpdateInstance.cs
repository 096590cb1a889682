namespace tovarine.util;

/// <summary>
/// An action that <see cref="UpdateRunner"/> calls in every frame. The object is never reused, so a reference to it can be kept.
/// </summary>
public sealed class UpdateInstance(Action body, Func<bool> stopTest, Action? onEnd) : Component
{
    /// <summary>Stops the calls at once, without the end action.</summary>
    public void Release() => Object.DestroyNow();

    protected override void OnUpdate()
    {
        if (!stopTest())
        {
            body();
            return;
        }
        Release();
        onEnd?.Invoke();
    }
}
