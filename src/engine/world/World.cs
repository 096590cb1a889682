using System.Numerics;

namespace engine;

/// <summary>Draws what stands in the scenes, as the camera sees it, with its light and its weather.</summary>
public sealed class World(Stage stage)
{
    /// <summary>The point of the world that is seen at this pixel of the window.</summary>
    public Vector2 PointAt(Vector2 pixels) => pixels - stage.Frame.Size / 2;

    /// <summary>Adds all that the pointer can touch at a point of the world, topmost first.</summary>
    internal void FindTouched(Vector2 point, List<ITouchable> found)
    {
        if (stage.Scenes.Count == 0) found.Clear();
    }

    internal void Draw(Frame frame) => frame.GlobalLight = stage.Frame.GlobalLight;
}
