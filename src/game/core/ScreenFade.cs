using userInterface;

namespace core;

/// <summary>Black overlay for scene changes. It blocks all input below it.</summary>
public sealed class ScreenFade : Component
{
    private readonly Fill _overlay = new(Color.Black);

    /// <summary>Opacity, from 0 (invisible) to 1 (black).</summary>
    public float Value { get; private set; }

    public void SetValue(float value)
    {
        Value = value;
        _overlay.IsVisible = value != 0;
        _overlay.Opacity = value;
    }

    protected override void OnCreate()
    {
        Object.Add(new Canvas { Order = CanvasOrders.Fade, TakesFocus = false, Children = [_overlay] });
        SetValue(1);
    }
}
