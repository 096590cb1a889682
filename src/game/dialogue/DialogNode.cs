using rules;

namespace dialog;

/// <summary>One step of a talk. This plain one only changes what the story remembers; the others stand in <c>nodes/</c>.</summary>
public class DialogNode
{
    /// <summary>Stays the same when other lines come and go.</summary>
    public int Id { get; set; }

    /// <summary>The line in the file. Of two that could be said, the upper one comes first.</summary>
    public int Line { get; set; }

    /// <summary>What can follow. Without anything the talk ends here.</summary>
    public List<DialogNode> Outputs { get; } = [];

    /// <summary>All must hold, or it is passed over. The more there are, the sooner it is taken.</summary>
    public List<Rule> Rules { get; } = [];

    /// <summary>What has changed once it is said.</summary>
    public List<FactModifier> Modifiers { get; } = [];
    public DialogPlayType PlayType { get; set; }
    public DialogNodeType Type { get; set; }
    public DialogGraph Graph { get; internal set; } = null!;

    /// <summary>A new life begins: nothing of it has been said yet.</summary>
    internal virtual void Forget() { }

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

    /// <summary>Does what it is there for, and then goes on with <see cref="Next"/>: at once, or when she has read it.</summary>
    protected virtual void Execute() => Do(Next);

    /// <summary>The same for what makes sense outside of a talk, too.</summary>
    internal virtual void Do(Action next) => next();

    protected void Next() => Graph.GoOn(Outputs);
}
