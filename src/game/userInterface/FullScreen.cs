namespace userInterface;

/// <summary>Switches between window and full screen by F11, and stores the choice in the preferences of this computer.</summary>
public sealed class FullScreen : Component
{
    private const string PreferenceName = "FullScreen";

    private bool _wasFullScreen;

    protected override void OnCreate()
    {
        Stage.Frame.IsFullScreen |= Stage.Platform.Preferences.Get(PreferenceName, false);
        // A start option applies to this run only, so it isn't stored.
        _wasFullScreen = Stage.Frame.IsFullScreen;
    }

    protected override void OnEnable() => Stage.Input.KeyPressed += OnKeyPressed;
    protected override void OnDisable() => Stage.Input.KeyPressed -= OnKeyPressed;

    protected override void OnUpdate()
    {
        if (Stage.Frame.IsFullScreen == _wasFullScreen) return;

        _wasFullScreen = Stage.Frame.IsFullScreen;
        Stage.Platform.Preferences.Set(PreferenceName, _wasFullScreen);
    }

    private void OnKeyPressed(Key key)
    {
        if (key == Key.F11) Stage.Frame.IsFullScreen = !Stage.Frame.IsFullScreen;
    }
}
