namespace tovarine.util;

/// <summary>
/// Something that the <see cref="UpdateRunner"/> does in every frame. It never does anything else, so it is safe to keep.
/// </summary>
public sealed class UpdateInstance(Action body, Func<bool> stopTest, Action? onEnd) : Component
{
    /// <summary>Ends it at once, without the end action.</summary>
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
