using dialog;

namespace chat;

/// <summary>
/// Follows an answer of the player, so that a saved game remembers it. Some answers accept or refuse a request: see
/// <see cref="ChatGraph.MarkReached"/>.
/// </summary>
public sealed class MarkNode : DialogNode
{
    public DialogMark Mark { get; init; }

    protected override void Execute()
    {
        if (Mark != DialogMark.NONE) ((ChatGraph)Graph).RaiseMark(Mark);
        Next();
    }
}
