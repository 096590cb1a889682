using System.Numerics;

namespace userInterface;

/// <summary>A drop target on the screen. Its owner handles what is dropped.</summary>
public class DropArea : Element
{
    public event Action<ITouchable>? OnDropped;

    public override bool OnTouch(in Touch touch)
    {
        if (touch is not { Kind: TouchKind.Drop, Dragged: { } dropped }) return false;

        OnDropped.RaiseSafely(dropped, Stage.Current.Log);
        return true;
    }

    protected override bool HitTest(Vector2 point) => new Rect(default, Size).Contains(point);
}
