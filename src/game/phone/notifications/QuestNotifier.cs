using audio;
using core;
using localization;
using quest;
using userInterface;

namespace phone;

/// <summary>
/// Announces new quests by a sound, and finished ones by a sound and a notification. New quests, and those with a reward to claim,
/// are marked on the phone.
/// </summary>
internal sealed class QuestNotifier(MenuNotificationState notifications, QuestSystem quests)
{
    public void Subscribe()
    {
        quests.QuestStarted += OnQuestStarted;
        quests.QuestCompleted += OnQuestCompleted;
        quests.QuestRemovedFromPanel += notifications.Quests.Remove;
    }

    /// <summary>Marks quests as new when a game begins or has been loaded.</summary>
    /// <param name="newQuestIds">
    /// The ids of the new quests. Null for a new game and for saves without this list; then all active quests count as new.
    /// </param>
    public void MarkNewQuests(int[]? newQuestIds)
    {
        foreach (IQuestInstance quest in newQuestIds is null ? quests.ActiveQuests : [.. quests.ActiveQuests, .. quests.QuestsToClaim])
        {
            bool isFailed = quest is AntagonistQuestInstance { IsExpired: true }; // hidden on the notice board
            if (!isFailed && newQuestIds?.Contains(quest.Data.id) != false) notifications.Quests.Add(quest);
        }
    }

    private void OnQuestStarted(IQuestInstance quest)
    {
        notifications.Quests.Add(quest);
        SystemLocator.UISystem.RunWhenFree(static () => GLOBAL.SoundLibrary.phoneNotif.PlaySound());
    }

    private void OnQuestCompleted(IQuestInstance quest)
    {
        Picture icon = quest.Holder?.Data.RenderData.icon ?? Stage.Current.Pictures.Get("icons/quest");
        string name = (quest as ItemQuestInstance)?.Title ?? quest.Data.questName;
        LocalizeString text = quest.Data.reward.Count > 0 ? QuestTexts.DoneWithReward : QuestTexts.Done;
        SystemLocator.UISystem.Notify(text.GetText(name), icon);
        SystemLocator.UISystem.RunWhenFree(static () => GLOBAL.SoundLibrary.levelUp.PlaySound());
        if (quest.Data.reward.Count > 0) notifications.Quests.Add(quest);
    }
}
