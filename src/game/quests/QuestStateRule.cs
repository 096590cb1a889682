using core;
using rules;

namespace quest;

/// <summary>She has done what was asked of her, or has not yet. What is asked again and again is neither.</summary>
public sealed record QuestStateRule(QuestData target, bool complete) : Rule
{
    public override bool Evaluate() => target.isUnique && SystemLocator.QuestSystem.IsCompleted(target) == complete;
}

/// <summary>She has been asked, whether or not she has done it since.</summary>
public sealed record QuestBegun(QuestData target) : Rule
{
    public override bool Evaluate() => SystemLocator.QuestSystem.IsActiveOrDone(target);
}
