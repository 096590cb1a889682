using actor;
using localization;
using tovarine.util;

namespace dialog;

/// <summary>
/// The villager says one of several things, picked at random. None is repeated before all have been said, and then the oldest
/// ones come first.
/// </summary>
public sealed class RandomNode : DialogNode
{
    // The latest is the last one.
    private readonly List<Saying> _said = [];

    public List<Saying> Sayings { get; } = [];

    /// <summary>Ids of the nodes that begin what was said. The latest is the last one.</summary>
    internal IEnumerable<int> Said => _said.SelectMany(static saying => saying.Outputs).Select(static begin => begin.Id);

    internal override void Reset() => _said.Clear();

    /// <summary>Restores what was said from a saved game. Ids of other nodes, or of removed ones, are ignored.</summary>
    internal void Restore(IEnumerable<int> said) =>
        _said.AddRange(
            from id in said.Distinct()
            from saying in Sayings
            where saying.Outputs.Exists(begin => begin.Id == id)
            select saying);

    protected override void Execute()
    {
        if (Sayings.Count == 0)
        {
            Graph.End();
            return;
        }
        Saying said = Pick();
        Graph.System.ShowText(said.Texts, Graph.Speaker(said.Expression), () => Graph.Continue(said.Outputs),
            Graph.SubstitutionTextProcessor);
    }

    private Saying Pick()
    {
        Saying next = Sayings.Due(_said.IndexOf).RandomItem();
        _said.MoveToEnd(next);
        return next;
    }

    /// <summary>One of the things to say. If its text is empty, the next node follows at once.</summary>
    public sealed class Saying
    {
        public BilingualText Texts { get; init; } = new("", "");
        public Expression Expression { get; init; }
        public List<DialogNode> Outputs { get; } = [];
    }
}
