using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Large round button of a mini-game, with a picture, a label and the name of its key.</summary>
public class RoundButton : UIButton
{
    /// <param name="theme">The UI theme.</param>
    /// <param name="picture">Placed by its origin; an icon is centered instead.</param>
    /// <param name="label">The label.</param>
    /// <param name="key">Name of the key.</param>
    /// <param name="scale">Scale of the picture.</param>
    public RoundButton(UITheme theme, Picture picture, string label, string key, float scale = 1)
    {
        Look = GetButtonLook(theme.Stage.Pictures);
        Anchor = Anchor.TopLeft;
        Align = Anchor.Top;
        Vector2 centerOffset = picture.Bounds.Corner == default ? picture.Bounds.Center * scale : default;
        Picture = new Prop(picture, 124 - centerOffset.X, 86 - centerOffset.Y, scale);
        Children = [Picture, new Label(label, theme.Text("button") with { Size = 38 }) { Y = 132 }, new KeyCap(theme, key) { Y = 186 }];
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
