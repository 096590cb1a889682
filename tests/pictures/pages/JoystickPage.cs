using System.Collections;
using System.Numerics;
using actor;
using core;
using userInterface;

namespace pictures;

/// <summary>The player character is steered with the joystick, shortly after a tap on the ground.</summary>
internal sealed class JoystickPage(UITheme theme, PersonPictures personPictures) : Component
{
    private readonly InputService _input = new(tapSeconds: 0.35f, holdSeconds: 0.35f);

    protected override void OnCreate() => Object.Add(new VillagePage(theme, personPictures));
    protected override void OnStart() => Run(Steer());

    protected override void OnDisable()
    {
        PointAt(-1, -1); // avoids a hover effect on the next page
        Stage.Input.Release();
        _input.Disable();
    }

    private IEnumerator Steer()
    {
        _input.Enable();
        yield return Wait.Seconds(1.9f);
        PointAt(0.47f, 0.71f);
        Stage.Input.Press();
        Stage.Input.Release();
        yield return null;
        PointAt(0.2f, 0.6f);
        Stage.Input.Press();
        PointAt(0.21f, 0.6f);
        yield return null;
        PointAt(0.235f, 0.56f);
    }

    private void PointAt(float x, float y) => Stage.Input.MovePointer(Stage.Frame.Size * new Vector2(x, y));
}
