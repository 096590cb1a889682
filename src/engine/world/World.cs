namespace engine;

/// <summary>Draws what stands in the scenes, as the camera sees it, with its light and its weather.</summary>
public sealed class World(Stage stage)
{
    internal void Draw(Frame frame) => frame.GlobalLight = stage.Frame.GlobalLight;
}
