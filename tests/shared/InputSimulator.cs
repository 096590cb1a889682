using System.Numerics;

namespace engine.tests;

/// <summary>Simulates the player's mouse and keyboard. Each action takes a frame or two.</summary>
public sealed class Hand(QuietStage quiet)
{
    public Hand PointAt(Vector2 pixels)
    {
        quiet.Stage.Input.MovePointer(pixels);
        quiet.Step();
        return this;
    }

    public Hand PointAt(Element element) => PointAt(Vector2.Transform(element.Size / 2, element.ToWindow));

    public Hand Press()
    {
        quiet.Stage.Input.Press();
        quiet.Step();
        return this;
    }

    public Hand Release()
    {
        quiet.Stage.Input.Release();
        quiet.Step();
        return this;
    }

    public Hand Tap(Element element) => PointAt(element).Press().Release();

    public Hand DragTo(Element element)
    {
        Vector2 from = quiet.Stage.Input.Pointer, to = Vector2.Transform(element.Size / 2, element.ToWindow);
        Press();
        for (int step = 1; step <= 4; step++) PointAt(Vector2.Lerp(from, to, step / 4f));
        return Release();
    }

    public Hand Scroll(float notches)
    {
        quiet.Stage.Input.Scroll(notches);
        quiet.Step();
        return this;
    }

    public Hand Strike(params ReadOnlySpan<Key> keys)
    {
        foreach (Key key in keys)
        {
            quiet.Stage.Input.KeyDown(key);
            quiet.Stage.Input.KeyUp(key);
        }
        quiet.Step();
        return this;
    }

    /// <summary>Presses a key while another one is held, such as Shift or Control.</summary>
    public Hand StrikeWith(Key held, Key key)
    {
        quiet.Stage.Input.KeyDown(held);
        Strike(key);
        quiet.Stage.Input.KeyUp(held);
        return this;
    }

    public Hand Type(string letters)
    {
        quiet.Stage.Input.Type(letters);
        quiet.Step();
        return this;
    }
}
