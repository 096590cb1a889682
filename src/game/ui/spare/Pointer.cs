using System.Numerics;

namespace userInterface;

/// <summary>A picture on the screen whose middle lies over a point of the world.</summary>
public sealed class Pointer : Element
{
    private readonly Image _image = new() { Anchor = Anchor.Middle, IsVisible = false };

    public Pointer()
    {
        Width = Height = 0; // so its middle is where it points
        IsTouchable = false;
        Children = [_image];
    }

    /// <summary>Without a picture nothing is seen.</summary>
    public void SetImage(Piece? picture) => (_image.Piece, _image.IsVisible) = (picture, picture is not null);

    /// <summary>Where the camera shows it now. Whoever looks around tells it again.</summary>
    public void SetWorldPosition(Vector2 position) => Shift += FromWindow(Stage.Current.World.View.ToPixels(position));
}
