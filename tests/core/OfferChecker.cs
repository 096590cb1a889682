using chat;
using cutscene;
using dialog;
using environment;
using minigame;
using quest;
using relation;

namespace core.tests;

/// <summary>Finds jobs and quests that the game never offers.</summary>
internal sealed class Offers(ContentStore content)
{
    public IEnumerable<string> Faults =>
    [
        .. ForgottenJobs.Select(static job => $"no place offers the job \"{job}\""),
        .. ForgottenQuests.Select(static quest => $"nothing starts the quest \"{quest}\""),
    ];

    private IEnumerable<Work> ForgottenJobs => content.All<Work>().Except(
        from place in content.All<SceneData>()
        from thing in place.layout?.things ?? []
        from job in thing.work?.workShop.works ?? []
        select job);

    private IEnumerable<QuestData> ForgottenQuests => content.All<QuestData>().Where(static quest => !ComesByItself(quest))
        .Except(Steps.OfType<StartQuest>().Select(static step => step.Target))
        .Except(content.All<RelationEventTimeline>().SelectMany(QuestsOf))
        .Except(content.All<ScriptedQuest>().Select(static quest => quest.nextQuest).OfType<QuestData>());

    private IEnumerable<DialogNode> Steps =>
    [
        .. content.All<DialogGraph>().SelectMany(static talk => talk.Nodes),
        .. content.All<ChatScript>().SelectMany(static chats => chats.Chats).SelectMany(static chat => chat.Nodes),
        .. content.All<CutsceneScript>().SelectMany(static scene => scene.Parts.Values).SelectMany(StepsIn),
    ];

    private static bool ComesByItself(QuestData quest) => quest switch
    {
        Invitation or AntagonistQuest => true,
        RequestItemQuest request => request.weekly is not null,
        ScriptedQuest { type: ScriptedQuestType.TunanganWithBachelor or ScriptedQuestType.NikahWithBachelor } => true,
        _ => false,
    };

    private static IEnumerable<QuestData> QuestsOf(RelationEventTimeline romance) =>
    [
        romance.lastTryQuest,
        romance.weddingQuest,
        romance.weddingAfterLastTry,
        .. romance.entries.Select(static step => step.data).OfType<RegisterQuest>().Select(static step => step.quest),
    ];

    private static IEnumerable<DialogNode> StepsIn(CutsceneNode step) =>
        step is TalkStep talk ? [talk.Step] : step.ChildNodes.SelectMany(StepsIn);
}
