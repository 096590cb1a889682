using rules;

namespace actor;

/// <summary>People in a sentence of an author.</summary>
public static class SaidPeople
{
    extension(Said said)
    {
        /// <summary>Anybody but the player: nobody asks how fond she is of herself.</summary>
        public ActorSearcher Villager(int part)
        {
            var who = said.Get<ActorSearcher>(part);
            return who.data is PlayerData ? throw new FormatException($"{who.data} is no villager") : who;
        }
    }
}
