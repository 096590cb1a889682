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
    private static readonly Dictionary<string, CapPiece> s_caps = new()
    {
        [""] = new("topSingle"),
        ["LR"] = new("topMidHor"),
        ["UD"] = new("topMidVer"),
        ["R"] = new("topLeft"),
        ["L"] = new("topLeft", IsMirrored: true),
        ["D"] = new("topUp"),
        ["U"] = new("topUp", IsUpsideDown: true),
        ["UR"] = new("topL"),
        ["UL"] = new("topL", IsMirrored: true),
        ["DR"] = new("topL", IsUpsideDown: true),
        ["DL"] = new("topL", IsMirrored: true, IsUpsideDown: true),
        ["UDR"] = new("topTVer"),
        ["UDL"] = new("topTVer", IsMirrored: true),
        ["DLR"] = new("topTHor"),
        ["ULR"] = new("topTHor", IsUpsideDown: true),
        ["UDLR"] = new("topX"),
    };

    private readonly Dictionary<string, Picture> _pictures = [];

    public WallPieces(string folder)
    {
        Folder = folder;
        foreach (string piece in s_front) _pictures[piece] = Stage.Current.Pictures.Get($"{folder}/{piece}");
        foreach (CapPiece cap in s_caps.Values) _pictures[cap.Name] = Stage.Current.Pictures.Get($"places/wall/{cap.Name}");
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

    /// <summary>The top of a wall that continues on these sides.</summary>
    public Tile Cap(bool up = false, bool down = false, bool left = false, bool right = false)
    {
        string sides = (up ? "U" : "") + (down ? "D" : "") + (left ? "L" : "") + (right ? "R" : "");
        CapPiece cap = s_caps[sides];
        return new Tile(_pictures[cap.Name], IsMirrored: cap.IsMirrored, IsUpsideDown: cap.IsUpsideDown);
    }

    private readonly record struct CapPiece(string Name, bool IsMirrored = false, bool IsUpsideDown = false);
}
