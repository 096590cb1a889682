using System.Numerics;

namespace userInterface;

/// <summary>A part of the screen where she can let go of what she drags. Its owner decides what becomes of it.</summary>
public class DropArea : Element
{
    public event Action<ITouchable>? OnDropped;

    public override bool OnTouch(in Touch touch)
    {
        if (touch is not { Kind: TouchKind.Drop, Carried: { } thing }) return false;

        OnDropped.Tell(thing, Stage.Current.Log);
        return true;
    }

    protected override bool Covers(Vector2 point) => new Rect(default, Size).Contains(point);
}
