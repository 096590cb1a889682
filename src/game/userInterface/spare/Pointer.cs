using System.Numerics;

namespace userInterface;

/// <summary>A picture on the screen, centred over a position in the world. Not used by the game.</summary>
public sealed class Pointer : Element
{
    private readonly Image _image = new() { Anchor = Anchor.Center, IsVisible = false };

    public Pointer()
    {
        Width = Height = 0; // its centre is then its position
        IsTouchable = false;
        Children = [_image];
    }

    /// <summary>Sets the picture, or hides it for null.</summary>
    public void SetImage(UIPicture? picture) => (_image.Source, _image.IsVisible) = (picture, picture is not null);

    /// <summary>Moves the picture over a position in the world. Call again when the camera has moved.</summary>
    public void SetWorldPosition(Vector2 position)
    {
        Vector2 distance = FromWindow(Stage.Current.World.View.ToPixels(position)); // from the element's current position
        Shift += distance;
    }
}
