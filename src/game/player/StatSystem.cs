using System.Collections;
using actor;
using audio;
using core;
using localization;
using tovarine.util;

namespace player;

/// <summary>
/// Keeps the player's trained stats, and today's energy. Skills are in the <see cref="SkillSystem"/>, coins in the
/// <see cref="economy.EconomySystem"/>.
/// </summary>
public sealed class StatSystem : IGameSystem
{
    private const int Version = 1; // older saves don't contain the energy
    private const int BaseMaxEnergy = 80;
    private const int EnergyPerLevel = 10;

    // Loaded energy may exceed the current maximum until it next changes, but not this limit.
    private const int MaxSavedEnergy = 1000;

    private readonly ObservableEnumMap<StatType, int> _exp = new();
    private int _energy;

    /// <summary>Raised when energy is spent or gained, but not when a night's sleep refills it.</summary>
    public event Action<int>? EnergyChanged;

    /// <summary>Raised with the amount added, not with the new total. Not used by the game.</summary>
    public event Action<StatType, int>? StatAdded;

    /// <summary>Raised when a stat reaches a new level. Not used by the game.</summary>
    public event Action<StatType>? StatLevelUp;

    public string Alias => "StatSystem";
    public LocalizeString SavedPartName => LeftOutTexts.Stats;

    /// <summary>The energy left, from 0 to <see cref="GetMaxEnergy"/>. In a loaded game, it may be higher until it next changes.</summary>
    public int Energy
    {
        get => _energy;
        set
        {
            _energy = Math.Clamp(value, 0, GetMaxEnergy());
            EnergyChanged.RaiseSafely(_energy, Stage.Current.Log);
        }
    }

    public IEnumerator Initialize()
    {
        yield break;
    }

    /// <summary>The energy after a night's sleep. It grows with fitness.</summary>
    public int GetMaxEnergy() => BaseMaxEnergy + EnergyPerLevel * GetLevel(StatType.Fitness).level;

    public LevelProgress GetLevel(StatType stat) => LevelProgress.At(_exp.Get(stat), LevelProgress.LevelThresholds);

    /// <summary>Adds experience, or subtracts it, and shows the change above the player character.</summary>
    public void AddStat(StatType stat, int amount)
    {
        if (amount == 0) return;

        int before = GetLevel(stat).level;
        _exp.Set(stat, _exp.Get(stat) + amount);
        StatAdded.RaiseSafely(stat, amount, Stage.Current.Log);
        GLOBAL.Player.ShowFloatingText(stat.GetGainText(TextFormat.Signed(amount)), GLOBAL.SoundLibrary.statUp);
        if (GetLevel(stat).level <= before) return;

        StatLevelUp.RaiseSafely(stat, Stage.Current.Log);
        GLOBAL.Player.ShowFloatingText(stat.GetGainText("UP!"), GLOBAL.SoundLibrary.levelUp);
    }

    public void NewGame()
    {
        Clear();
        GameEvents.DayStarted += RefillEnergy;
        RefillEnergy();
    }

    public void Clear()
    {
        GameEvents.DayStarted -= RefillEnergy;
        foreach (StatType stat in Enum.GetValues<StatType>()) _exp.Set(stat, 0);
    }

    public object Save() => new SerializeData(
        Version,
        beauty: _exp.Get(StatType.Beauty),
        fitness: _exp.Get(StatType.Fitness),
        communication: _exp.Get(StatType.Communication),
        intelligence: _exp.Get(StatType.Intelligence),
        stamina: _energy);

    public void Load(SavedPart saved)
    {
        bool hasEnergy = saved.ReadVersion("version", Version) > 0;
        _exp.Set(StatType.Beauty, saved.ReadAmount("beauty"));
        _exp.Set(StatType.Fitness, saved.ReadAmount("fitness"));
        _exp.Set(StatType.Communication, saved.ReadAmount("communication"));
        _exp.Set(StatType.Intelligence, saved.ReadAmount("intelligence"));
        int energy = saved.Read("stamina", GetMaxEnergy(), static energy => energy is >= 0 and <= MaxSavedEnergy);
        _energy = hasEnergy ? energy : GetMaxEnergy();
    }

    private void RefillEnergy() => _energy = GetMaxEnergy();

    public sealed record SerializeData(int version, int beauty, int fitness, int communication, int intelligence, int stamina);
}
