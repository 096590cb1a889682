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
            var searcher = args.Get<ActorSearcher>(part);
            return searcher.data is PlayerData ? throw new FormatException($"{searcher.data} is no villager") : searcher;
        }
    }
}
