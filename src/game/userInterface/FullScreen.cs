namespace userInterface;

/// <summary>Switches between window and full screen by F11, and stores the choice in the preferences of this computer.</summary>
public sealed class FullScreen : Component
{
    private const string Name = "FullScreen";

    private bool _wasFull;

    protected override void OnCreate()
    {
        Stage.Frame.IsFullScreen |= Stage.Platform.Preferences.Get(Name, false);
        // A start option applies to this run only, so it isn't stored.
        _wasFull = Stage.Frame.IsFullScreen;
    }

    protected override void OnEnable() => Stage.Input.KeyPressed += Switch;
    protected override void OnDisable() => Stage.Input.KeyPressed -= Switch;

    protected override void OnUpdate()
    {
        if (Stage.Frame.IsFullScreen == _wasFull) return;

        _wasFull = Stage.Frame.IsFullScreen;
        Stage.Platform.Preferences.Set(Name, _wasFull);
    }

    private void Switch(Key key)
    {
        if (key == Key.F11) Stage.Frame.IsFullScreen = !Stage.Frame.IsFullScreen;
    }
}
