namespace dialog;

/// <summary>Plays a dialogue of another graph within this one.</summary>
public sealed class NestNode : DialogNode
{
    public required DialogGraph Inner { get; init; }

    protected override void Execute() => Inner.PlayWithin(Graph, Next);
}
