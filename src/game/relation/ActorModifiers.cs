using actor;
using core;
using rules;

namespace relation;

/// <summary>Changes the relation points of villagers.</summary>
public sealed record ActorRelationModifier(IReadOnlyList<ActorSearcher> targets, int value) : Modifier
{
    public override void Apply()
    {
        foreach (ActorSearcher target in targets) target.Get()?.AddRelation(value);
    }
}

/// <summary>Makes a villager leave the village for good.</summary>
public sealed record BanModifier(ActorSearcher target) : Modifier
{
    public override void Apply()
    {
        if (target.Get() is { } villager) SystemLocator.ActorSystem.Ban(villager);
    }
}
