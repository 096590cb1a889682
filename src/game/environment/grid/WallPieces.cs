namespace environment;

/// <summary>
/// Pictures from which a wall is composed. From the bottom up, the front consists of a <c>base</c>, several <c>mid</c> pieces and
/// an <c>end</c>. Each has a post on its <c>Left</c>, on its <c>Right</c>, on both sides (<c>Single</c>) or on none (<c>Mid</c>).
/// Above is the cap, chosen by the sides on which the wall continues. All walls share the same caps.
/// </summary>
public sealed class WallPieces
{
    /// <summary>Height of the front in pieces.</summary>
    public const int FrontRows = 8;

    private static readonly string[] s_front =
    [
        "baseLeft", "baseMid", "baseRight", "baseSingle",
        "endLeft", "endMid", "endRight", "endSingle",
        "midLeft", "midMid", "midRight", "midSingle",
    ];

    // The key lists the sides on which the wall continues: up, down, left, right.
    private static readonly Dictionary<string, (string Piece, bool IsMirrored, bool IsUpsideDown)> s_caps = new()
    {
        [""] = ("topSingle", false, false),
        ["LR"] = ("topMidHor", false, false),
        ["UD"] = ("topMidVer", false, false),
        ["R"] = ("topLeft", false, false),
        ["L"] = ("topLeft", true, false),
        ["D"] = ("topUp", false, false),
        ["U"] = ("topUp", false, true),
        ["UR"] = ("topL", false, false),
        ["UL"] = ("topL", true, false),
        ["DR"] = ("topL", false, true),
        ["DL"] = ("topL", true, true),
        ["UDR"] = ("topTVer", false, false),
        ["UDL"] = ("topTVer", true, false),
        ["DLR"] = ("topTHor", false, false),
        ["ULR"] = ("topTHor", false, true),
        ["UDLR"] = ("topX", false, false),
    };

    private readonly Dictionary<string, Picture> _pictures = [];

    public WallPieces(string folder)
    {
        Folder = folder;
        foreach (string piece in s_front) _pictures[piece] = Stage.Current.Pictures.Get($"{folder}/{piece}");
        foreach ((string cap, _, _) in s_caps.Values) _pictures[cap] = Stage.Current.Pictures.Get($"places/wall/{cap}");
    }

    public string Folder { get; }

    /// <summary>A piece of the front. Row 0 is at the bottom. There is a post on each side where the wall ends.</summary>
    public Tile Front(int row, bool continuesLeft, bool continuesRight)
    {
        string piece = row switch { 0 => "base", FrontRows - 1 => "end", _ => "mid" };
        string posts = (continuesLeft, continuesRight) switch
        {
            (true, true) => "Mid",
            (true, false) => "Right",
            (false, true) => "Left",
            _ => "Single",
        };
        return new Tile(_pictures[piece + posts]);
    }

    public Tile Cap(bool up, bool down, bool left, bool right)
    {
        string sides = (up ? "U" : "") + (down ? "D" : "") + (left ? "L" : "") + (right ? "R" : "");
        (string piece, bool isMirrored, bool isUpsideDown) = s_caps[sides];
        return new Tile(_pictures[piece], IsMirrored: isMirrored, IsUpsideDown: isUpsideDown);
    }
}
