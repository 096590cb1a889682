using System.Numerics;
using core;

namespace userInterface;

/// <summary>
/// Finds room on the screen for what may move about: as near as it can to where it would like to be, and over nothing
/// that has to be seen. All is reckoned in the units of a screen.
/// </summary>
public sealed class Clearing(Stage stage)
{
    private const float Air = 8;

    // Who stands right beside something does not touch it, however the numbers were rounded.
    private const float Slack = 0.5f;

    private readonly List<Rect> _taken = [];

    private float Unit => stage.Canvases.PixelsPerUnit;

    public void Clear() => _taken.Clear();

    public void KeepClearOf(IReadOnlyList<Element> signs)
    {
        for (int i = 0; i < signs.Count; i++)
        {
            if (signs[i] is { IsVisible: true } sign) KeepClearOf(sign);
        }
    }

    public void KeepClearOf(Element sign) =>
        Keep(Vector2.Transform(default, sign.ToWindow), Vector2.Transform(sign.Size, sign.ToWindow));

    /// <summary>All that lies over the village while she walks about in it, and what tells her what she can do.</summary>
    public void KeepClearOfSigns()
    {
        UISystem screen = SystemLocator.UISystem;
        KeepClearOf(screen.Signs);
        if (screen.Hint is { IsUsable: true } hint) KeepClearOf(hint);
    }

    /// <param name="area">In the world, from its lower left corner.</param>
    public void KeepClearOf(Rect area)
    {
        engine.View view = stage.World.View;
        Keep(view.ToPixels(new Vector2(area.X, area.Bottom)), view.ToPixels(new Vector2(area.Right, area.Y)));
    }

    /// <summary>How far something has to move from there to be seen whole, and to lie on nothing of this.</summary>
    /// <param name="wished">Where it would like to be.</param>
    /// <param name="margin">How far from the edges of the screen it keeps.</param>
    public Vector2 WayFrom(Rect wished, float margin = 0)
    {
        TryFind(wished, new Rect(default, stage.Canvases.Size).Inset(margin), out Rect place);
        return place.Corner - wished.Corner;
    }

    /// <summary>False when there is no such place in the room.</summary>
    public bool TryFind(Rect wished, Rect room, out Rect nearest)
    {
        nearest = Into(room, wished);
        if (Fits(nearest, room)) return true; // as mostly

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

    /// <summary>Whether it lies on nothing of this.</summary>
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
