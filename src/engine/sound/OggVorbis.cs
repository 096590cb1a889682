using System.Buffers.Binary;
using NVorbis;

namespace engine;

/// <summary>Reads Ogg Vorbis files.</summary>
internal static class OggVorbis
{
    private const int MaxPageBytes = 65307;

    // Header of a page. The lengths of its segments follow, then the segments themselves.
    private const int PageHeaderBytes = 27;
    private const int FlagsOffset = 5, FrameCountOffset = 6, SegmentCountOffset = 26;
    private const int LastPageFlag = 4;

    // The first packet is alone on the first page, after the length of its only segment, which takes one byte.
    private const int FirstPacketOffset = PageHeaderBytes + 1, FirstPacketBytes = 16;
    private const int ChannelsOffset = 11, SampleRateOffset = 12;

    // All samples must fit into one array.
    private const long MaxFrameCount = int.MaxValue / (2 * sizeof(short));

    /// <summary>Reads the format and the length from the file's first and last page. Fast enough to be called during play.</summary>
    public static OggFormat ReadFormat(Stream file)
    {
        Span<byte> page = stackalloc byte[FirstPacketOffset + FirstPacketBytes];
        Span<byte> packet = page[FirstPacketOffset..];
        if (file.ReadAtLeast(page, page.Length, throwOnEndOfStream: false) < page.Length
            || !page.StartsWith("OggS"u8) || !packet.StartsWith("\x01vorbis"u8))
        {
            throw new InvalidDataException("It is not an Ogg Vorbis file.");
        }
        int channels = packet[ChannelsOffset];
        int sampleRate = BinaryPrimitives.ReadInt32LittleEndian(packet[SampleRateOffset..]);
        if (channels is not (1 or 2)) throw new InvalidDataException($"It has {channels} channels, but only 1 or 2 can be played.");
        return new OggFormat(channels, sampleRate, ReadFrameCount(file));
    }

    /// <summary>Decodes all samples: 16 bits each, with interleaved channels.</summary>
    public static void Decode(Stream file, Span<byte> samples)
    {
        using var reader = new VorbisReader(file);
        var block = new float[reader.Channels * 4096];

        // The last packet may contain more samples than the sound has. They are dropped, or they would disturb a loop.
        Span<byte> remaining = samples;
        while (remaining.Length > 0)
        {
            int count = Math.Min(reader.ReadSamples(block, 0, block.Length), remaining.Length / sizeof(short));
            if (count == 0) break;
            for (int i = 0; i < count; i++)
            {
                short sample = (short)(Math.Clamp(block[i], -1, 1) * short.MaxValue);
                BinaryPrimitives.WriteInt16LittleEndian(remaining[(i * sizeof(short))..], sample);
            }
            remaining = remaining[(count * sizeof(short))..];
        }
        if (remaining.Length == samples.Length) throw new InvalidDataException("It contains no readable samples.");
        remaining.Clear(); // silence where the file ends too early
    }

    /// <summary>Reads the number of frames in the file from its last page.</summary>
    private static long ReadFrameCount(Stream file)
    {
        file.Position = Math.Max(0, file.Length - MaxPageBytes);
        var lastBytes = new byte[file.Length - file.Position];
        file.ReadExactly(lastBytes);

        int pageStart = lastBytes.AsSpan().LastIndexOf("OggS"u8);
        ReadOnlySpan<byte> page = pageStart < 0 ? [] : lastBytes.AsSpan(pageStart);
        if (page.Length < PageHeaderBytes || (page[FlagsOffset] & LastPageFlag) == 0 || page.Length < PageLengthOf(page))
        {
            throw new InvalidDataException("It is truncated.");
        }
        long frameCount = BinaryPrimitives.ReadInt64LittleEndian(page[FrameCountOffset..]);
        return frameCount is > 0 and <= MaxFrameCount
            ? frameCount
            : throw new InvalidDataException($"It cannot be {frameCount} samples long.");
    }

    private static int PageLengthOf(ReadOnlySpan<byte> page)
    {
        int segmentCount = page[SegmentCountOffset], length = PageHeaderBytes + segmentCount;
        for (int i = 0; i < segmentCount && PageHeaderBytes + i < page.Length; i++) length += page[PageHeaderBytes + i];
        return length;
    }
}

/// <summary>Format and length of a sound. A frame is one sample for each channel.</summary>
internal readonly record struct OggFormat(int Channels, int SampleRate, long FrameCount);
