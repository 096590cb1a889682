using System.Numerics;

namespace userInterface;

/// <summary>
/// A notification with up to three lines of text and an optional picture. The third line makes the letters smaller.
/// </summary>
public class Banner : Image
{
    private const float SlideSeconds = 0.2f;

    /// <summary>Largest width of the text, in canvas units.</summary>
    public const float MaxTextWidth = 640;

    public Banner(UITheme theme, Picture? icon, string text, float maxTextWidth = MaxTextWidth) : base(theme.Picture("banner"))
    {
        Padding = theme.GetPadding("banner");
        Align = Anchor.Left;
        if (icon is not null) Add(theme.CreatePictureOn("banner", icon));
        TextStyle style = theme.Style("text");
        Add(new Label(text, style)
        {
            MaxWidth = maxTextWidth,
            MaxLines = 3,
            LinesBeforeShrink = 2,
            LongStyle = style with { Size = 28, LineHeight = 30 },
        });
    }

    /// <summary>Whether the banner is sliding out.</summary>
    public bool IsSlidingOut { get; private set; }

    /// <summary>Slides the banner in from the right edge of the screen.</summary>
    public void SlideIn()
    {
        SetSlideProgress(1);
        this.Tweens.Run(1, 0, SlideSeconds, SetSlideProgress).With(Ease.Out);
    }

    /// <summary>Slides the banner out to the right and removes it.</summary>
    public void SlideOut()
    {
        IsSlidingOut = true;
        this.Tweens.Run(0, 1, SlideSeconds, SetSlideProgress).With(Ease.In).Then(() => Parent?.Remove(this));
    }

    private void SetSlideProgress(float progress)
    {
        if (Canvas is { Root: var screen }) Shift = new Vector2(progress * (screen.Size.X - Bounds.X), 0);
    }
}
