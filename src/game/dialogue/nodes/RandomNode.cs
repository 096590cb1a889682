using actor;
using localization;

namespace dialog;

/// <summary>The villager says one of several things, as it comes into his head.</summary>
public sealed class RandomNode : DialogNode
{
    public List<Saying> Sayings { get; } = [];

    protected override void Execute()
    {
        if (Sayings.Count == 0)
        {
            Graph.End();
            return;
        }
        Saying said = Stage.Current.Chance.Pick(Sayings);
        Graph.System.ShowText(said.Texts, Graph.Speaker(said.Expression), () => Graph.GoOn(said.Outputs), Graph.SubstitutionTextProcessor);
    }

    /// <summary>With an empty text it goes on at once with what follows.</summary>
    public sealed class Saying
    {
        public Wording Texts { get; init; } = new("", "");
        public Expression Expression { get; init; }
        public List<DialogNode> Outputs { get; } = [];
    }
}
