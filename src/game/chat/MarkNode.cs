using dialog;

namespace chat;

/// <summary>Records an answer of the player. Some answers also make a decision: see <see cref="ChatGraph.MarkReached"/>.</summary>
public sealed class MarkNode : DialogNode
{
    public DialogMark Mark { get; init; }

    protected override void Execute()
    {
        if (Mark != DialogMark.NONE) ((ChatGraph)Graph).RaiseMark(Mark);
        Next();
    }
}
