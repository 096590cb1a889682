using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Large round button of a mini-game, with a picture, a label and the name of its key.</summary>
public class RoundButton : UIButton
{
    /// <param name="theme">The UI theme.</param>
    /// <param name="picture">Placed by its origin; an icon is centered instead.</param>
    /// <param name="word">The label.</param>
    /// <param name="key">Name of the key.</param>
    /// <param name="scale">Scale of the picture.</param>
    public RoundButton(UITheme theme, Picture picture, string word, string key, float scale = 1)
    {
        Look = LookOf(theme.Stage.Pictures);
        Anchor = Anchor.TopLeft;
        Align = Anchor.Top;
        Vector2 hook = picture.Bounds.Corner == default ? picture.Bounds.Middle * scale : default;
        Picture = new Prop(picture, 124 - hook.X, 86 - hook.Y, scale);
        Children = [Picture, new Label(word, theme.Text("button") with { Size = 38 }) { Y = 132 }, new KeyCap(theme, key) { Y = 186 }];
    }

    public Prop Picture { get; }

    /// <summary>Pictures of the button in all its states, also for other buttons of this shape.</summary>
    public static ButtonLook LookOf(PictureStore pictures) => new(pictures.Get("minigames/ui/round"))
    {
        Hover = pictures.Get("minigames/ui/round-hover"),
        Pressed = pictures.Get("minigames/ui/round-pressed"),
        Disabled = pictures.Get("minigames/ui/round-disabled"),
        Sink = 10,
    };
}
