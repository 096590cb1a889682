/*
 * Gives a floor piece the layer that, with its cell, makes up its grid key.
 */
namespace environment;

public sealed class FloorItem : GridObjectItem
{
    public override GridLayer Layer => GridLayer.Floor;
}
