using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>The large round button of a mini-game, with a picture, a word and the key that does the same.</summary>
public class RoundButton : UIButton
{
    /// <param name="kit">What it is made from.</param>
    /// <param name="picture">Lies on it with its 0,0, or, as an icon, with its middle.</param>
    /// <param name="word">What it does.</param>
    /// <param name="key">What stands on the key.</param>
    /// <param name="scale">The size of the picture.</param>
    public RoundButton(Kit kit, Picture picture, string word, string key, float scale = 1)
    {
        Look = LookOf(kit.Stage.Pictures);
        Anchor = Anchor.TopLeft;
        Align = Anchor.Top;
        Vector2 hook = picture.Bounds.Corner == default ? picture.Bounds.Middle * scale : default;
        Picture = new Prop(picture, 124 - hook.X, 86 - hook.Y, scale);
        Children = [Picture, new Label(word, kit.Text("button") with { Size = 38 }) { Y = 132 }, new KeyCap(kit, key) { Y = 186 }];
    }

    public Prop Picture { get; }

    /// <summary>For other buttons of this shape.</summary>
    public static ButtonLook LookOf(PictureStore pictures) => new(pictures.Get("minigames/ui/round"))
    {
        Hover = pictures.Get("minigames/ui/round-hover"),
        Pressed = pictures.Get("minigames/ui/round-pressed"),
        Disabled = pictures.Get("minigames/ui/round-disabled"),
        Sink = 10,
    };
}
