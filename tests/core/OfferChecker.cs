/*
 * Compares all jobs and quests in the content with those that something can offer or start, and
 * describes each one left over. `Faults` searches anew whenever it is read, and is empty if all
 * are offered.
 */
using chat;
using cutscene;
using dialog;
using environment;
using minigame;
using quest;
using relation;

namespace core.tests;

/// <summary>Finds jobs and quests that the game never offers.</summary>
internal sealed class OfferChecker(ContentStore content)
{
    public IEnumerable<string> Faults =>
    [
        .. UnofferedJobs.Select(static job => $"no place offers the job \"{job}\""),
        .. UnofferedQuests.Select(static quest => $"nothing starts the quest \"{quest}\""),
    ];

    /// <summary>
    /// Places without a layout and objects without work contribute nothing. A job counts as offered
    /// as soon as one place lists it.
    /// </summary>
    private IEnumerable<Work> UnofferedJobs => content.All<Work>().Except(
        from place in content.All<SceneData>()
        from placeObject in place.layout?.things ?? []
        from job in placeObject.work?.workShop.works ?? []
        select job);

    /// <summary>
    /// Removes quests in turn: those that start by themselves, then targets of dialog steps, quests
    /// of romances, and successors of other quests. `OfType` drops the empty `nextQuest` of the
    /// last quest in a chain.
    /// </summary>
    private IEnumerable<QuestData> UnofferedQuests => content.All<QuestData>().Where(static quest => !StartsByItself(quest))
        .Except(DialogNodes.OfType<StartQuest>().Select(static step => step.Target))
        .Except(content.All<RelationEventTimeline>().SelectMany(QuestsOf))
        .Except(content.All<ScriptedQuest>().Select(static quest => quest.nextQuest).OfType<QuestData>());

    private IEnumerable<DialogNode> DialogNodes =>
    [
        .. content.All<DialogGraph>().SelectMany(static dialog => dialog.Nodes),
        .. content.All<ChatScript>().SelectMany(static script => script.Chats).SelectMany(static chat => chat.Nodes),
        .. content.All<CutsceneScript>().SelectMany(static cutscene => cutscene.Parts.Values).SelectMany(DialogNodesIn),
    ];

    /// <summary>
    /// An item request starts by itself only if it has weekly data; otherwise something else must
    /// start it.
    /// </summary>
    private static bool StartsByItself(QuestData quest) => quest switch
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

    /// <summary>
    /// Descends through nested steps until it meets dialog steps, so a quest started deep inside a
    /// cutscene is found too.
    /// </summary>
    private static IEnumerable<DialogNode> DialogNodesIn(CutsceneNode step) =>
        step is DialogStepNode dialog ? [dialog.Step] : step.ChildNodes.SelectMany(DialogNodesIn);
}
