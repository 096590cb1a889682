using System.Numerics;
using core;

namespace userInterface;

/// <summary>
/// Finds free space on the screen for movable elements: the position nearest to the preferred one that covers none of the given
/// areas. All rectangles are in canvas units.
/// </summary>
public sealed class FreeSpaceFinder(Stage stage)
{
    // Distance that elements keep from each other.
    private const float Gap = 8;

    // Tolerance, so that rounding doesn't make adjacent areas overlap.
    private const float Tolerance = 0.5f;

    private readonly List<Rect> _occupied = [];

    private float PixelsPerUnit => stage.Canvases.PixelsPerUnit;

    public void Clear() => _occupied.Clear();

    public void Avoid(IReadOnlyList<Element> elements)
    {
        for (int i = 0; i < elements.Count; i++)
        {
            if (elements[i] is { IsVisible: true } element) Avoid(element);
        }
    }

    public void Avoid(Element element) =>
        AddOccupied(Vector2.Transform(default, element.ToWindow), Vector2.Transform(element.Size, element.ToWindow));

    /// <summary>Avoids the HUD and the banner over the village.</summary>
    public void AvoidHud()
    {
        UISystem uiSystem = SystemLocator.UISystem;
        Avoid(uiSystem.HudElements);
        if (uiSystem.VillageBanner is { IsUsable: true } banner) Avoid(banner);
    }

    /// <param name="area">In world coordinates, from its lower left corner.</param>
    public void Avoid(Rect area)
    {
        engine.View view = stage.World.View;
        AddOccupied(view.ToPixels(new Vector2(area.X, area.Bottom)), view.ToPixels(new Vector2(area.Right, area.Y)));
    }

    /// <summary>Returns how far an element has to move to be fully visible and cover none of the areas.</summary>
    /// <param name="preferred">The preferred position and size.</param>
    /// <param name="margin">Smallest distance from the edges of the screen.</param>
    public Vector2 GetOffset(Rect preferred, float margin = 0)
    {
        TryFind(preferred, new Rect(default, stage.Canvases.Size).Inset(margin), out Rect nearest);
        return nearest.Corner - preferred.Corner;
    }

    /// <summary>
    /// Finds the nearest free position within these bounds. False if there is none. Such a position touches an occupied area or has
    /// the preferred X, and likewise for Y, so only these are tried.
    /// </summary>
    public bool TryFind(Rect preferred, Rect bounds, out Rect nearest)
    {
        nearest = MoveInto(bounds, preferred);
        if (Fits(nearest, bounds)) return true; // the usual case

        float shortestDistance = float.PositiveInfinity;
        for (int i = -1; i < 2 * _occupied.Count; i++)
        {
            for (int j = -1; j < 2 * _occupied.Count; j++)
            {
                Rect candidate = MoveInto(bounds, preferred with { X = GetCandidateX(i, preferred), Y = GetCandidateY(j, preferred) });
                float distance = Vector2.DistanceSquared(candidate.Corner, preferred.Corner);
                if (distance >= shortestDistance || !Fits(candidate, bounds)) continue;

                shortestDistance = distance;
                nearest = candidate;
            }
        }
        return float.IsFinite(shortestDistance);
    }

    /// <summary>Whether this rectangle covers none of the areas.</summary>
    public bool IsFree(Rect area)
    {
        Rect core = area.Inset(Tolerance);
        for (int i = 0; i < _occupied.Count; i++)
        {
            if (_occupied[i].Overlaps(core)) return false;
        }
        return true;
    }

    private void AddOccupied(Vector2 start, Vector2 end) =>
        _occupied.Add(new Rect(start / PixelsPerUnit, (end - start) / PixelsPerUnit).Inset(-Gap));

    /// <summary>Returns the preferred X for -1. Two indices follow for each occupied area: at its left, and at its right.</summary>
    private float GetCandidateX(int index, Rect preferred)
    {
        if (index < 0) return preferred.X;

        Rect area = _occupied[index / 2];
        return index % 2 == 0 ? area.X - preferred.Width : area.Right;
    }

    /// <summary>Returns the preferred Y for -1. Two indices follow for each occupied area: above it, and below it.</summary>
    private float GetCandidateY(int index, Rect preferred)
    {
        if (index < 0) return preferred.Y;

        Rect area = _occupied[index / 2];
        return index % 2 == 0 ? area.Y - preferred.Height : area.Bottom;
    }

    private bool Fits(Rect area, Rect bounds) =>
        area.Width <= bounds.Width + Tolerance && area.Height <= bounds.Height + Tolerance && IsFree(area);

    private static Rect MoveInto(Rect bounds, Rect area) => area with
    {
        X = MathF.Max(bounds.X, MathF.Min(area.X, bounds.Right - area.Width)),
        Y = MathF.Max(bounds.Y, MathF.Min(area.Y, bounds.Bottom - area.Height)),
    };
}
