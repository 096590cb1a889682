using actor;
using localization;
using tovarine.util;

namespace dialog;

/// <summary>
/// The villager says one of several things, as it comes into his head. When he has said them all, he begins again with what he has
/// said longest ago.
/// </summary>
public sealed class RandomNode : DialogNode
{
    // The latest at the end.
    private readonly List<Saying> _said = [];

    public List<Saying> Sayings { get; } = [];

    /// <summary>What he has said, the latest at the end, by the ids of the steps with which it begins.</summary>
    internal IEnumerable<int> Said => _said.SelectMany(static saying => saying.Outputs).Select(static begin => begin.Id);

    internal override void Forget() => _said.Clear();

    /// <summary>A saved game goes on. Others of these ids may be said elsewhere, or nowhere any more.</summary>
    internal void Remember(IEnumerable<int> said) =>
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
        Graph.System.ShowText(said.Texts, Graph.Speaker(said.Expression), () => Graph.GoOn(said.Outputs), Graph.SubstitutionTextProcessor);
    }

    private Saying Pick()
    {
        Saying next = Sayings.Due(_said.IndexOf).RandomItem();
        _said.MoveToEnd(next);
        return next;
    }

    /// <summary>With an empty text it goes on at once with what follows.</summary>
    public sealed class Saying
    {
        public Wording Texts { get; init; } = new("", "");
        public Expression Expression { get; init; }
        public List<DialogNode> Outputs { get; } = [];
    }
}
