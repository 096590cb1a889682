using audio;
using core;
using localization;
using quest;
using userInterface;

namespace phone;

/// <summary>Announces new and finished quests by sounds and notifications, and marks them as new on the phone.</summary>
internal sealed class QuestNotifier(MenuNotificationState news, QuestSystem quests)
{
    public void Follow()
    {
        quests.QuestStarted += OnQuestStarted;
        quests.QuestCompleted += OnQuestCompleted;
        quests.QuestTakenDown += news.Quests.Remove;
    }

    /// <summary>Marks quests as new again when a saved game has been loaded.</summary>
    /// <param name="unread">The ids of the new quests. Null if the save has none; then all active quests count as new.</param>
    public void Remind(int[]? unread)
    {
        foreach (IQuestInstance quest in unread is null ? quests.ActiveQuests : [.. quests.ActiveQuests, .. quests.QuestsToClaim])
        {
            bool isGone = quest is AntagonistQuestInstance { IsFail: true }; // no longer shown on the notice board
            if (!isGone && unread?.Contains(quest.Data.id) != false) news.Quests.Add(quest);
        }
    }

    private void OnQuestStarted(IQuestInstance quest)
    {
        news.Quests.Add(quest);
        SystemLocator.UISystem.WhenFree(static () => GLOBAL.SoundLibrary.phoneNotif.PlaySound());
    }

    private void OnQuestCompleted(IQuestInstance quest)
    {
        Picture icon = quest.Holder?.Data.RenderData.icon ?? Stage.Current.Pictures.Get("icons/quest");
        string name = (quest as ItemQuestInstance)?.Title ?? quest.Data.questName;
        LocalizeString words = quest.Data.reward.Count > 0 ? QuestTexts.DoneForReward : QuestTexts.Done;
        SystemLocator.UISystem.Notify(words.GetText(name), icon);
        SystemLocator.UISystem.WhenFree(static () => GLOBAL.SoundLibrary.levelUp.PlaySound());
        if (quest.Data.reward.Count > 0) news.Quests.Add(quest);
    }
}
