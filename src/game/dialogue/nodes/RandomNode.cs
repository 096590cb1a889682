using actor;
using localization;

namespace dialog;

/// <summary>The villager says one of several things, as it comes into his head. Before he repeats himself he says all the others.</summary>
public sealed class RandomNode : DialogNode
{
    private readonly List<Saying> _unsaid = [];
    private Saying? _last;

    public List<Saying> Sayings { get; } = [];

    internal override void Forget()
    {
        _unsaid.Clear();
        _last = null;
    }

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
        if (_unsaid.Count == 0) _unsaid.AddRange(Sayings.Where(saying => saying != _last || Sayings.Count == 1));
        _last = Stage.Current.Chance.Pick(_unsaid);
        _unsaid.Remove(_last);
        return _last;
    }

    /// <summary>With an empty text it goes on at once with what follows.</summary>
    public sealed class Saying
    {
        public Wording Texts { get; init; } = new("", "");
        public Expression Expression { get; init; }
        public List<DialogNode> Outputs { get; } = [];
    }
}
