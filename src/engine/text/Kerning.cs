using System.Buffers.Binary;

namespace engine;

/// <summary>
/// Corrections of the distance between certain pairs of glyphs. Read directly from the font file, because not every system
/// provides them.
/// </summary>
internal sealed class Kerning
{
    // Bytes. A pair consists of two glyphs and their correction.
    private const int CountOffset = 10, FirstPairOffset = 18, PairSize = 6;

    // Searched in the format of the file, which is sorted by pair. To convert thousands of pairs would delay the start.
    private readonly byte[] _pairs = [];
    private readonly int _count;

    public Kerning(ReadOnlySpan<byte> table)
    {
        if (table.Length < FirstPairOffset) return;
        _pairs = table[FirstPairOffset..].ToArray();
        _count = Math.Min(BinaryPrimitives.ReadUInt16BigEndian(table[CountOffset..]), _pairs.Length / PairSize);
    }

    /// <summary>Returns the correction for a pair in font units; negative if the glyphs are closer together.</summary>
    public int Between(ushort left, ushort right)
    {
        uint key = ((uint)left << 16) | right;
        int low = 0, high = _count;
        while (low < high)
        {
            int middle = (low + high) / 2;
            ReadOnlySpan<byte> entry = _pairs.AsSpan(middle * PairSize, PairSize);
            uint entryKey = BinaryPrimitives.ReadUInt32BigEndian(entry);
            if (entryKey == key) return BinaryPrimitives.ReadInt16BigEndian(entry[4..]);
            if (entryKey < key) low = middle + 1;
            else high = middle;
        }
        return 0;
    }
}
