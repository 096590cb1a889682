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
/// She saves up for something big. Where it is to be had, its holder asks her each time that they talk. What he takes from
/// her is for the scene to say that follows.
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
        SetUp(() => GameEvents.DayStarted += CountCoins, () => GameEvents.DayStarted -= CountCoins);
    }

    /// <summary>Elsewhere he does not speak of it.</summary>
    protected override Loan<DirectionGuideInstance> Lead() => DirectionGuidePool.Set(office, releaseOnArrival: true);

    /// <summary>She may look where it is to be had, but while she still saves up no arrow leads her there on another day.</summary>
    private void CountCoins()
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
            // An answer shows no skills: he says what else there is to it, and how she gets there.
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
