using System.Numerics;

namespace environment;

/// <summary>Marks the floor cells of a room while the player furnishes it. Drawn above carpets and below furniture.</summary>
internal sealed class FloorMarkers(GridArea area) : Component
{
    private const float FadeSeconds = 0.2f;

    private readonly Sprite _markers = new() { Layer = Layer.Ground, Order = 2, Tint = Color.White.Fade(0) };

    /// <summary>Fades the markers out, then destroys their object.</summary>
    public void End()
    {
        if (Object.IsDestroyed) return;

        Stage.Tweens.Stop(this);
        Stage.Tweens.Run(_markers.Tint.A, 0, FadeSeconds, Fade).Named(this).Then(Object.Destroy);
    }

    protected override void OnCreate()
    {
        Picture marker = Stage.Pictures.Get("places/home/floor/cell");
        GridPoint size = area.size - new GridPoint(2, 2); // without the outer walls
        var tiles = new Tile[size.x, size.y];
        for (int i = 0; i < tiles.Length; i++) tiles[i % size.x, i / size.x] = new Tile(marker);
        var bounds = new Rect(0, -size.y * WalkMap.CellSize, size.x * WalkMap.CellSize, size.y * WalkMap.CellSize);
        _markers.Picture = Stage.Pictures.FromTiles($"{marker.Name} {size.x} x {size.y}", bounds, tiles);
        Object.Position = new Vector3(area[new GridPoint(1, 1)].position, 0);
        Object.Add(_markers);
        Stage.Tweens.Run(0, 1, FadeSeconds, Fade).Named(this);
    }

    private void Fade(float alpha) => _markers.Tint = Color.White.Fade(alpha);
}
