using System.Globalization;
using actor;
using core;
using cutscene;
using environment;
using gameEvent;
using item;
using journeys;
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
/// better jobs, works until tired, and sleeps. <see cref="Errands"/> has the single actions.
/// </summary>
public sealed class Newcomer
{
    private const string Breakfast = "Telur Dadar", Bag = "Tas Anyam";

    private const int EnergyForLesson = 50;

    // A gift may cost at most a quarter of the coins.
    private const int PurseForPresent = 4, PurseForIdeas = 300;

    private readonly Play _play;
    private readonly BachelorRelation[] _men;
    private readonly List<string> _today = [];

    /// <param name="play">A new game.</param>
    /// <param name="men">Names of the bachelors that the player likes, the favourite first.</param>
    public Newcomer(Play play, params string[] men)
    {
        _play = play;
        Errands = new Errands(play);
        _men = [.. men.Select(static name => SystemLocator.RelationSystem.Bachelors.Single(man => man.Data.name == name))];
        EVENT.Register<CutsceneCompleteEvent>(seen => _today.Add(seen.graph.name));
    }

    public Errands Errands { get; }
    public Habit Habit { get; init; } = Habit.Usual;

    /// <summary>One line for each day with a new cutscene.</summary>
    public List<string> Diary { get; } = [];

    private ContentStore Content => _play.Stage.Content;
    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;
    private static IEnumerable<QuestData> Quests => SystemLocator.QuestSystem.ActiveQuests.Select(static quest => quest.Data).ToArray();

    /// <summary>Bachelors to visit. After a proposal, only the future husband.</summary>
    private IEnumerable<BachelorRelation> MenToVisit =>
        _men.FirstOrDefault(static man => GLOBAL.BachelorEventBinding.WasCompletedWith(man.Data, BachelorEvent.Proposal)) is { } fiance
            ? [fiance] : _men;

    /// <summary>Plays a usual day, from waking up until bedtime.</summary>
    public void SpendDay()
    {
        Errands.SeeToTheEnd();
        Errands.AnswerMessages();
        Errands.ClaimRewards();
        Errands.Rest(until: Habit.From);
        FollowStory();

        Errands.ClearBag();
        if (Errands.HasSmallBag) Errands.Buy(Content.Get<ItemData>(Bag));
        if (Habit.HasTimeForOthers)
        {
            VisitMen();
            HelpNeighbours();
            MakeBreakfast();
        }
        if (Habit.IsUp) Learn();
        if (Habit.IsUp) Work();
        FollowStory();
        StayUpForStory();

        if (Habit.Until is { } end)
        {
            Errands.Rest(end);
            FollowStory();
            if (Habit.HasTimeForOthers) VisitMen();
        }
        WriteDiary();
    }

    /// <summary>Plays a day on which the player only works.</summary>
    public void OnlyWork()
    {
        Errands.Rest(until: Time._9AM);
        Work();
        WriteDiary();
    }

    /// <summary>Plays a day on which the player only goes where a guide or a quest leads.</summary>
    public void DoAsSheIsTold()
    {
        Errands.SeeToTheEnd();
        for (int hour = 9; hour <= 21; hour++)
        {
            Errands.Rest(until: new Time(hour, 0));
            Errands.AnswerMessages();
            foreach ((SceneData place, _) in Announcements.ToArray())
            {
                if (GLOBAL.CurrentScene == place) Errands.GoTo(place.gatesDic.Keys.First());
                Errands.GoTo(place);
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
            foreach (MoveSceneQuest way in Quests.OfType<MoveSceneQuest>()) yield return (way.target, Time._6AM);
            foreach (Invitation invitation in Quests.OfType<Invitation>())
            {
                IEnumerable<Time> hours = invitation.scene.Script!.Rules.Select(HourOf).Append(Time._6AM);
                yield return (invitation.Place, hours.MaxBy(static hour => hour.TotalMinutes()));
            }
        }
    }

    /// <summary>The next hour at which an announced cutscene can begin today, or null if there is none.</summary>
    private Time? NextHour => Announcements.Select(static told => told.From).Where(static hour => Habit.IsBefore(Time.Now, hour))
        .OrderBy(static hour => hour.TotalMinutes()).Cast<Time?>().FirstOrDefault();

    private static Time HourOf(Rule rule) => rule switch
    {
        MinMaxTimeRule { IsItsDay: true } hours => hours.minTime,
        TimeRule part => Enumerable.Range(6, 18).Select(static hour => new Time(hour, 0)).First(hour => hour.Phase() == part.dayTime),
        _ => Time._6AM,
    };

    /// <summary>Stays up for announced cutscenes that begin late.</summary>
    private void StayUpForStory()
    {
        while (NextHour is { } hour)
        {
            Errands.Rest(hour);
            FollowStory();
        }
    }

    /// <summary>Plays all cutscenes and dates that are due, and pays for goals as soon as the coins suffice.</summary>
    public void FollowStory()
    {
        while (Content.All<CutsceneGraph>().FirstOrDefault(IsNext) is { Script.Places: [var place, ..] } scene)
        {
            if (GLOBAL.CurrentScene == place) Errands.GoTo(place.gatesDic.Keys.First()); // it starts on arrival
            if (!Errands.GoTo(place) || IsNext(scene)) break;
        }
        foreach (AppointmentQuest date in Quests.OfType<AppointmentQuest>())
        {
            if (AppointmentQuestInstance.IsToday && _men.Any(man => man.Data == date.holderData)) Errands.Date(date);
        }
        foreach (ScriptedQuest goal in Quests.OfType<ScriptedQuest>())
        {
            if (goal is { item: { } thing, holderData: { } asker }) Bring(thing, 1, SystemLocator.ActorSystem.FindActor(asker));
            if (goal.buyHouseData is not { moneyCount: > 0 and var coins } || Errands.Coins < coins) continue;

            Errands.Say((WorldNpcActor)SystemLocator.ActorSystem.FindActor(goal.holderData!)!, goal.questName);
            Errands.SeeToTheEnd();
        }
    }

    /// <summary>Whether a cutscene is due that waits for the player or was announced. Others are only met by chance.</summary>
    private bool IsNext(CutsceneGraph scene) =>
        scene.Script is { Places: [var place, ..] } script && (script.ComesEveryTime || !Scenes.IsComplete(scene))
        && (!script.WaitsForCall || Scenes.IsRegistered(scene))
        && script.Rules.AllHold() && Errands.IsOpen(place)
        && (script.CanWait || script.ComesEveryTime || Announcements.Any(told => told.Place == place));

    private void VisitMen()
    {
        foreach (BachelorRelation man in MenToVisit.Where(static man => !man.HasTalkedToday)) Visit(man);
    }

    /// <summary>Talks to a bachelor, and brings an item that he wishes for, if a shop sells one.</summary>
    private void Visit(BachelorRelation man)
    {
        var he = (WorldNpcActor)man.Actor;
        if (SystemLocator.ActorSystem.IsLocked(he)) return;

        ItemData? present = man.HasGiftedToday ? null : BuyOneOf(WishesOf(man));
        for (int ideas = 0; ideas < 2 && present is null && !man.HasGiftedToday && Errands.Coins > PurseForIdeas; ideas++)
        {
            if (WishesOf(man) is []) break;

            Errands.AskForOtherWishes(he);
            present = BuyOneOf(WishesOf(man));
        }
        if (Errands.TalkTo(he) && present is not null) Errands.Give(he, present);
    }

    private static ItemData[] WishesOf(BachelorRelation man) =>
    [
        .. from place in Enumerable.Range(0, man.ItemNeeds.Count)
           let wish = man.ItemNeeds.At(place)
           where wish is { isReceive: false, itemData: not null }
           select wish.itemData,
    ];

    private ItemData? BuyOneOf(IEnumerable<ItemData> things) =>
        things.FirstOrDefault(thing => thing.price.Money < Errands.Coins / PurseForPresent && Errands.Buy(thing));

    /// <summary>Brings villagers the items that they have asked for, if a shop sells them.</summary>
    private void HelpNeighbours()
    {
        foreach (ItemQuestInstance wish in SystemLocator.QuestSystem.ActiveQuests.OfType<ItemQuestInstance>().ToArray())
        {
            if (wish.Target is { } thing && thing.price.Money * wish.CountLeft <= Errands.Coins / PurseForPresent)
            {
                Bring(thing, wish.CountLeft, wish.Holder);
            }
        }
    }

    /// <summary>Buys the missing items, and hands over all of them.</summary>
    private void Bring(ItemData thing, int count, IActor? asker)
    {
        if (asker is not WorldNpcActor neighbour) return;

        while (Errands.Count(thing) < count && Errands.Buy(thing)) { }
        if (Errands.Count(thing) == 0 || !Errands.TalkTo(neighbour)) return;
        while (count > 0 && Errands.Give(neighbour, thing)) count--;
    }

    /// <summary>
    /// Cooks a meal, whose energy allows another hour or two of work. On short days, only if the house requires the skill.
    /// </summary>
    private void MakeBreakfast()
    {
        bool mustLearn = Quests.OfType<ScriptedQuest>().SelectMany(static quest => quest.buyHouseData?.skillReq ?? [])
            .Any(static asked => GLOBAL.Player.GetSkillLevel(asked.type).level < asked.level);
        if (Habit.IsShort && !mustLearn) return;

        Recipe omelette = Content.Get<Recipe>(Breakfast);
        if (SystemLocator.InventorySystem.KnownRecipes.Contains(omelette)) Errands.Cook(omelette);
    }

    /// <summary>Trains a stat that the house or the nearest better job requires.</summary>
    private void Learn()
    {
        int pay = Jobs.First().moneyMake;
        IEnumerable<StatReq> forHouse = Quests.OfType<ScriptedQuest>().SelectMany(static quest => quest.buyHouseData?.statReq ?? []);
        IEnumerable<StatReq> forWork = Content.All<Work>().Where(job => job.dressCode is null && job.moneyMake > pay)
            .MinBy(job => (float)job.skillReqs.Sum(Missing) / (job.moneyMake - pay))?.skillReqs ?? [];
        if (forHouse.Concat(forWork).FirstOrDefault(static asked => Missing(asked) > 0) is not { } next) return;

        if (GLOBAL.Player.Energy >= EnergyForLesson) Errands.Train(LessonIn(next.type));
    }

    private static ActivityType LessonIn(StatType stat) => stat switch
    {
        StatType.Beauty => ActivityType.SalonKecantikan,
        StatType.Fitness => ActivityType.Gym,
        StatType.Communication => ActivityType.LesKomunikasi,
        _ => ActivityType.LesPengetahuan,
    };

    private static int Missing(StatReq asked) =>
        Math.Max(0, LevelProgress.LevelThresholds[asked.level - 1] - SystemLocator.StatSystem.GetLevel(asked.type).totalExp);

    /// <summary>All jobs that the player character can do, the best paid first.</summary>
    private IEnumerable<Work> Jobs =>
        Content.All<Work>().Where(static job => job.MeetsRequirements()).OrderByDescending(static job => job.moneyMake);

    /// <summary>Works until tired, eats, and works a little longer, unless a cutscene is due.</summary>
    private void Work()
    {
        Time? end = NextHour is { } hour && Habit.IsBefore(hour, Habit.Until) ? hour : Habit.Until;
        ItemData meal = Content.Get<ItemData>(Breakfast);
        if (!WorkAShift(end) || Errands.Count(meal) == 0 || !Habit.IsBefore(Time.Now, end)) return;

        Errands.Eat(meal);
        WorkAShift(end);
    }

    /// <summary>Works in the best paid job that is available now.</summary>
    private bool WorkAShift(Time? end) => Jobs.Any(job => Errands.Work(job, end));

    private void WriteDiary()
    {
        string men = string.Join(", ", _men.Select(static man => $"{man.Data.name} {man.Relation}"));
        string day = string.Create(CultureInfo.InvariantCulture, $"Day {Date.Now.GetDayOfStory()}, {Errands.Coins} coins, {men}: ");
        if (_today.Count > 0) Diary.Add(day + string.Join(", ", _today));
        _today.Clear();
    }
}
