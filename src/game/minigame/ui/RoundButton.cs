using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Large round button of a mini-game, with a picture, a label and the name of its key.</summary>
public class RoundButton : UIButton
{
    private const float PictureX = 124, PictureY = 86;

    public RoundButton(UITheme theme, Picture picture, string label, string key, float scale = 1)
    {
        Look = GetButtonLook(theme.Stage.Pictures);
        Anchor = Anchor.TopLeft;
        Align = Anchor.Top;
        // Pictures for these buttons have their origin in the middle, but icons have it in the upper left corner.
        bool isIcon = picture.Bounds.Corner == Vector2.Zero;
        Vector2 centerOffset = isIcon ? picture.Bounds.Center * scale : Vector2.Zero;
        Picture = new Prop(picture, PictureX - centerOffset.X, PictureY - centerOffset.Y, scale);
        Children = [Picture, new Label(label, theme.Style("button") with { Size = 38 }) { Y = 132 }, new KeyCap(theme, key) { Y = 186 }];
    }

    public Prop Picture { get; }

    /// <summary>Pictures of the button in all its states, also for other buttons of this shape.</summary>
    public static ButtonLook GetButtonLook(PictureStore pictures) => new(pictures.Get("minigames/ui/round"))
    {
        Hover = pictures.Get("minigames/ui/round-hover"),
        Pressed = pictures.Get("minigames/ui/round-pressed"),
        Disabled = pictures.Get("minigames/ui/round-disabled"),
        PressedOffset = 10,
    };
}
