using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>The line between the tip of the fishing rod and the float, taut or sagging.</summary>
internal sealed class FishingLine : Element
{
    private const int Parts = 12;

    private readonly Vector2 _size;

    public FishingLine(UITheme theme)
    {
        UIPicture picture = theme.Stage.Pictures.Get("minigames/fishing/line");
        _size = picture.Size;
        IsTouchable = false;
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
        for (int i = 0; i < Parts; i++) Add(new Image(picture) { Anchor = Anchor.TopLeft, Pivot = Anchor.Left });
    }

    /// <param name="from">Start of the line.</param>
    /// <param name="to">End of the line.</param>
    /// <param name="sag">How far its middle hangs down.</param>
    public void Hang(Vector2 from, Vector2 to, float sag)
    {
        Vector2 start = from;
        for (int i = 0; i < Parts; i++)
        {
            float share = (i + 1f) / Parts;
            Vector2 end = Vector2.Lerp(from, to, share) + new Vector2(0, 4 * sag * share * (1 - share)), way = end - start;
            Element part = Children[i];
            part.Shift = start - new Vector2(0, _size.Y / 2);
            part.Scale = new Vector2(way.Length() / _size.X, 1);
            part.Angle = MathF.Atan2(way.Y, way.X) * (180 / MathF.PI);
            start = end;
        }
    }
}
