using actor;

namespace relation;

/// <summary>How fond one villager is of her.</summary>
public class ActorRelation(IActor actor)
{
    public IActor Actor => actor;

    /// <summary>They have talked to each other.</summary>
    public bool HasMet { get; set; }
    public int Relation { get; private set; }

    public void AddRelation(int points) => Relation = Math.Max(0, Relation + points);
}
