using System.Collections;
using core;
using localization;
using tovarine.util;

namespace player;

/// <summary>Keeps the player's experience in fishing, gardening, cooking and crafting.</summary>
public sealed class SkillSystem : IGameSystem
{
    private readonly ObservableEnumMap<SkillType, int> _exp = new();

    /// <summary>Raised with the new total, not with the amount added. Not used by the game.</summary>
    public event Action<SkillType, int>? ExpAdded;

    /// <summary>
    /// Raised when a skill reaches a new level. For listeners that only wait for the next gain: if it brings no new level, all of
    /// them are removed. Not used by the game.
    /// </summary>
    public event Action<SkillType>? LevelUp;

    public string Alias => "SkillSystem";
    public LocalizeString SavedPartName => LeftOutTexts.Skills;

    public IEnumerator Initialize()
    {
        yield break;
    }

    public LevelProgress GetLevel(SkillType skill) => LevelProgress.At(_exp.Get(skill), LevelProgress.LevelThresholds);

    public void AddExp(SkillType skill, int amount)
    {
        if (amount == 0) return;

        int before = GetLevel(skill).level;
        _exp.Set(skill, _exp.Get(skill) + amount);
        ExpAdded.RaiseSafely(skill, _exp.Get(skill), Stage.Current.Log);
        if (GetLevel(skill).level > before) LevelUp.RaiseSafely(skill, Stage.Current.Log);
        else LevelUp = null;
    }

    public void NewGame() => Clear();

    public void Clear()
    {
        foreach (SkillType skill in Enum.GetValues<SkillType>()) _exp.Set(skill, 0);
    }

    public object Save() => new SerializeData(
        fishing: _exp.Get(SkillType.Fishing),
        gardening: _exp.Get(SkillType.Gardening),
        cooking: _exp.Get(SkillType.Cooking),
        crafting: _exp.Get(SkillType.Crafting));

    public void Load(SavedPart saved)
    {
        _exp.Set(SkillType.Fishing, saved.ReadAmount("fishing"));
        _exp.Set(SkillType.Gardening, saved.ReadAmount("gardening"));
        _exp.Set(SkillType.Cooking, saved.ReadAmount("cooking"));
        _exp.Set(SkillType.Crafting, saved.ReadAmount("crafting"));
    }

    public sealed record SerializeData(int fishing, int gardening, int cooking, int crafting);
}
