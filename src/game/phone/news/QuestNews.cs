using audio;
using core;
using localization;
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
        quests.QuestTakenDown += news.Quests.Remove;
    }

    /// <summary>A game goes on: what she had not looked at is still new.</summary>
    /// <param name="unread">Their ids. Where nobody knows them, all that she is at counts as new: she may have forgotten it.</param>
    public void Remind(int[]? unread)
    {
        foreach (IQuestInstance quest in unread is null ? quests.ActiveQuests : [.. quests.ActiveQuests, .. quests.QuestsToClaim])
        {
            bool isGone = quest is AntagonistQuestInstance { IsFail: true }; // it is not on her board any more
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
        string name = (quest as WantedItem)?.Title ?? quest.Data.questName;
        LocalizeString words = quest.Data.reward.Count > 0 ? QuestTexts.DoneForReward : QuestTexts.Done;
        SystemLocator.UISystem.Mention(words.GetText(name), icon);
        SystemLocator.UISystem.WhenFree(static () => GLOBAL.SoundLibrary.levelUp.PlaySound());
        if (quest.Data.reward.Count > 0) news.Quests.Add(quest);
    }
}
