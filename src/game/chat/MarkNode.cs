using dialog;

namespace chat;

/// <summary>
/// The first node after each answer in a chat. A saved game contains the last node that was played, and so also the answer, even if
/// nothing else follows it. Some answers accept or refuse a request: see <see cref="ChatGraph.MarkReached"/>.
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
