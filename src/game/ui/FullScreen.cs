namespace userInterface;

/// <summary>Lets F11 switch between a window and the full screen. This computer remembers which of them she likes.</summary>
public sealed class FullScreen : Component
{
    private const string Name = "FullScreen";

    private bool _wasFull;

    protected override void OnCreate()
    {
        Stage.Frame.IsFullScreen |= Stage.Machine.Preferences.Get(Name, false);
        _wasFull = Stage.Frame.IsFullScreen; // a start option is for this time only: her wish is what she changes from here on
    }

    protected override void OnEnable() => Stage.Input.KeyPressed += Switch;
    protected override void OnDisable() => Stage.Input.KeyPressed -= Switch;

    protected override void OnUpdate()
    {
        if (Stage.Frame.IsFullScreen == _wasFull) return;

        _wasFull = Stage.Frame.IsFullScreen;
        Stage.Machine.Preferences.Set(Name, _wasFull);
    }

    private void Switch(Key key)
    {
        if (key == Key.F11) Stage.Frame.IsFullScreen = !Stage.Frame.IsFullScreen;
    }
}
