using actor;
using core;
using player;

namespace relation;

/// <summary>What the game wants to know of how fond a villager is of her. Only villagers have relations: never ask about the player.</summary>
public static class RelationExtensions
{
    private static readonly int[] s_bachelorHearts = [85, 185, 445, 889, 1345, 1500];
    private static readonly int[] s_villagerHearts = [160, 400, 784];

    private static IReadOnlyDictionary<IActor, ActorRelation> Relations => SystemLocator.RelationSystem.Relations;

    /// <summary>His hearts, and how far it is to the next.</summary>
    public static LevelProgress GetLevel(this IActor villager) =>
        GameExtensions.GetLevelProgress(Relations[villager].Relation, villager.Data is BachelorData ? s_bachelorHearts : s_villagerHearts);

    public static void AddRelation(this IActor villager, int points) => Relations[villager].AddRelation(points);

    public static bool HasMet(this IActor villager) => Relations[villager].HasMet;
}
