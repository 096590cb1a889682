using System.Numerics;
using core;

namespace userInterface;

/// <summary>
/// Finds free space on the screen for movable elements: the position nearest to the preferred one that covers none of the given
/// areas. All rectangles are in canvas units.
/// </summary>
public sealed class FreeSpaceFinder(Stage stage)
{
    private const float Air = 8;

    // Tolerance, so that rounding doesn't make adjacent areas overlap.
    private const float Slack = 0.5f;

    private readonly List<Rect> _taken = [];

    private float Unit => stage.Canvases.PixelsPerUnit;

    public void Clear() => _taken.Clear();

    public void Avoid(IReadOnlyList<Element> signs)
    {
        for (int i = 0; i < signs.Count; i++)
        {
            if (signs[i] is { IsVisible: true } sign) Avoid(sign);
        }
    }

    public void Avoid(Element sign) =>
        Keep(Vector2.Transform(default, sign.ToWindow), Vector2.Transform(sign.Size, sign.ToWindow));

    /// <summary>Avoids the HUD and the hint over the village.</summary>
    public void KeepClearOfSigns()
    {
        UISystem screen = SystemLocator.UISystem;
        Avoid(screen.Signs);
        if (screen.Hint is { IsUsable: true } hint) Avoid(hint);
    }

    /// <param name="area">In world coordinates, from its lower left corner.</param>
    public void Avoid(Rect area)
    {
        engine.View view = stage.World.View;
        Keep(view.ToPixels(new Vector2(area.X, area.Bottom)), view.ToPixels(new Vector2(area.Right, area.Y)));
    }

    /// <summary>Returns how far an element has to move to be fully visible and cover none of the areas.</summary>
    /// <param name="wished">The preferred position and size.</param>
    /// <param name="margin">Smallest distance from the edges of the screen.</param>
    public Vector2 WayFrom(Rect wished, float margin = 0)
    {
        TryFind(wished, new Rect(default, stage.Canvases.Size).Inset(margin), out Rect place);
        return place.Corner - wished.Corner;
    }

    /// <summary>Finds the nearest free position within these bounds. False if there is none.</summary>
    public bool TryFind(Rect wished, Rect room, out Rect nearest)
    {
        nearest = Into(room, wished);
        if (Fits(nearest, room)) return true; // the usual case

        float shortest = float.PositiveInfinity;
        for (int i = -1; i < 2 * _taken.Count; i++)
        {
            for (int j = -1; j < 2 * _taken.Count; j++)
            {
                Rect place = Into(room, new Rect(BesideX(i, wished), BesideY(j, wished), wished.Width, wished.Height));
                float way = Vector2.DistanceSquared(place.Corner, wished.Corner);
                if (way < shortest && Fits(place, room)) (shortest, nearest) = (way, place);
            }
        }
        return float.IsFinite(shortest);
    }

    /// <summary>Whether this rectangle covers none of the areas.</summary>
    public bool IsFree(Rect place)
    {
        Rect core = place.Inset(Slack);
        for (int i = 0; i < _taken.Count; i++)
        {
            if (_taken[i].Overlaps(core)) return false;
        }
        return true;
    }

    private void Keep(Vector2 corner, Vector2 end) => _taken.Add(new Rect(corner / Unit, (end - corner) / Unit).Inset(-Air));

    private float BesideX(int i, Rect wished) => i < 0 ? wished.X : i % 2 == 0 ? _taken[i / 2].X - wished.Width : _taken[i / 2].Right;
    private float BesideY(int i, Rect wished) => i < 0 ? wished.Y : i % 2 == 0 ? _taken[i / 2].Y - wished.Height : _taken[i / 2].Bottom;

    private bool Fits(Rect place, Rect room) =>
        place.Width <= room.Width + Slack && place.Height <= room.Height + Slack && IsFree(place);

    private static Rect Into(Rect room, Rect place) => place with
    {
        X = MathF.Max(room.X, MathF.Min(place.X, room.Right - place.Width)),
        Y = MathF.Max(room.Y, MathF.Min(place.Y, room.Bottom - place.Height)),
    };
}
