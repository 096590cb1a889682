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
    // What was said so far, the latest at the end.
    private readonly List<Saying> _picked = [];

    public List<Saying> Sayings { get; } = [];

    /// <summary>Ids of the first nodes of what was said so far, the latest at the end. They are part of a saved game.</summary>
    internal IEnumerable<int> PickedIds => _picked.SelectMany(static saying => saying.Outputs).Select(static firstNode => firstNode.Id);

    internal override void Reset() => _picked.Clear();

    /// <summary>Restores what was said from a saved game. Ids of other nodes, or of removed ones, are ignored.</summary>
    internal void Restore(IEnumerable<int> pickedIds) =>
        _picked.AddRange(
            from id in pickedIds.Distinct()
            from saying in Sayings
            where saying.Outputs.Exists(firstNode => firstNode.Id == id)
            select saying);

    protected override void Execute()
    {
        if (Sayings.Count == 0)
        {
            Graph.End();
            return;
        }
        Saying saying = Pick();
        Graph.System.ShowText(saying.Texts, Graph.GetSpeaker(saying.Expression), () => Graph.Continue(saying.Outputs),
            Graph.SubstitutionTextProcessor);
    }

    private Saying Pick()
    {
        Saying next = Sayings.LeastRecentlyUsed(_picked.IndexOf).RandomItem();
        _picked.MoveToEnd(next);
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
