using System.Globalization;
using actor;
using core;
using cutscene;
using environment;
using gameEvent;
using item;
using minigame;
using player;
using quest;
using relation;
using rules;
using time;
using tutorial;

namespace playthroughs;

/// <summary>
/// A simulated player with usual habits: follows the story, brings gifts to the favourite bachelors, helps villagers, trains for
/// better jobs, works until tired, and sleeps. <see cref="Actions"/> has the single actions.
/// </summary>
public sealed class SimulatedPlayer
{
    private const string Breakfast = "Telur Dadar", LargerBag = "Tas Anyam";

    private const int MinTrainingEnergy = 50;

    // A gift may cost at most a quarter of the coins.
    private const int GiftCoinsDivisor = 4;

    // Only with more coins than these does the player pay to see other wishes of a bachelor.
    private const int MinCoinsForOtherWishes = 300;

    private readonly GameDriver _driver;
    private readonly BachelorRelation[] _bachelors;
    private readonly List<string> _cutscenesToday = [];

    /// <param name="driver">A new game.</param>
    /// <param name="bachelors">Names of the bachelors that the player likes, the favourite first.</param>
    public SimulatedPlayer(GameDriver driver, params string[] bachelors)
    {
        _driver = driver;
        Actions = new PlayerActions(driver);
        _bachelors = [.. bachelors.Select(static name =>
            SystemLocator.RelationSystem.Bachelors.Single(bachelor => bachelor.Data.name == name))];
        EVENT.Register<CutsceneCompleteEvent>(completed => _cutscenesToday.Add(completed.graph.name));
    }

    public PlayerActions Actions { get; }
    public ActiveHours ActiveHours { get; init; } = ActiveHours.Default;

    /// <summary>One line for each day with a new cutscene.</summary>
    public List<string> Diary { get; } = [];

    private ContentStore Content => _driver.Stage.Content;
    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;
    private static IEnumerable<QuestData> Quests => SystemLocator.QuestSystem.ActiveQuests.Select(static quest => quest.Data).ToArray();

    /// <summary>Bachelors to visit. After a proposal, only the future husband.</summary>
    private IEnumerable<BachelorRelation> BachelorsToVisit
    {
        get
        {
            BachelorRelation? fiance = _bachelors.FirstOrDefault(static bachelor =>
                GLOBAL.BachelorEventBinding.WasCompletedWith(bachelor.Data, BachelorEvent.Proposal));
            return fiance is null ? _bachelors : [fiance];
        }
    }

    /// <summary>Plays a usual day, from waking up until bedtime.</summary>
    public void PlayDay()
    {
        Actions.FinishInterruptions();
        Actions.AnswerMessages();
        Actions.ClaimRewards();
        Actions.WaitUntil(time: ActiveHours.From);
        FollowStory();

        Actions.SellItems();
        if (PlayerActions.HasSmallBag) Actions.Buy(Content.Get<ItemData>(LargerBag));
        if (ActiveHours.HasTimeForVisits)
        {
            VisitBachelors();
            HelpVillagers();
            MakeBreakfast();
        }
        if (ActiveHours.IsBeforeBedtime) Train();
        if (ActiveHours.IsBeforeBedtime) Work();
        FollowStory();
        StayUpForStory();

        if (ActiveHours.Until is { } end)
        {
            Actions.WaitUntil(end);
            FollowStory();
            if (ActiveHours.HasTimeForVisits) VisitBachelors();
        }
        WriteDiary();
    }

    /// <summary>Plays a day on which the player only works.</summary>
    public void PlayWorkDay()
    {
        Actions.WaitUntil(time: Time._9AM);
        Work();
        WriteDiary();
    }

    /// <summary>Plays a day on which the player only goes where a guide or a quest leads.</summary>
    public void PlayGuidedDay()
    {
        Actions.FinishInterruptions();
        for (int hour = 9; hour <= 21; hour++)
        {
            Actions.WaitUntil(time: new Time(hour, 0));
            Actions.AnswerMessages();
            foreach ((SceneData place, _) in Announcements.ToArray())
            {
                if (GLOBAL.CurrentScene == place) Actions.GoTo(place.gatesDic.Keys.First());
                Actions.GoTo(place);
            }
        }
        WriteDiary();
    }

    /// <summary>Places to which a guide or a quest leads, each with the hour from which on it makes sense today.</summary>
    private IEnumerable<(SceneData Place, Time From)> Announcements
    {
        get
        {
            FirstStep? step = Content.All<FirstStep>().FirstOrDefault(static step => step.when.AllHold());
            if (step is not null) yield return (step.place, Time._6AM);
            foreach (MoveSceneQuest quest in Quests.OfType<MoveSceneQuest>()) yield return (quest.target, Time._6AM);
            foreach (Invitation invitation in Quests.OfType<Invitation>())
            {
                IEnumerable<Time> hours = invitation.scene.Script!.Rules.Select(StartTimeOf).Append(Time._6AM);
                yield return (invitation.Place, hours.MaxBy(static hour => hour.TotalMinutes()));
            }
        }
    }

    /// <summary>The next hour at which an announced cutscene can begin today, or null if there is none.</summary>
    private Time? NextCutsceneTime =>
        Announcements.Select(static announcement => announcement.From).Where(static hour => ActiveHours.IsBefore(Time.Now, hour))
        .OrderBy(static hour => hour.TotalMinutes()).Cast<Time?>().FirstOrDefault();

    private static Time StartTimeOf(Rule rule) => rule switch
    {
        MinMaxTimeRule { IncludesToday: true } timeRange => timeRange.minTime,
        TimeRule timeOfDay =>
            Enumerable.Range(6, 18).Select(static hour => new Time(hour, 0)).First(hour => hour.Phase() == timeOfDay.dayTime),
        _ => Time._6AM,
    };

    /// <summary>Stays up for announced cutscenes that begin late.</summary>
    private void StayUpForStory()
    {
        while (NextCutsceneTime is { } cutsceneTime)
        {
            Actions.WaitUntil(cutsceneTime);
            FollowStory();
        }
    }

    /// <summary>Plays all cutscenes and dates that are due, and pays for goals as soon as the coins suffice.</summary>
    private void FollowStory()
    {
        while (Content.All<CutsceneGraph>().FirstOrDefault(IsDue) is { Script.Places: [var place, ..] } cutscene)
        {
            if (GLOBAL.CurrentScene == place) Actions.GoTo(place.gatesDic.Keys.First()); // cutscenes start on arrival
            if (!Actions.GoTo(place) || IsDue(cutscene)) break;
        }
        foreach (AppointmentQuest date in Quests.OfType<AppointmentQuest>())
        {
            if (AppointmentQuestInstance.IsToday && _bachelors.Any(bachelor => bachelor.Data == date.holderData)) Actions.GoOnDate(date);
        }
        foreach (ScriptedQuest goal in Quests.OfType<ScriptedQuest>())
        {
            if (goal is { item: { } itemData, holderData: { } recipientData })
            {
                BringItems(itemData, count: 1, SystemLocator.ActorSystem.FindActor(recipientData));
            }
            if (goal.buyHouseData is not { moneyCount: > 0 and var coins } || PlayerActions.Coins < coins) continue;

            Actions.PickChoice((WorldNpcActor)SystemLocator.ActorSystem.FindActor(goal.holderData!)!, goal.questName);
            Actions.FinishInterruptions();
        }
    }

    /// <summary>Whether a cutscene is due that waits for the player or was announced. Others are only met by chance.</summary>
    private bool IsDue(CutsceneGraph cutscene) =>
        cutscene.Script is { Places: [var place, ..] } script && (script.IsRepeatable || !Cutscenes.IsComplete(cutscene))
        && (!script.NeedsRegistration || Cutscenes.IsRegistered(cutscene))
        && script.Rules.AllHold() && PlayerActions.IsOpen(place)
        && (script.HasLowPriority || script.IsRepeatable || Announcements.Any(announcement => announcement.Place == place));

    private void VisitBachelors()
    {
        foreach (BachelorRelation bachelor in BachelorsToVisit.Where(static bachelor => !bachelor.HasTalkedToday)) Visit(bachelor);
    }

    /// <summary>Talks to a bachelor, and brings an item that he wishes for, if a shop sells one.</summary>
    private void Visit(BachelorRelation bachelor)
    {
        var villager = (WorldNpcActor)bachelor.Actor;
        if (SystemLocator.ActorSystem.IsLocked(villager)) return;

        ItemData? gift = bachelor.HasGiftedToday ? null : FindGift(bachelor);
        if (Actions.TalkTo(villager) && gift is not null) Actions.Give(villager, gift);
    }

    /// <summary>Buys an item that a bachelor wishes for. If no shop sells one, pays up to twice for other wishes.</summary>
    private ItemData? FindGift(BachelorRelation bachelor)
    {
        ItemData? gift = BuyGift(WishesOf(bachelor));
        for (int rerolls = 0; rerolls < 2 && gift is null; rerolls++)
        {
            if (PlayerActions.Coins <= MinCoinsForOtherWishes || WishesOf(bachelor) is []) break;

            Actions.RerollWishes((WorldNpcActor)bachelor.Actor);
            gift = BuyGift(WishesOf(bachelor));
        }
        return gift;
    }

    private static ItemData[] WishesOf(BachelorRelation bachelor) =>
    [
        .. from index in Enumerable.Range(0, bachelor.ItemNeeds.Count)
           let wish = bachelor.ItemNeeds.At(index)
           where wish is { isReceive: false, itemData: not null }
           select wish.itemData,
    ];

    private ItemData? BuyGift(IEnumerable<ItemData> wishes) =>
        wishes.FirstOrDefault(itemData => itemData.price.Money < PlayerActions.Coins / GiftCoinsDivisor && Actions.Buy(itemData));

    /// <summary>Brings villagers the items that they have asked for, if a shop sells them.</summary>
    private void HelpVillagers()
    {
        foreach (ItemQuestInstance quest in SystemLocator.QuestSystem.ActiveQuests.OfType<ItemQuestInstance>().ToArray())
        {
            if (quest.Target is { } itemData && itemData.price.Money * quest.CountLeft <= PlayerActions.Coins / GiftCoinsDivisor)
            {
                BringItems(itemData, quest.CountLeft, quest.Holder);
            }
        }
    }

    /// <summary>Buys the missing items, and hands over all of them.</summary>
    private void BringItems(ItemData itemData, int count, IActor? recipient)
    {
        if (recipient is not WorldNpcActor villager) return;

        while (PlayerActions.Count(itemData) < count && Actions.Buy(itemData)) { }
        if (PlayerActions.Count(itemData) == 0 || !Actions.TalkTo(villager)) return;
        while (count > 0 && Actions.Give(villager, itemData)) count--;
    }

    /// <summary>
    /// Cooks a meal, whose energy allows another hour or two of work. On short days, only if the house requires the skill.
    /// </summary>
    private void MakeBreakfast()
    {
        bool isSkillRequired = Quests.OfType<ScriptedQuest>().SelectMany(static quest => quest.buyHouseData?.skillReq ?? [])
            .Any(static requirement => GLOBAL.Player.GetSkillLevel(requirement.type).level < requirement.level);
        if (ActiveHours.IsShort && !isSkillRequired) return;

        Recipe omelette = Content.Get<Recipe>(Breakfast);
        if (SystemLocator.InventorySystem.KnownRecipes.Contains(omelette)) Actions.Cook(omelette);
    }

    /// <summary>Trains a stat that the house or the nearest better job requires.</summary>
    private void Train()
    {
        int currentPay = Jobs.First().moneyMake;
        IEnumerable<StatReq> forHouse = Quests.OfType<ScriptedQuest>().SelectMany(static quest => quest.buyHouseData?.statReq ?? []);
        IEnumerable<StatReq> forWork = Content.All<Work>().Where(job => job.dressCode is null && job.moneyMake > currentPay)
            .MinBy(job => (float)job.skillReqs.Sum(MissingExperience) / (job.moneyMake - currentPay))?.skillReqs ?? [];
        StatReq[] unmet = [.. forHouse.Concat(forWork).Where(static requirement => MissingExperience(requirement) > 0)];
        if (unmet.Length > 0 && GLOBAL.Player.Energy >= MinTrainingEnergy) Actions.Train(TrainingFor(unmet[0].type));
    }

    private static ActivityType TrainingFor(StatType stat) => stat switch
    {
        StatType.Beauty => ActivityType.SalonKecantikan,
        StatType.Fitness => ActivityType.Gym,
        StatType.Communication => ActivityType.LesKomunikasi,
        _ => ActivityType.LesPengetahuan,
    };

    private static int MissingExperience(StatReq requirement) =>
        Math.Max(0, LevelProgress.LevelThresholds[requirement.level - 1] - SystemLocator.StatSystem.GetLevel(requirement.type).totalExp);

    /// <summary>All jobs that the player character can do, the best paid first.</summary>
    private IEnumerable<Work> Jobs =>
        Content.All<Work>().Where(static job => job.MeetsRequirements()).OrderByDescending(static job => job.moneyMake);

    /// <summary>Works until tired, eats, and works a little longer, unless a cutscene is due.</summary>
    private void Work()
    {
        Time? end = ActiveHours.Until;
        if (NextCutsceneTime is { } cutsceneTime && ActiveHours.IsBefore(cutsceneTime, end)) end = cutsceneTime;
        ItemData meal = Content.Get<ItemData>(Breakfast);
        if (!WorkShift(end) || PlayerActions.Count(meal) == 0 || !ActiveHours.IsBefore(Time.Now, end)) return;

        Actions.Eat(meal);
        WorkShift(end);
    }

    /// <summary>Works in the best paid job that is available now.</summary>
    private bool WorkShift(Time? end) => Jobs.Any(job => Actions.Work(job, end));

    private void WriteDiary()
    {
        string relations = string.Join(", ", _bachelors.Select(static bachelor => $"{bachelor.Data.name} {bachelor.Relation}"));
        string day =
            string.Create(CultureInfo.InvariantCulture, $"Day {Date.Now.GetDayOfStory()}, {PlayerActions.Coins} coins, {relations}: ");
        if (_cutscenesToday.Count > 0) Diary.Add(day + string.Join(", ", _cutscenesToday));
        _cutscenesToday.Clear();
    }
}
