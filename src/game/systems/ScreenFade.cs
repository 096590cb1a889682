using userInterface;

namespace core;

/// <summary>The darkness between two scenes. Nothing below it can be touched.</summary>
public sealed class ScreenFade : Component
{
    private readonly Fill _darkness = new(Color.Black);

    /// <summary>0 when all can be seen, 1 when nothing can.</summary>
    public float Value { get; private set; }

    public void SetValue(float value)
    {
        Value = value;
        _darkness.IsVisible = value != 0;
        _darkness.Opacity = value;
    }

    protected override void OnCreate()
    {
        Object.Add(new Canvas { Order = CanvasOrders.Fade, TakesFocus = false, Children = [_darkness] });
        SetValue(1);
    }
}
