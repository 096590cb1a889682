using System.Buffers.Binary;

namespace engine;

/// <summary>
/// Which pairs of glyphs stand closer together or further apart. Read from the font file's own table, since not every
/// system tells it.
/// </summary>
internal sealed class Kerning
{
    private const int CountAt = 10, FirstPairAt = 18, PairSize = 6;

    // Searched as it stands in the file, sorted by pair: taking thousands of pairs out would hold up the start.
    private readonly byte[] _pairs = [];
    private readonly int _count;

    public Kerning(ReadOnlySpan<byte> table)
    {
        if (table.Length < FirstPairAt) return;
        _pairs = table[FirstPairAt..].ToArray();
        _count = Math.Min(BinaryPrimitives.ReadUInt16BigEndian(table[CountAt..]), _pairs.Length / PairSize);
    }

    /// <summary>In units of the font; negative when they stand closer.</summary>
    public int Between(ushort left, ushort right)
    {
        uint wanted = ((uint)left << 16) | right;
        for (int from = 0, to = _count; from < to;)
        {
            int middle = (from + to) / 2;
            ReadOnlySpan<byte> entry = _pairs.AsSpan(middle * PairSize, PairSize);
            uint pair = BinaryPrimitives.ReadUInt32BigEndian(entry);
            if (pair == wanted) return BinaryPrimitives.ReadInt16BigEndian(entry[4..]);
            if (pair < wanted) from = middle + 1;
            else to = middle;
        }
        return 0;
    }
}
