namespace environment;

/// <summary>The light of a place: sun and night, windows, lamps, and the shadows that wander with the sun.</summary>
public static class PlaceLights
{
    public static void Add(Scene scene, PlaceLayout layout) { }
}
