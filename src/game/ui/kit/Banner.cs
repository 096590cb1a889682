using System.Numerics;

namespace userInterface;

/// <summary>A message that passes by: two lines, or three of small letters, and a picture if it has one.</summary>
public class Banner : Image
{
    private const float SlideSeconds = 0.2f;

    /// <summary>How wide its lines get where there is room.</summary>
    public const float WidestText = 640;

    public Banner(Kit kit, Picture? icon, string text, float widestText = WidestText) : base(kit.Piece("banner"))
    {
        Padding = kit.Inside("banner");
        Align = Anchor.Left;
        if (icon is not null) Add(kit.PictureOn("banner", icon));
        TextStyle pen = kit.Text("text");
        Add(new Label(text, pen)
        {
            MaxWidth = widestText,
            MaxLines = 3,
            UsualLines = 2,
            LongStyle = pen with { Size = 28, LineHeight = 30 },
        });
    }

    /// <summary>It is on its way out.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>Comes in from the right edge of the screen.</summary>
    public void Come()
    {
        SlideOut(1);
        this.Tweens.Run(1, 0, SlideSeconds, SlideOut).With(Ease.Out);
    }

    /// <summary>Goes back there, for good.</summary>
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
