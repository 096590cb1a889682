using actor;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using player;
using tovarine.util;

namespace quest;

/// <summary>
/// Running quest to save up for the house, or to pay off a debt. In the place of payment, each conversation with the
/// <see cref="QuestInstance.Holder"/> offers to pay. The cutscene that follows takes the coins.
/// </summary>
public sealed class MoneyGoalQuestInstance(ScriptedQuest quest, DataReq requirements, SceneData paymentPlace, CutsceneGraph cutscene)
    : QuestInstance(quest)
{
    private bool MeetsRequirements =>
        GLOBAL.Player.GetCurrency(Currency.Money) >= requirements.moneyCount
        && requirements.statReq.All(static requirement => requirement.IsMet)
        && requirements.skillReq.All(static requirement => requirement.IsMet);

    protected override void StartTracking()
    {
        ActorSystem actorSystem = SystemLocator.ActorSystem;
        SetUp(() => actorSystem.TalkStarted += OnTalkStarted, () => actorSystem.TalkStarted -= OnTalkStarted);
        SetUp(() => GameEvents.DayStarted += CheckRequirements, () => GameEvents.DayStarted -= CheckRequirements);
    }

    /// <summary>Leads to the place of payment, even while the <see cref="QuestInstance.Holder"/> is elsewhere.</summary>
    protected override Loan<DirectionGuideInstance> CreateGuide() => DirectionGuidePool.Set(paymentPlace, releaseOnArrival: true);

    /// <summary>Hides the direction guide each morning as long as the requirements aren't met.</summary>
    private void CheckRequirements()
    {
        if (!MeetsRequirements) ShowGuide(false);
    }

    private void OnTalkStarted(IActor villager)
    {
        if (villager != Holder || GLOBAL.CurrentScene != paymentPlace) return;

        villager.RegisterChoiceWhenTalk(new DialogChoiceSet.Choice(quest.questName, Pay, BuildRequirementPrice()));
    }

    private void Pay()
    {
        if (!MeetsRequirements)
        {
            // The answer's price tag can't show skills: name the missing ones, and where to learn them.
            IEnumerable<string> missingSkills =
                from requirement in requirements.skillReq
                where !requirement.IsMet
                select $"{requirement.type.SkillSpriteTag()} {requirement.type.GetTrainingPlace()}";
            string text = string.Join("\n", missingSkills.Prepend(quest.questDescription));
            SystemLocator.DialogSystem.Presenter.ShowText(text, Holder.GetSpeakerInfo());
            return;
        }
        SystemLocator.CutsceneSystem.DirectPlay(cutscene);
        Quests.Complete(this);
    }

    private ChoicePrice BuildRequirementPrice()
    {
        return new ChoicePrice(
            coin: requirements.moneyCount,
            beauty: LevelOf(StatType.Beauty),
            fitness: LevelOf(StatType.Fitness),
            communication: LevelOf(StatType.Communication),
            intelligence: LevelOf(StatType.Intelligence));

        int LevelOf(StatType stat) => requirements.statReq.LastOrDefault(requirement => requirement.type == stat)?.level ?? 0;
    }
}
