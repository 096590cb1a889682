/*
 * Turns the rewards of a quest into a row of icons with short texts. Set collects pairs of icon
 * and text, first from the modifiers in the quest's data, then from what a villager gives for a
 * requested item, and builds a new child for each pair. GetParts decides how a modifier looks and
 * whether it appears at all.
 */
using actor;
using asset;
using core;
using player;
using quest;
using relation;
using rules;
using tovarine.util;
using userInterface;

namespace phone;

/// <summary>Lists the rewards of a quest. Leaves out effects that the player couldn't see.</summary>
internal sealed class QuestRewardView : Row
{
    private const float IconSize = 42;

    private readonly UITheme _theme;
    private readonly TextStyle _style;

    public QuestRewardView(UITheme theme)
    {
        _theme = theme;
        _style = theme.Style("small") with { Size = 28 };
        Spacing = 20;
        Align = Anchor.Left;
    }

    public void Set(IQuestInstance quest)
    {
        // Only describes the sequence. GetParts runs when the children are built at the end of
        // Set.
        IEnumerable<(UIPicture? Icon, string Text)> rewards = quest.Data.reward.SelectMany(GetParts);
        // Added only while items are still to be handed over, so this extra item disappears from
        // the list once CountLeft is 0.
        if (quest is RequestItemQuestInstance { CountLeft: > 0, Reward: { } itemData }) rewards = rewards.Append((itemData.icon, "+1"));

        // A villager's affection rises at once when he receives what he has asked for. His portrait is on the note, so his name
        // isn't needed.
        if (quest is RequestItemQuestInstance { CountLeft: > 0, Holder.Data: not AntagonistData })
        {
            rewards = rewards.Append((_theme.Icon("heart-friend"), TextFormat.Signed(RequestItemQuestInstance.RelationPoints)));
        }
        // Replaces the whole row, so nothing of the previous quest remains when the note is
        // reused.
        Children = [.. rewards.Select(CreatePart)];
    }

    /// <summary>
    /// The order of the item cases matters: the general one below would also catch items with a
    /// known target, which would then show a gift without a name. A relation modifier yields one
    /// part per villager, so two targets give two hearts with the same points; targets that don't
    /// resolve to an IActor drop out. Other modifiers yield nothing and stay invisible.
    /// </summary>
    private IEnumerable<(UIPicture? Icon, string Text)> GetParts(Modifier reward) => reward switch
    {
        CurrencyModifier money => [(GLOBAL.SpriteLibrary.coin, TextFormat.Signed(money.coin))],
        RecipeModifier newRecipe => [(newRecipe.recipe.Icon, QuestTexts.Recipe)],
        ItemModifier { item.target: { } itemData } items => [(itemData.icon, TextFormat.WithCount($"{items.value}", itemData.Name))],
        ItemModifier items => [(_theme.Icon("gift"), $"{items.value}")],
        StatModifier stat => [(stat.stat.StatIcon(), QuestTexts.Experience.GetText($"{stat.value}"))],
        SkillModifier skill => [(skill.skill.SkillIcon(), QuestTexts.Experience.GetText($"{skill.value}"))],
        ActorRelationModifier relation => relation.targets.Select(static target => target.Get()).OfType<IActor>()
            .Select(villager => GetAffectionPart(villager, relation.value)),
        _ => [],
    };

    private (UIPicture? Icon, string Text) GetAffectionPart(IActor villager, int points) =>
        (_theme.Icon("heart-friend"), $"{villager.Name} {TextFormat.Signed(points)}");

    private Row CreatePart((UIPicture? Icon, string Text) reward) => new()
    {
        Spacing = 8,
        Align = Anchor.Left,
        Children = [new Image(reward.Icon) { Width = IconSize, Height = IconSize }, new Label(reward.Text, _style)],
    };
}
