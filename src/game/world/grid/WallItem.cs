/*
 * Walls answer with their own layer, under which the grid files them.
 */
namespace environment;

public sealed class WallItem : GridObjectItem
{
    public override GridLayer Layer => GridLayer.Wall;
}
