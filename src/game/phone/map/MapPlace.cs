using System.Numerics;
using core;
using environment;
using userInterface;

namespace phone;

/// <summary>A place on the map that can be tapped. Streets have their name on them, locked places a cloud.</summary>
internal sealed class MapPlace : UIButton
{
    private const float Side = 160;

    // Distance from the place's point on the map to the centre of the button.
    private const float BelowHouse = 66, BelowStreet = 24;

    // Size of the button around the name of a street.
    private static readonly Vector2 s_street = new(280, 88);

    public MapPlace(UITheme theme, SceneData place, MapPoint point, Action<SceneData> choose)
    {
        Vector2 size = place.IsOutdoors ? s_street : new Vector2(Side);
        Name = place.name;
        (Width, Height) = (size.X, size.Y);
        (X, Y) = (point.x - size.X / 2, point.y - size.Y / 2 + (place.IsOutdoors ? BelowStreet : BelowHouse));
        Clicked = () => choose(place);
        TextStyle ofStreet = theme.Text("answer") with { Size = 28, Color = theme.Color("street") };
        if (place.IsOutdoors) Add(new Label(place.Name, ofStreet) { Wraps = false });
        if (LockOf(place) is null) return;

        Add(new Image(theme.Picture("cloud")) { Width = 290, Height = 154, Anchor = Anchor.Middle });
        Add(new Image(theme.Icon("lock")) { Width = 64, Height = 64, Anchor = Anchor.Middle });
    }

    /// <summary>
    /// Returns what blocks the way: the place itself or its street, if one is locked. Null if the place can be reached.
    /// </summary>
    public static SceneData? LockOf(SceneData place)
    {
        EnvironmentSystem places = SystemLocator.EnvironmentSystem;
        return places.IsLocked(place) ? place : place.Street is { } street && !place.IsOutdoors && places.IsLocked(street) ? street : null;
    }
}
