using System.Buffers.Binary;
using NVorbis;

namespace engine;

/// <summary>Reads Ogg Vorbis files.</summary>
internal static class OggVorbis
{
    private const int LargestPage = 65307;
    private const int PageHead = 27;
    private const int LastPageFlag = 4;

    // All samples must fit into one array.
    private const long MostFrames = int.MaxValue / (2 * sizeof(short));

    /// <summary>Reads the format and the length from the file's first and last page. Fast enough for use within a frame.</summary>
    public static OggLength Measure(Stream file)
    {
        Span<byte> head = stackalloc byte[PageHead + 1 + 16];
        if (file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) < head.Length
            || !head.StartsWith("OggS"u8) || !head[28..].StartsWith("\x01vorbis"u8))
        {
            throw new InvalidDataException("It is not an Ogg Vorbis file.");
        }
        int channels = head[39], rate = BinaryPrimitives.ReadInt32LittleEndian(head[40..]);
        if (channels is not (1 or 2)) throw new InvalidDataException($"It has {channels} channels, but only 1 or 2 can be played.");
        return new OggLength(channels, rate, ReadLastPosition(file));
    }

    /// <summary>Decodes all samples: 16 bits each, with interleaved channels.</summary>
    public static void Decode(Stream file, Span<byte> samples)
    {
        using var reader = new VorbisReader(file);
        var part = new float[reader.Channels * 4096];

        // The last packet may contain more samples than the sound has. They are dropped, or they would disturb a loop.
        Span<byte> left = samples;
        while (left.Length > 0)
        {
            int count = Math.Min(reader.ReadSamples(part, 0, part.Length), left.Length / sizeof(short));
            if (count == 0) break;
            for (int i = 0; i < count; i++)
            {
                BinaryPrimitives.WriteInt16LittleEndian(left[(i * sizeof(short))..], (short)(Math.Clamp(part[i], -1, 1) * short.MaxValue));
            }
            left = left[(count * sizeof(short))..];
        }
        if (left.Length == samples.Length) throw new InvalidDataException("It contains no readable samples.");
        left.Clear();
    }

    /// <summary>Reads the number of frames in the file from its last page.</summary>
    private static long ReadLastPosition(Stream file)
    {
        file.Position = Math.Max(0, file.Length - LargestPage);
        var end = new byte[file.Length - file.Position];
        file.ReadExactly(end);

        ReadOnlySpan<byte> page = end.AsSpan(Math.Max(0, end.AsSpan().LastIndexOf("OggS"u8)));
        if (page.Length < PageHead || (page[5] & LastPageFlag) == 0 || page.Length < LengthOf(page))
        {
            throw new InvalidDataException("It is truncated.");
        }
        long frames = BinaryPrimitives.ReadInt64LittleEndian(page[6..]);
        return frames is > 0 and <= MostFrames ? frames : throw new InvalidDataException($"It cannot be {frames} samples long.");
    }

    private static int LengthOf(ReadOnlySpan<byte> page)
    {
        int parts = page[26], length = PageHead + parts;
        for (int i = 0; i < parts && PageHead + i < page.Length; i++) length += page[PageHead + i];
        return length;
    }
}

/// <summary>Format and length of a sound. A frame is one sample for each channel.</summary>
internal readonly record struct OggLength(int Channels, int Rate, long Frames);
