using quest;

namespace dialog;

/// <summary>Something is asked of her from now on.</summary>
public sealed class StartQuest : DialogNode
{
    public required QuestData Target { get; init; }

    internal override void Do(Action next)
    {
        Target.Start();
        next();
    }
}
