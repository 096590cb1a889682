namespace userInterface;

/// <summary>Lets F11 switch between a window and the full screen. This computer remembers which of them she likes.</summary>
public sealed class FullScreen : Component
{
    private const string Name = "FullScreen";

    private bool _isRemembered;

    protected override void OnCreate()
    {
        _isRemembered = Stage.Machine.Preferences.Get(Name, false);
        Stage.Frame.IsFullScreen |= _isRemembered;
    }

    protected override void OnEnable() => Stage.Input.KeyPressed += Switch;
    protected override void OnDisable() => Stage.Input.KeyPressed -= Switch;

    protected override void OnUpdate()
    {
        if (Stage.Frame.IsFullScreen == _isRemembered) return;
        _isRemembered = Stage.Frame.IsFullScreen;
        Stage.Machine.Preferences.Set(Name, _isRemembered);
    }

    private void Switch(Key key)
    {
        if (key == Key.F11) Stage.Frame.IsFullScreen = !Stage.Frame.IsFullScreen;
    }
}
