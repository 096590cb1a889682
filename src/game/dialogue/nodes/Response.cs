/*
 * Supplies the player as speaker when TextNode.Execute shows the text.
 */
namespace dialog;

/// <summary>The player speaks.</summary>
public sealed class Response : TextNode
{
    protected override SpeakerInfo GetSpeaker() => SpeakerInfo.OfPlayer(Expression);
}
