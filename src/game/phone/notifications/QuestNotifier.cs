using audio;
using core;
using localization;
using quest;
using userInterface;

namespace phone;

/// <summary>Announces new and finished quests by sounds and notifications, and marks them as new on the phone.</summary>
internal sealed class QuestNotifier(MenuNotificationState notifications, QuestSystem quests)
{
    public void Subscribe()
    {
        quests.QuestStarted += OnQuestStarted;
        quests.QuestCompleted += OnQuestCompleted;
        quests.QuestRemovedFromPanel += notifications.Quests.Remove;
    }

    /// <summary>Marks quests as new again when a saved game has been loaded.</summary>
    /// <param name="newQuestIds">The ids of the new quests. Null if the save has none; then all active quests count as new.</param>
    public void MarkNewQuests(int[]? newQuestIds)
    {
        foreach (IQuestInstance quest in newQuestIds is null ? quests.ActiveQuests : [.. quests.ActiveQuests, .. quests.QuestsToClaim])
        {
            bool isFailed = quest is AntagonistQuestInstance { IsExpired: true }; // no longer shown on the notice board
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
