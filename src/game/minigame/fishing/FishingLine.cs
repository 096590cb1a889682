using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>The line between the tip of the fishing rod and the float, taut or sagging.</summary>
internal sealed class FishingLine : Element
{
    private const int SegmentCount = 12;

    private readonly Vector2 _pictureSize;

    public FishingLine(UITheme theme)
    {
        UIPicture picture = theme.Stage.Pictures.Get("minigames/fishing/line");
        _pictureSize = picture.Size;
        IsTouchable = false;
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
        for (int i = 0; i < SegmentCount; i++) Add(new Image(picture) { Anchor = Anchor.TopLeft, Pivot = Anchor.Left });
    }

    /// <param name="from">Start of the line.</param>
    /// <param name="to">End of the line.</param>
    /// <param name="sag">How far its middle hangs down.</param>
    public void SetEnds(Vector2 from, Vector2 to, float sag)
    {
        Vector2 start = from;
        for (int i = 0; i < SegmentCount; i++)
        {
            float fraction = (i + 1f) / SegmentCount;
            Vector2 end = Vector2.Lerp(from, to, fraction) + new Vector2(0, 4 * sag * fraction * (1 - fraction));
            Vector2 direction = end - start;
            Element segment = Children[i];
            segment.Shift = start - new Vector2(0, _pictureSize.Y / 2);
            segment.Scale = new Vector2(direction.Length() / _pictureSize.X, 1);
            segment.Angle = MathF.Atan2(direction.Y, direction.X) * (180 / MathF.PI);
            start = end;
        }
    }
}
