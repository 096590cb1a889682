using quest;

namespace dialog;

public sealed class StartQuest : DialogNode
{
    public required QuestData Target { get; init; }

    internal override void Run(Action next)
    {
        Target.Start();
        next();
    }
}
