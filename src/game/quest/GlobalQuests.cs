using core;

namespace quest;

/// <summary>Gives access to the <see cref="QuestSystem"/>.</summary>
public static class GlobalQuests
{
    extension(SystemLocator)
    {
        public static QuestSystem QuestSystem => SystemLocator.Get<QuestSystem>()!;
    }
}
