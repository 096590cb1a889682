using audio;
using core;
using quest;
using userInterface;

namespace phone;

/// <summary>Tells her what has become of her quests, in passing, and marks on her phone what she has not looked at yet.</summary>
internal sealed class QuestNews(MenuNotificationState news, QuestSystem quests)
{
    public void Follow()
    {
        quests.QuestStarted += OnQuestStarted;
        quests.QuestCompleted += OnQuestCompleted;
        quests.QuestFailed += news.Quests.Remove;
    }

    /// <summary>After a load all that she is at counts as new: she may have forgotten it.</summary>
    public void Remind()
    {
        foreach (IQuestInstance quest in quests.ActiveQuests)
        {
            if (quest is not AntagonistQuestInstance { IsFail: true }) news.Quests.Add(quest); // that is not on her board any more
        }
    }

    private void OnQuestStarted(IQuestInstance quest)
    {
        news.Quests.Add(quest);
        GLOBAL.SoundLibrary.phoneNotif.PlaySound();
    }

    private void OnQuestCompleted(IQuestInstance quest)
    {
        Picture icon = quest.Holder?.Data.RenderData.icon ?? Stage.Current.Pictures.Get("icons/quest");
        SystemLocator.UISystem.Mention(QuestTexts.Done.GetText(quest.Data.questName), icon);
        GLOBAL.SoundLibrary.levelUp.PlaySound();
        if (quest.Data.reward.Count > 0) news.Quests.Add(quest);
        else news.Quests.Remove(quest);
    }
}
