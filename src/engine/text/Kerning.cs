using System.Buffers.Binary;

namespace engine;

/// <summary>
/// Corrections of the distance between certain pairs of glyphs. Read directly from the font file, because not every system
/// provides them.
/// </summary>
internal sealed class Kerning
{
    private const int CountAt = 10, FirstPairAt = 18, PairSize = 6;

    // Searched in the format of the file, which is sorted by pair. To convert thousands of pairs would delay the start.
    private readonly byte[] _pairs = [];
    private readonly int _count;

    public Kerning(ReadOnlySpan<byte> table)
    {
        if (table.Length < FirstPairAt) return;
        _pairs = table[FirstPairAt..].ToArray();
        _count = Math.Min(BinaryPrimitives.ReadUInt16BigEndian(table[CountAt..]), _pairs.Length / PairSize);
    }

    /// <summary>Returns the correction for a pair in font units; negative if the glyphs are closer together.</summary>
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
