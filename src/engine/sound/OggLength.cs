namespace engine;

/// <summary>How much there is to hear in a file. A frame is one sample for each channel.</summary>
internal readonly record struct OggLength(int Channels, int Rate, long Frames);
