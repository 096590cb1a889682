using System.Numerics;

namespace engine;

/// <summary>
/// Text painted on something in the world, such as a signpost or a shop. Centred on its object's position, raised by
/// <see cref="WorldDrawable.Lift"/>. Sizes of the style are in drawing units.
/// </summary>
public sealed class WorldLabel(string text, TextStyle style) : WorldDrawable
{
    private TextBlock _textBlock = null!;

    public string Text { get => _textBlock.Text; set => _textBlock.Text = value; }

    protected override void OnCreate()
    {
        base.OnCreate();
        _textBlock = new TextBlock(Stage.TextResources, style) { Text = text };
    }

    internal override void Draw(DrawList list, in View view)
    {
        Matrix3x2 toPixels = ToPixels(view);
        if (view.IsNear(toPixels.Translation, _textBlock.Size.X * toPixels.M11))
        {
            _textBlock.Draw(list, Matrix3x2.CreateTranslation(_textBlock.Size / -2) * toPixels, Tint);
        }
    }
}
