namespace player;

/// <summary>Progress of a stat, a skill or a relation: the level, and the points towards the next one.</summary>
public readonly record struct LevelProgress(int level, int maxLevel, int totalExp, int exp, int expForNext)
{
    /// <summary>Total experience needed for each level of a stat or a skill.</summary>
    public static IReadOnlyList<int> LevelThresholds { get; } = [100, 300, 650, 1250, 2100];

    /// <summary>
    /// Computes the level for a total. Thresholds ascend; each is the total at which the next level begins. At the last level,
    /// the bar is full and any excess is ignored.
    /// </summary>
    public static LevelProgress At(int total, IReadOnlyList<int> thresholds)
    {
        int top = thresholds[^1], level = 0;
        if (total >= top) return new LevelProgress(thresholds.Count, thresholds.Count, top, top, top);

        while (total >= thresholds[level]) level++;
        int begin = level == 0 ? 0 : thresholds[level - 1];
        return new LevelProgress(level, thresholds.Count, total, total - begin, thresholds[level] - begin);
    }

    public override string ToString() => $"level {level}/{maxLevel} | Exp {exp}/{expForNext} | total Exp {totalExp}";
}
