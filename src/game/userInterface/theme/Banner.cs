using System.Numerics;

namespace userInterface;

/// <summary>
/// A notification with up to three lines of text and an optional picture. The third line makes the letters smaller.
/// </summary>
public class Banner : Image
{
    private const float SlideSeconds = 0.2f;

    /// <summary>Largest width of the text, in canvas units.</summary>
    public const float WidestText = 640;

    public Banner(UITheme theme, Picture? icon, string text, float widestText = WidestText) : base(theme.Picture("banner"))
    {
        Padding = theme.Inside("banner");
        Align = Anchor.Left;
        if (icon is not null) Add(theme.PictureOn("banner", icon));
        TextStyle pen = theme.Text("text");
        Add(new Label(text, pen)
        {
            MaxWidth = widestText,
            MaxLines = 3,
            LinesBeforeShrink = 2,
            LongStyle = pen with { Size = 28, LineHeight = 30 },
        });
    }

    /// <summary>Whether the banner is sliding out.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>Slides the banner in from the right edge of the screen.</summary>
    public void Come()
    {
        SlideOut(1);
        this.Tweens.Run(1, 0, SlideSeconds, SlideOut).With(Ease.Out);
    }

    /// <summary>Slides the banner out to the right and removes it.</summary>
    public void Leave()
    {
        IsLeaving = true;
        this.Tweens.Run(0, 1, SlideSeconds, SlideOut).With(Ease.In).Then(() => Parent?.Remove(this));
    }

    private void SlideOut(float share)
    {
        if (Canvas is { Root: var screen }) Shift = new Vector2(share * (screen.Size.X - Place.X), 0);
    }
}
