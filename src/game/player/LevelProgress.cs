namespace player;

/// <summary>Progress of a stat, a skill or a relation.</summary>
/// <param name="level">The level reached, from 0.</param>
/// <param name="maxLevel">The highest level.</param>
/// <param name="totalExp">All experience so far, as far as it counts for the highest level.</param>
/// <param name="exp">Experience since the current level was reached. At the highest level, the same as <paramref name="totalExp"/>.</param>
/// <param name="expForNext">
/// Value of <paramref name="exp"/> at which the next level begins. At the highest level, both are equal, so that a bar is full.
/// </param>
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
        int maxLevel = thresholds.Count, maxExp = thresholds[^1];
        if (total >= maxExp) return new LevelProgress(maxLevel, maxLevel, totalExp: maxExp, exp: maxExp, expForNext: maxExp);

        int level = 0;
        while (total >= thresholds[level]) level++;
        int levelStart = level == 0 ? 0 : thresholds[level - 1];
        return new LevelProgress(level, maxLevel, total, exp: total - levelStart, expForNext: thresholds[level] - levelStart);
    }

    public override string ToString() => $"level {level}/{maxLevel} | Exp {exp}/{expForNext} | total Exp {totalExp}";
}
