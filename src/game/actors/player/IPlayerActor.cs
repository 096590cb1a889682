using System.Numerics;
using core;
using economy;
using item;
using outfit;
using player;

namespace actor;

/// <summary>What only the player can do.</summary>
public interface IPlayerActor : IActor
{
    void SetName(string name);

    /// <summary>Shows her in what she wears by now, if she is to be seen.</summary>
    void DressAnew();

    /// <summary>Walks her to a point and lets her act there.</summary>
    /// <param name="target">Where to.</param>
    /// <param name="onArrive">Runs once she is near enough.</param>
    /// <param name="onInterrupted">Runs when she gives it up.</param>
    /// <param name="playAction">Whether her hands are busy for a second before <paramref name="onArrive"/>.</param>
    /// <param name="stopDistance">How near is near enough.</param>
    void WalkTo(Vector2 target, Action? onArrive, Action? onInterrupted = null, bool playAction = false, float stopDistance = 0);

    /// <summary>Tells her something small and good over her head, with a sound if it has one. Several come one after the other.</summary>
    /// <inheritdoc cref="FloatingSpawner.Emit"/>
    void ShowFloatingText(string text, Sound? sound = null, Func<bool>? isStillNews = null);

    /// <summary>What she has left for today.</summary>
    int Energy { get => SystemLocator.StatSystem.Energy; set => SystemLocator.StatSystem.Energy = value; }
    LevelProgress GetStatLevel(StatType stat) => SystemLocator.StatSystem.GetLevel(stat);
    LevelProgress GetSkillLevel(SkillType skill) => SystemLocator.SkillSystem.GetLevel(skill);

    /// <summary>What she can cook and craft, in the order in which she has learnt it.</summary>
    IReadOnlyList<Recipe> KnownRecipes => SystemLocator.InventorySystem.KnownRecipes;

    int GetCurrency(Currency currency) => SystemLocator.EconomySystem.GetCurrency(currency);
    void SetCurrency(Currency currency, int amount) => SystemLocator.EconomySystem.AddCurrency(currency, amount - GetCurrency(currency));

    /// <summary>What she wears there, if anything.</summary>
    CostumeData? GetCostume(CostumeType type) => SystemLocator.CostumeSystem.GetEquipped(type);
    void EquipCostume(CostumeType type, CostumeData? costume) => SystemLocator.CostumeSystem.SetSlot(type, costume);

    /// <summary>Whether she walks to where the player taps. In places with a grid, the grid answers taps itself.</summary>
    void EnableTapWalk();
    void DisableTapWalk();
}
