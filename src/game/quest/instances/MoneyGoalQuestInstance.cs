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
/// The player saves up for the house or to pay off a debt. In the given place, each conversation with the quest giver offers to
/// pay. The cutscene that follows takes the coins.
/// </summary>
public sealed class MoneyGoalQuestInstance(ScriptedQuest quest, DataReq needed, SceneData office, CutsceneGraph scene)
    : QuestInstance(quest)
{
    private bool MeetsRequirements =>
        GLOBAL.Player.GetCurrency(Currency.Money) >= needed.moneyCount
        && needed.statReq.All(static asked => asked.IsMet)
        && needed.skillReq.All(static asked => asked.IsMet);

    protected override void Follow()
    {
        ActorSystem people = SystemLocator.ActorSystem;
        SetUp(() => people.TalkStarted += OnTalkStarted, () => people.TalkStarted -= OnTalkStarted);
        SetUp(() => GameEvents.DayStarted += CheckRequirements, () => GameEvents.DayStarted -= CheckRequirements);
    }

    /// <summary>Leads to the place of payment; elsewhere the quest giver doesn't offer it.</summary>
    protected override Loan<DirectionGuideInstance> CreateGuide() => DirectionGuidePool.Set(office, releaseOnArrival: true);

    /// <summary>Hides the direction guide each morning as long as the requirements aren't met.</summary>
    private void CheckRequirements()
    {
        if (!MeetsRequirements) ShowGuide(false);
    }

    private void OnTalkStarted(IActor villager)
    {
        if (villager != Holder || GLOBAL.CurrentScene != office) return;

        villager.RegisterChoiceWhenTalk(new DialogChoiceSet.Choice(quest.questName, Pay, BuildRequirementPrice()));
    }

    private void Pay()
    {
        if (!MeetsRequirements)
        {
            // The answer's price tag can't show skills: name the missing ones, and where to learn them.
            IEnumerable<string> ways =
                from asked in needed.skillReq where !asked.IsMet select $"{asked.type.SkillSpriteTag()} {asked.type.GetSchool()}";
            string words = string.Join("\n", ways.Prepend(quest.questDescription));
            SystemLocator.DialogSystem.Presenter.ShowText(words, Holder.GetSpeakerInfo());
            return;
        }
        SystemLocator.CutsceneSystem.DirectPlay(scene);
        Quests.Complete(this);
    }

    private ChoicePrice BuildRequirementPrice()
    {
        return new ChoicePrice(
            coin: needed.moneyCount,
            beauty: LevelOf(StatType.Beauty),
            fitness: LevelOf(StatType.Fitness),
            communication: LevelOf(StatType.Communication),
            intelligence: LevelOf(StatType.Intelligence));

        int LevelOf(StatType stat) => needed.statReq.LastOrDefault(asked => asked.type == stat)?.level ?? 0;
    }
}
