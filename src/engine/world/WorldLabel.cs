using System.Numerics;

namespace engine;

/// <summary>
/// Text painted on something in the world, such as a signpost or a shop. Centred on its object's position, raised by
/// <see cref="WorldDrawable.Lift"/>. Sizes of the style are in drawing units.
/// </summary>
public sealed class WorldLabel(string text, TextStyle style) : WorldDrawable
{
    private TextBlock _block = null!;

    public string Text { get => _block.Text; set => _block.Text = value; }

    protected override void OnCreate()
    {
        base.OnCreate();
        _block = new TextBlock(Stage.TextResources, style) { Text = text };
    }

    internal override void Draw(DrawList list, in View view)
    {
        Matrix3x2 toPixels = ToPixels(view);
        if (view.IsNear(toPixels.Translation, _block.Size.X * toPixels.M11))
        {
            _block.Draw(list, Matrix3x2.CreateTranslation(_block.Size / -2) * toPixels, Tint);
        }
    }
}
