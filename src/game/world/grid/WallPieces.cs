namespace environment;

/// <summary>
/// What walls are joined from, by name. From the ground up a wall is a <c>base</c>, as many <c>mid</c> as it needs and an
/// <c>end</c>, each with a post on its <c>Left</c>, on its <c>Right</c>, on both sides (<c>Single</c>) or on none
/// (<c>Mid</c>). Above lies the cap, named by where the wall goes on. Caps look alike on all walls.
/// </summary>
public sealed class WallPieces
{
    private static readonly string[] s_front =
    [
        "baseLeft", "baseMid", "baseRight", "baseSingle",
        "endLeft", "endMid", "endRight", "endSingle",
        "midLeft", "midMid", "midRight", "midSingle",
    ];
    private static readonly string[] s_cap = ["black", "topSingle", "topMidHor", "topMidVer", "topLeft", "topL", "topTHor", "topTVer", "topX", "topUp"];

    private readonly Dictionary<string, Picture> _pictures = [];

    public WallPieces(string folder)
    {
        foreach (string piece in s_front) _pictures.Add(piece, Stage.Current.Pictures.Get($"{folder}/{piece}"));
        foreach (string piece in s_cap) _pictures.Add(piece, Stage.Current.Pictures.Get($"places/wall/{piece}"));
    }

    public Picture this[string piece] => _pictures[piece];
}
