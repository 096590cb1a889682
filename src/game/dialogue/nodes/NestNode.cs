/*
 * Plays Inner within this graph and passes Next as what follows; without Inner, the talk ends.
 */
namespace dialog;

/// <summary>Another talk within this one.</summary>
public sealed class NestNode : DialogNode
{
    public DialogGraph? Inner { get; init; }

    protected override void Execute()
    {
        if (Inner is null) Graph.End();
        else Inner.PlayWithin(Graph, Next);
    }
}
