using core;

namespace quest;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalQuests
{
    extension(SystemLocator)
    {
        public static QuestSystem QuestSystem => SystemLocator.Get<QuestSystem>()!;
    }
}
