using rules;

namespace actor;

/// <summary>Reads characters from <see cref="SentenceArguments"/>.</summary>
public static class ActorArguments
{
    extension(SentenceArguments args)
    {
        /// <summary>Any character but the player character, who has no relation to herself.</summary>
        public ActorSearcher Villager(int part)
        {
            var who = args.Get<ActorSearcher>(part);
            return who.data is PlayerData ? throw new FormatException($"{who.data} is no villager") : who;
        }
    }
}
