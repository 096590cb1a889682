using actor;
using core;
using player;

namespace relation;

/// <summary>Shortcuts to a villager's <see cref="ActorRelation"/>. They throw for the player character, who has none.</summary>
public static class RelationExtensions
{
    extension(IActor villager)
    {
        /// <inheritdoc cref="ActorRelation.Level"/>
        public LevelProgress GetLevel() => villager.Record.Level;

        /// <inheritdoc cref="ActorRelation.AddRelation"/>
        public void AddRelation(int points) => villager.Record.AddRelation(points);

        /// <inheritdoc cref="ActorRelation.HasMet"/>
        public bool HasMet() => villager.Record.HasMet;

        /// <inheritdoc cref="BachelorRelation.IsRejected"/>
        public bool IsRejected() => villager.Record is BachelorRelation { IsRejected: true };

        private ActorRelation Record => SystemLocator.RelationSystem.Records[villager];
    }
}
