using quest;

namespace dialog;

/// <summary>Offers a quest to the player.</summary>
public sealed class StartQuest : DialogNode
{
    public required QuestData Target { get; init; }

    internal override void Run(Action next)
    {
        Target.Start();
        next();
    }
}
