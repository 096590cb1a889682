using core;
using rules;

namespace quest;

/// <summary>Whether a unique quest is completed, or isn't yet. Never true for a repeatable quest.</summary>
public sealed record QuestStateRule(QuestData target, bool complete) : Rule
{
    public override bool Evaluate() => target.isUnique && SystemLocator.QuestSystem.IsCompleted(target) == complete;
}

/// <summary>Whether a quest has been offered, is active or is completed.</summary>
public sealed record QuestOfferedRule(QuestData target) : Rule
{
    public override bool Evaluate() => SystemLocator.QuestSystem.IsActiveOrDone(target);
}
