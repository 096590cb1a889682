/*
 * A text step voiced by whoever its graph is talking with.
 */
namespace dialog;

/// <summary>The villager speaks.</summary>
public sealed class Entry : TextNode
{
    /// <summary>
    /// Without an override look, a null Current yields the empty speaker.
    /// </summary>
    protected override SpeakerInfo GetSpeaker() => Graph.Speaker(Expression);
}
