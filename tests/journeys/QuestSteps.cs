using actor;
using chat;
using core;
using cutscene;
using environment;
using quest;
using time;

namespace journeys;

/// <summary>What a player does for quests: answers messages, sleeps until a certain day, watches cutscenes.</summary>
internal static class QuestSteps
{
    public static readonly Index FirstAnswer = 0, LastAnswer = ^1;

    /// <summary>A day of the first year. The game begins on the Monday of week 1.</summary>
    public static Date DayOf(Weekday weekday, int week) => Date.FromDayOfStory(7 * (week - 1) + (int)weekday + 1);

    extension(GameDriver driver)
    {
        /// <summary>The guide that is visible in the current place, or null.</summary>
        public DirectionGuideInstance? CurrentGuide => driver.Stage.Persistent.Roots
            .SingleOrDefault(static sceneObject => sceneObject is { Name: "Direction guide", IsActive: true })
            ?.Get<DirectionGuideInstance>();

        public QuestData StartQuest(string name)
        {
            QuestData quest = driver.Stage.Content.Get<QuestData>(name);
            quest.Start();
            return quest;
        }

        /// <summary>Sleeps at the mother's house until the morning of this day. The days before it are skipped.</summary>
        public GameDriver SleepUntil(Weekday weekday, int week)
        {
            Date day = DayOf(weekday, week);
            if (GLOBAL.CurrentScene != GLOBAL.HomeScene) driver.FastTravelTo("Rumah Ibu");
            SystemLocator.GameClock.Set(Time.Parse("23:00"), Date.FromDayOfStory(day.GetDayOfStory() - 1));
            GLOBAL.App.ToNextDay();
            driver.Wait(seconds: 3).WaitForVillage();
            Assert.Equal(day, Date.Now);
            return driver;
        }

        /// <summary>Waits for the villager's question in the chat, and answers it.</summary>
        public GameDriver AnswerChat(IActor sender, Index answer)
        {
            ChatConversation conversation = SystemLocator.ChatSystem.Conversations[sender];
            driver.WaitUntil(() => conversation.Answers is not null);
            string text = conversation.Answers!.Choices[answer].Text;
            return driver.Tap("phone").Tap("chat").Tap(sender.Data.name).Tap(text).Wait(seconds: 3).ClosePanels();
        }

        /// <summary>Closes the phone and all other panels.</summary>
        public GameDriver ClosePanels()
        {
            while (!driver.IsInVillage) driver.PressKeys(Key.Escape).Wait(seconds: 0.3f);
            return driver;
        }

        /// <summary>Opens the notice board, which lists the quests, in the phone.</summary>
        public GameDriver OpenNoticeBoard() => driver.Tap("phone").Tap("quest").Wait(seconds: 0.5f);

        /// <summary>Progress of a quest on the open notice board, such as "4/6 Telur".</summary>
        public string ProgressOf(IQuestInstance quest) =>
            ((Label)driver.Stage.Canvases.Find(quest.Data.name)!.Find("progress")!).Text;

        /// <summary>Waits for a cutscene and plays it to its end, always with the second answer.</summary>
        public GameDriver PlayCutscene()
        {
            driver.WaitUntil(static () => SystemLocator.CutsceneSystem.IsPlaying);
            while (SystemLocator.CutsceneSystem.IsPlaying)
            {
                SystemLocator.CutsceneSystem.Playback?.IsTaskSkipped = true; // such as to walk somewhere
                driver.PressKeys(Key.D2).PressKeys(Key.Enter).Wait(seconds: 0.5f);
            }
            return driver;
        }
    }
}
