namespace player;

/// <summary>How far somebody has come: the level, and the way from there to the next one.</summary>
public readonly record struct LevelProgress(int level, int maxLevel, int totalExp, int exp, int expForNext)
{
    public override string ToString() => $"level {level}/{maxLevel} | Exp {exp}/{expForNext} | total Exp {totalExp}";
}
