using rules;

namespace actor;

/// <summary>Reads characters from the arguments of a <see cref="Said"/> sentence.</summary>
public static class SaidPeople
{
    extension(Said said)
    {
        /// <summary>Any character but the player character, who has no relation to herself.</summary>
        public ActorSearcher Villager(int part)
        {
            var who = said.Get<ActorSearcher>(part);
            return who.data is PlayerData ? throw new FormatException($"{who.data} is no villager") : who;
        }
    }
}
