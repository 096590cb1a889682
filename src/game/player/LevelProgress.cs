namespace player;

/// <summary>How far somebody has come: the level, and the way from there to the next one.</summary>
public readonly record struct LevelProgress(int level, int maxLevel, int totalExp, int exp, int expForNext)
{
    /// <summary>What she needs all in all for each level of a stat or a skill.</summary>
    public static IReadOnlyList<int> LevelThresholds { get; } = [100, 300, 650, 1250, 2100];

    public override string ToString() => $"level {level}/{maxLevel} | Exp {exp}/{expForNext} | total Exp {totalExp}";
}
