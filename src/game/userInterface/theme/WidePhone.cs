using System.Numerics;
using core;

namespace userInterface;

/// <summary>
/// The phone in landscape, for apps that need more space. The arrow and Escape go back to the previous panel, the X to the
/// village.
/// </summary>
public class WidePhone : Image
{
    private const float RotationSeconds = 0.25f;

    private readonly Label _time;
    private readonly Label _title;

    public WidePhone(UITheme theme, string title) : base(theme.Picture("phone-wide"))
    {
        _time = new Label("", theme.Style("small") with { Color = theme.Color("paper") }) { Anchor = Anchor.Center };
        _title = new Label(title, theme.Style("greeting")) { X = 136 };
        Page = new Element { X = 24, Y = 112, Width = 1692, Height = 880 };
        Anchor = Anchor.Center;
        Children =
        [
            Page,
            CreateHeading(theme),
            new CloseButton(theme, static () => SystemLocator.UISystem.ReturnToHud()) { Name = "close", X = 32, Y = -8, Shortcut = null },
        ];
    }

    public Element Page { get; }
    public string Title { get => _title.Text; set => _title.Text = value; }
    public string Time { get => _time.Text; set => _time.Text = value; }

    /// <summary>Plays the rotation from portrait to landscape.</summary>
    public void Rotate() => this.Tweens.Run(0, 1, RotationSeconds, SetRotationProgress).With(Ease.Out);

    private Element CreateHeading(UITheme theme) => new()
    {
        Y = 36,
        Width = Length.Fill,
        Height = 64,
        Align = Anchor.Left,
        Children =
        [
            new UIButton
            {
                Name = "back",
                X = 52,
                Look = theme.IconLook("back"),
                Sound = ButtonSound.Close,
                Type = ButtonType.Pop,
                Shortcut = Key.Escape,
            },
            _title,
            _time,
        ],
    };

    /// <summary>Scales the phone down while it turns, so that its corners stay on the screen.</summary>
    private void SetRotationProgress(float progress)
    {
        float degrees = 90 * (1 - progress);
        Angle = -degrees;
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        Vector2 size = Source!.Size;
        Scale = new Vector2(size.Y / (size.X * sin + size.Y * cos));
    }
}
