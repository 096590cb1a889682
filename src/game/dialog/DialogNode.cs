using rules;

namespace dialog;

/// <summary>One step of a dialogue. This class only changes facts, the other kinds of nodes are in <c>nodes/</c>.</summary>
public class DialogNode
{
    /// <summary>Id for saved games. It stays the same when other lines are added or removed.</summary>
    public int Id { get; set; }

    /// <summary>Line number in the file. Among equal nodes, the first one plays: see <see cref="DialogNodePicker"/>.</summary>
    public int Line { get; set; }

    /// <summary>The possible next nodes. If there are none, the dialogue ends here.</summary>
    public List<DialogNode> Outputs { get; } = [];

    /// <summary>Conditions that must all hold. Nodes with more of them take precedence.</summary>
    public List<Rule> Rules { get; } = [];

    /// <summary>Changes of facts when the node plays.</summary>
    public List<FactModifier> Modifiers { get; } = [];
    public DialogPlayType PlayType { get; set; }
    public DialogNodeType Type { get; set; }
    public DialogGraph Graph { get; internal set; } = null!;

    /// <summary>Resets the node for a new game.</summary>
    internal virtual void Reset() { }

    public bool CanPlay() => Rules.AllHold() && !Graph.Forbids(this);

    public void Play()
    {
        if (!Graph.OnNodeEnter(this))
        {
            Graph.End();
            return;
        }
        foreach (FactModifier modifier in Modifiers) modifier.Apply();
        Execute();
    }

    /// <summary>
    /// Does what the node is for. The dialogue goes on at once, or when the player has read a text, answered a question or closed a
    /// pop-up.
    /// </summary>
    protected virtual void Execute() => Run(Next);

    /// <summary>
    /// Does what the node is for, and calls <paramref name="next"/> to go on. Needs no running dialogue, so that cutscenes can use it.
    /// </summary>
    internal virtual void Run(Action next) => next();

    protected void Next() => Graph.Continue(Outputs);
}
