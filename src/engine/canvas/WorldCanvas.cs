using System.Numerics;

namespace engine;

/// <summary>
/// A canvas in the game world, as large as its content, such as a name tag or a speech bubble. The middle of its lower edge is at
/// the position of its object. At the default distance of the camera, its units are as large as those of a screen.
/// </summary>
public class WorldCanvas : Canvas
{
    // Height of a screen in canvas units, divided by the default height of the camera's view.
    private const float UnitsPerWorldUnit = 1080 / 16f;

    public WorldCanvas()
    {
        TakesFocus = false;
        Root.Width = Root.Height = Length.Content;
    }

    internal override void LayOut(Vector2 windowSize)
    {
        Root.ArrangeWithin(new Rect(Vector2.Zero, DesignSize));
        View view = Stage.World.View;
        float scale = view.PixelsPerUnit / UnitsPerWorldUnit;
        Vector2 foot = view.ToPixels(Object.Position2D);
        // Rounded separately, so that the canvas keeps its distance to a walking character in every frame.
        Vector2 corner = View.RoundToPixels(foot) - View.RoundToPixels(Root.Size * Anchor.Bottom.Point * scale);
        ToWindow = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(corner);
    }

    internal override void Draw(Frame frame) => Draw(frame.AboveWorld);
}
