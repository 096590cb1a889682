using System.Numerics;
using core;
using environment;
using userInterface;

namespace phone;

/// <summary>A place on the map that can be tapped. Streets have their name on them, locked places a cloud.</summary>
internal sealed class MapPlace : UIButton
{
    private const float HouseSize = 160;

    // Distance from the place's point on the map to the center of the button.
    private const float HouseOffsetY = 66, StreetOffsetY = 24;

    // Size of the button around the name of a street.
    private static readonly Vector2 s_streetSize = new(280, 88);

    public MapPlace(UITheme theme, SceneData place, MapPoint point, Action<SceneData> choose)
    {
        Vector2 size = place.IsStreet ? s_streetSize : new Vector2(HouseSize);
        Name = place.name;
        (Width, Height) = (size.X, size.Y);
        X = point.x - size.X / 2;
        Y = point.y - size.Y / 2 + (place.IsStreet ? StreetOffsetY : HouseOffsetY);
        Clicked = () => choose(place);
        TextStyle streetStyle = theme.Style("answer") with { Size = 28, Color = theme.Color("street") };
        if (place.IsStreet) Add(new Label(place.Name, streetStyle) { Wraps = false });
        if (FindLocked(place) is null) return;

        Add(new Image(theme.Picture("cloud")) { Width = 290, Height = 154, Anchor = Anchor.Center });
        Add(new Image(theme.Icon("lock")) { Width = 64, Height = 64, Anchor = Anchor.Center });
    }

    /// <summary>
    /// Returns what blocks the way: the place itself or its street, if one is locked. Null if the place can be reached.
    /// </summary>
    public static SceneData? FindLocked(SceneData place)
    {
        EnvironmentSystem environmentSystem = SystemLocator.EnvironmentSystem;
        if (environmentSystem.IsLocked(place)) return place;

        return !place.IsStreet && place.Street is { } street && environmentSystem.IsLocked(street) ? street : null;
    }
}
