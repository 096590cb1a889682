using dialog;

namespace chat;

/// <summary>She has given an answer, and it stands. Some tell more than words: see <see cref="ChatGraph.MarkReached"/>.</summary>
public sealed class MarkNode : DialogNode
{
    public DialogMark Mark { get; init; }

    protected override void Execute()
    {
        if (Mark != DialogMark.NONE) ((ChatGraph)Graph).Reach(Mark);
        Next();
    }
}
