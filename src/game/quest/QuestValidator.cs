/*
 * Checks the fields of each kind of quest, with one Validate overload per quest class, and yields
 * a pair of field name and fault text for each rule that is broken. The overloads are iterators:
 * no check runs until the caller enumerates the result, and checking goes on after a fault, so one
 * pass can report several. Quests in which a villager receives an item share FaultOfHolder, which
 * returns null when all is well.
 */
using dialog;

namespace quest;

/// <summary>Validates quests when content is loaded. Each fault names the field that an author has to correct.</summary>
public static class QuestValidator
{
    private const string Missing = "is missing";

    public static IEnumerable<(string Field, string Fault)> Validate(RequestItemQuest quest)
    {
        bool hasTarget = quest.target is not null, hasCollection = quest.itemCollection is not null;
        // The two flags are equal when both fields are set or neither is; both cases are reported
        // under target.
        if (hasTarget == hasCollection) yield return (nameof(quest.target), "or itemCollection must be set, but not both");
        if (quest.count < 1) yield return (nameof(quest.count), "must be 1 or more");
        if (quest.dayCount < 1) yield return (nameof(quest.dayCount), "must be 1 or more");
        // WeeklyRequest.Draw may pick a request again once the villager has no unused one.
        if (quest.weekly is not null && quest.isUnique) yield return (nameof(quest.isUnique), "must not be true for a weekly request");
        if (FaultOfHolder(quest) is { } fault) yield return fault;
    }

    public static IEnumerable<(string Field, string Fault)> Validate(AntagonistQuest quest)
    {
        if (quest.count < 1) yield return (nameof(quest.count), "must be 1 or more");
        // AntagonistQuestInstance counts a demand with zero days left as expired, so it has to
        // start with at least one.
        if (quest.dayCount < 1) yield return (nameof(quest.dayCount), "must be 1 or more");
        if (FaultOfHolder(quest) is { } fault) yield return fault;
    }

    public static IEnumerable<(string Field, string Fault)> Validate(Invitation quest)
    {
        // Only a script with an empty list of places is a fault; a null Script passes this check.
        if (quest.scene.Script is { Places.Count: 0 }) yield return (nameof(quest.scene), "must name a cutscene that plays in a place");
    }

    public static IEnumerable<(string Field, string Fault)> Validate(AppointmentQuest quest)
    {
        // The spot is checked only if there is a holder, so this overload yields at most one
        // fault.
        if (quest.holderData is null) yield return (nameof(quest.holderData), Missing);
        else if (quest.Spot is null) yield return (nameof(quest.spot), $"must be a spot of {quest.scene}");
    }

    /// <summary>Each type of scripted quest requires other fields.</summary>
    public static IEnumerable<(string Field, string Fault)> Validate(ScriptedQuest quest)
    {
        (string Field, object? Value) holder = (nameof(quest.holderData), quest.holderData);
        (string Field, object? Value) place = (nameof(quest.targetScene), quest.targetScene);
        (string Field, object? Value) cutscene = (nameof(quest.cutscene), quest.cutscene);
        (string Field, object? Value)[] required = quest.type switch
        {
            ScriptedQuestType.LunasiUtangIbu or ScriptedQuestType.BeliRumah =>
                [holder, place, cutscene, (nameof(quest.buyHouseData), quest.buyHouseData)],
            ScriptedQuestType.Wedding => [holder, place, cutscene],
            ScriptedQuestType.PotongRambut or ScriptedQuestType.SellItem => [place],
            ScriptedQuestType.BeliDiToserba => [holder, place, (nameof(quest.item), (object?)quest.item ?? quest.itemCollection)],
            ScriptedQuestType.GetOtherJob => [place, (nameof(quest.wartegWorkShop), quest.wartegWorkShop)],
            _ => [],
        };
        // Yields a fault for each null value, in the order of the array. For BeliDiToserba, item
        // is reported only if itemCollection is null too.
        foreach ((string field, _) in required.Where(static field => field.Value is null)) yield return (field, Missing);
        // BuyAtStoreQuestInstance speaks the success dialogue on delivery, so this type also needs
        // one.
        if (quest.type == ScriptedQuestType.BeliDiToserba && FaultOfHolder(quest) is { } fault) yield return fault;
    }

    /// <summary>Checks that a villager gives the quest, and that he has a dialogue for receiving the item.</summary>
    private static (string Field, string Fault)? FaultOfHolder(QuestData quest)
    {
        if (quest.holderData is not { } holder) return (nameof(quest.holderData), Missing);

        // Comparing with true makes a holder without dialogData fail as well.
        return holder.dialogData?.HasQuestEvent(quest, DialogMark.QUEST_SUCCESS) == true
            ? null
            : (nameof(quest.holderData), $"has no dialogue for receiving the item. Add \"== quest {quest} success\" to his talks");
    }
}
