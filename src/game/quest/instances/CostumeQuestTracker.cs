/*
 * Completes the quest as soon as the loadout reports an equipped hair costume, listening from
 * start or load until release, with a guide to the salon's counter.
 */
using actor;
using core;
using environment;
using outfit;
using tovarine.util;

namespace quest;

/// <summary>Running quest to get a new hairstyle, no matter which.</summary>
public sealed class CostumeQuestTracker(ScriptedQuest quest, SceneData salon) : QuestInstance(quest)
{
    private static CostumeLoadout Loadout => SystemLocator.CostumeSystem.Loadout;

    public override void Begin()
    {
        base.Begin();
        // The base method creates no guide; this one takes the place of any other at once.
        ShowGuide(true);
    }

    protected override void StartTracking() => SetUp(
        () => Loadout.CostumeEquipped += OnCostumeEquipped,
        () => Loadout.CostumeEquipped -= OnCostumeEquipped);

    protected override Loan<DirectionGuideInstance> CreateGuide() => CreateGuideToCounter(salon);

    private void OnCostumeEquipped(CostumeType type, CostumeData? costume)
    {
        // Another costume type, or a null costume, leaves the quest running.
        if (type == CostumeType.Hair && costume is not null) Quests.Complete(this);
    }
}
