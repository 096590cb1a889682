using System.Numerics;
using core;
using economy;
using item;
using outfit;
using player;

namespace actor;

/// <summary>The player character. Adds what villagers don't have, such as energy, skills, money and costumes.</summary>
public interface IPlayerActor : IActor
{
    void SetName(string name);

    /// <summary>Updates the figure after the player character has changed clothes.</summary>
    void UpdateClothes();

    /// <summary>Walks the player character to a point and then calls back.</summary>
    /// <param name="target">Where to go. If it is blocked, the path ends as near to it as possible.</param>
    /// <param name="onArrive">Called when she is near enough, or at the end of the path if that is farther away.</param>
    /// <param name="onInterrupted">
    /// Called when the walk is interrupted. Also called at the end of the path, before <paramref name="onArrive"/>, unless she was
    /// near enough before.
    /// </param>
    /// <param name="playAction">Whether she plays the working animation before <paramref name="onArrive"/>.</param>
    /// <param name="stopDistance">Distance from the point that is near enough.</param>
    void WalkTo(Vector2 target, Action? onArrive, Action? onInterrupted = null, bool playAction = false, float stopDistance = 0);

    /// <summary>Shows a short text over the player character's head. Several texts appear one after the other.</summary>
    /// <inheritdoc cref="FloatingSpawner.Emit"/>
    void ShowFloatingText(string text, Sound? sound = null, Func<bool>? isStillRelevant = null);

    /// <inheritdoc cref="FloatingSpawner.Prompt"/>
    void ShowPrompt(string text, Func<bool> isValid);

    /// <summary>Energy left for today.</summary>
    int Energy { get => SystemLocator.StatSystem.Energy; set => SystemLocator.StatSystem.Energy = value; }
    LevelProgress GetStatLevel(StatType stat) => SystemLocator.StatSystem.GetLevel(stat);
    LevelProgress GetSkillLevel(SkillType skill) => SystemLocator.SkillSystem.GetLevel(skill);

    /// <summary>Known recipes for cooking and crafting, in the order in which they were learned.</summary>
    IReadOnlyList<Recipe> KnownRecipes => SystemLocator.InventorySystem.KnownRecipes;

    int GetCurrency(Currency currency) => SystemLocator.EconomySystem.GetCurrency(currency);
    void SetCurrency(Currency currency, int amount) => SystemLocator.EconomySystem.AddCurrency(currency, amount - GetCurrency(currency));

    /// <summary>The costume of this type that the player character wears, or null. Not used by the game.</summary>
    CostumeData? GetCostume(CostumeType type) => SystemLocator.CostumeSystem.GetEquipped(type);
    void EquipCostume(CostumeType type, CostumeData? costume) => SystemLocator.CostumeSystem.SetSlot(type, costume);

    /// <summary>
    /// Makes the player character walk to tapped points. Places with a grid handle taps themselves and disable this.
    /// </summary>
    void EnableTapWalk();
    void DisableTapWalk();
}
