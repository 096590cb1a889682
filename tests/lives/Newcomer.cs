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

namespace lives;

/// <summary>
/// Somebody who plays as people do. She follows her story, has a word and a present for the man she likes, helps her neighbours, learns
/// what a better job takes, works until she is tired, and sleeps. How she does all that stands in <see cref="Errands"/>.
/// </summary>
public sealed class Newcomer
{
    private const string Breakfast = "Telur Dadar", Bag = "Tas Anyam";

    private const int EnergyForLesson = 50;

    // She spends no more than a part of what she has on presents, and pays for better ideas only when she is well off.
    private const int PurseForPresent = 4, PurseForIdeas = 300;

    private readonly Play _play;
    private readonly BachelorRelation[] _men;
    private readonly List<string> _today = [];

    /// <param name="play">A new game.</param>
    /// <param name="men">Whom she likes, the dearest first.</param>
    public Newcomer(Play play, params string[] men)
    {
        _play = play;
        Errands = new Errands(play);
        _men = [.. men.Select(static name => SystemLocator.RelationSystem.Bachelors.Single(man => man.Data.name == name))];
        EVENT.Register<CutsceneCompleteEvent>(seen => _today.Add(seen.graph.name));
    }

    public Errands Errands { get; }
    public Habit Habit { get; init; } = Habit.Usual;

    /// <summary>A line for each day on which she has seen something new.</summary>
    public List<string> Diary { get; } = [];

    private ContentStore Content => _play.Stage.Content;
    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;
    private static IEnumerable<QuestData> Quests => SystemLocator.QuestSystem.ActiveQuests.Select(static quest => quest.Data).ToArray();

    /// <summary>Whoever is engaged has eyes for nobody else.</summary>
    private IEnumerable<BachelorRelation> Dear =>
        _men.FirstOrDefault(static man => GLOBAL.BachelorEventBinding.HasHad(man.Data, BachelorEvent.Proposal)) is { } fiance
            ? [fiance] : _men;

    /// <summary>From when she gets up until she goes to bed.</summary>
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

    /// <summary>She has no eye for anything but her work.</summary>
    public void OnlyWork()
    {
        Errands.Rest(until: Time._9AM);
        Work();
        WriteDiary();
    }

    /// <summary>She goes nowhere but where an arrow leads her, or where somebody has told her that something waits.</summary>
    public void DoAsSheIsTold()
    {
        Errands.SeeToTheEnd();
        for (int hour = 9; hour <= 21; hour++)
        {
            Errands.Rest(until: new Time(hour, 0));
            Errands.AnswerMessages();
            foreach ((SceneData place, _) in Told.ToArray())
            {
                if (GLOBAL.CurrentScene == place) Errands.GoTo(place.gatesDic.Keys.First());
                Errands.GoTo(place);
            }
        }
        WriteDiary();
    }

    /// <summary>Where an arrow or her board sends her, and from which hour on today.</summary>
    private IEnumerable<(SceneData Place, Time From)> Told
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

    /// <summary>When something begins later today.</summary>
    private Time? NextHour => Told.Select(static told => told.From).Where(static hour => Habit.IsBefore(Time.Now, hour))
        .OrderBy(static hour => hour.TotalMinutes()).Cast<Time?>().FirstOrDefault();

    private static Time HourOf(Rule rule) => rule switch
    {
        MinMaxTimeRule { IsItsDay: true } hours => hours.minTime,
        TimeRule part => Enumerable.Range(6, 18).Select(static hour => new Time(hour, 0)).First(hour => hour.Phase() == part.dayTime),
        _ => Time._6AM,
    };

    /// <summary>She may have been told of something that begins only after her work, or when she is mostly in bed.</summary>
    private void StayUpForStory()
    {
        while (NextHour is { } hour)
        {
            Errands.Rest(hour);
            FollowStory();
        }
    }

    /// <summary>Goes wherever a scene waits for her, and pays for whatever she has saved up for.</summary>
    public void FollowStory()
    {
        while (Content.All<CutsceneGraph>().FirstOrDefault(IsNext) is { Script.Places: [var place, ..] } scene)
        {
            if (GLOBAL.CurrentScene == place) Errands.GoTo(place.gatesDic.Keys.First()); // it comes as she arrives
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

    /// <summary>
    /// She has been told of it, or he waits where she has parted from him. Upon small moments she comes by herself.
    /// </summary>
    private bool IsNext(CutsceneGraph scene) =>
        scene.Script is { Places: [var place, ..] } script && (script.ComesEveryTime || !Scenes.IsComplete(scene))
        && (!script.WaitsForCall || Scenes.IsRegistered(scene))
        && script.Rules.AllHold() && Errands.IsOpen(place)
        && (script.CanWait || script.ComesEveryTime || Told.Any(told => told.Place == place));

    private void VisitMen()
    {
        foreach (BachelorRelation man in Dear.Where(static man => !man.HasTalkedToday)) Visit(man);
    }

    /// <summary>Brings him what he would like to have, if somebody sells it.</summary>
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

    /// <summary>Brings people what they have asked for, if somebody sells it.</summary>
    private void HelpNeighbours()
    {
        foreach (WantedItem wish in SystemLocator.QuestSystem.ActiveQuests.OfType<WantedItem>().ToArray())
        {
            if (wish.Target is { } thing && thing.price.Money * wish.CountLeft <= Errands.Coins / PurseForPresent)
            {
                Bring(thing, wish.CountLeft, wish.Holder);
            }
        }
    }

    /// <summary>Buys what is lacking, and hands over all of it.</summary>
    private void Bring(ItemData thing, int count, IActor? asker)
    {
        if (asker is not WorldNpcActor neighbour) return;

        while (Errands.Count(thing) < count && Errands.Buy(thing)) { }
        if (Errands.Count(thing) == 0 || !Errands.TalkTo(neighbour)) return;
        while (count > 0 && Errands.Give(neighbour, thing)) count--;
    }

    /// <summary>It will give her another hour or two at work. Whoever has no use for them only learns what her house asks of her.</summary>
    private void MakeBreakfast()
    {
        bool mustLearn = Quests.OfType<ScriptedQuest>().SelectMany(static quest => quest.buyHouseData?.skillReq ?? [])
            .Any(static asked => GLOBAL.Player.GetSkillLevel(asked.type).level < asked.level);
        if (Habit.IsShort && !mustLearn) return;

        Recipe omelette = Content.Get<Recipe>(Breakfast);
        if (SystemLocator.InventorySystem.KnownRecipes.Contains(omelette)) Errands.Cook(omelette);
    }

    /// <summary>Takes a lesson in what her house or the nearest better job asks of her.</summary>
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

    /// <summary>All that she could do, the best paid first.</summary>
    private IEnumerable<Work> Jobs =>
        Content.All<Work>().Where(static job => job.MeetsRequirements()).OrderByDescending(static job => job.moneyMake);

    /// <summary>Works until she can no more, eats, and works a little longer, unless something begins.</summary>
    private void Work()
    {
        Time? end = NextHour is { } hour && Habit.IsBefore(hour, Habit.Until) ? hour : Habit.Until;
        ItemData meal = Content.Get<ItemData>(Breakfast);
        if (!WorkAShift(end) || Errands.Count(meal) == 0 || !Habit.IsBefore(Time.Now, end)) return;

        Errands.Eat(meal);
        WorkAShift(end);
    }

    /// <summary>In the best place that is open.</summary>
    private bool WorkAShift(Time? end) => Jobs.Any(job => Errands.Work(job, end));

    private void WriteDiary()
    {
        string men = string.Join(", ", _men.Select(static man => $"{man.Data.name} {man.Relation}"));
        string day = string.Create(CultureInfo.InvariantCulture, $"Day {Date.Now.GetDayOfStory()}, {Errands.Coins} coins, {men}: ");
        if (_today.Count > 0) Diary.Add(day + string.Join(", ", _today));
        _today.Clear();
    }
}
