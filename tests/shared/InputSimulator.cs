using System.Numerics;

namespace shared;

/// <summary>Simulates the player's mouse and keyboard. Each action takes a frame or two.</summary>
public sealed class InputSimulator(TestStage testStage)
{
    public InputSimulator PointAt(Vector2 pixels)
    {
        testStage.Stage.Input.MovePointer(pixels);
        testStage.Step();
        return this;
    }

    public InputSimulator PointAt(Element element) => PointAt(Vector2.Transform(element.Size / 2, element.ToWindow));

    public InputSimulator Press()
    {
        testStage.Stage.Input.Press();
        testStage.Step();
        return this;
    }

    public InputSimulator Release()
    {
        testStage.Stage.Input.Release();
        testStage.Step();
        return this;
    }

    public InputSimulator Tap(Element element) => PointAt(element).Press().Release();

    public InputSimulator DragTo(Element element)
    {
        Vector2 from = testStage.Stage.Input.Pointer, to = Vector2.Transform(element.Size / 2, element.ToWindow);
        Press();
        for (int step = 1; step <= 4; step++) PointAt(Vector2.Lerp(from, to, step / 4f));
        return Release();
    }

    public InputSimulator Scroll(float notches)
    {
        testStage.Stage.Input.Scroll(notches);
        testStage.Step();
        return this;
    }

    public InputSimulator PressKeys(params ReadOnlySpan<Key> keys)
    {
        foreach (Key key in keys)
        {
            testStage.Stage.Input.KeyDown(key);
            testStage.Stage.Input.KeyUp(key);
        }
        testStage.Step();
        return this;
    }

    /// <summary>Presses a key while another one is held, such as Shift or Control.</summary>
    public InputSimulator PressKeyCombination(Key modifier, Key key)
    {
        testStage.Stage.Input.KeyDown(modifier);
        PressKeys(key);
        testStage.Stage.Input.KeyUp(modifier);
        return this;
    }

    public InputSimulator Type(string text)
    {
        testStage.Stage.Input.Type(text);
        testStage.Step();
        return this;
    }
}
