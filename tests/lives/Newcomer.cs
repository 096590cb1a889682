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

    /// <summary>A line for each day on which she has seen something new.</summary>
    public List<string> Diary { get; } = [];

    private ContentStore Content => _play.Stage.Content;
    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;
    private static IEnumerable<QuestData> Quests => SystemLocator.QuestSystem.ActiveQuests.Select(static quest => quest.Data).ToArray();

    /// <summary>Whoever is engaged has eyes for nobody else.</summary>
    private IEnumerable<BachelorRelation> Dear =>
        _men.FirstOrDefault(static man => GLOBAL.BachelorEventBinding.HasHad(man.Data, BachelorEvent.Proposal)) is { } fiance
            ? [fiance] : _men;

    /// <summary>From the morning until late.</summary>
    public void SpendDay()
    {
        Errands.SeeToTheEnd();
        Errands.AnswerMessages();
        Errands.ClaimRewards();
        Errands.Rest(until: Time._9AM);
        FollowStory();

        Errands.ClearBag();
        if (Errands.HasSmallBag) Errands.Buy(Content.Get<ItemData>(Bag));
        foreach (BachelorRelation man in Dear) Visit(man);
        HelpNeighbours();
        MakeBreakfast();
        Learn();
        Work();
        FollowStory();

        Errands.Rest(until: Time._7PM);
        FollowStory();
        foreach (BachelorRelation man in Dear.Where(static man => !man.HasTalkedToday)) Visit(man);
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
            foreach (SceneData place in PlacesToldOf.ToArray())
            {
                if (GLOBAL.CurrentScene == place) Errands.GoTo(place.gatesDic.Keys.First());
                Errands.GoTo(place);
            }
        }
        WriteDiary();
    }

    private IEnumerable<SceneData> PlacesToldOf
    {
        get
        {
            FirstStep? step = Content.All<FirstStep>().FirstOrDefault(static step => step.when.AllHold());
            if (step is not null) yield return step.place;
            foreach (MoveSceneQuest way in Quests.OfType<MoveSceneQuest>()) yield return way.target;
            foreach (Invitation invitation in Quests.OfType<Invitation>()) yield return invitation.Place;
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
            if (goal.buyHouseData is not { moneyCount: > 0 and var coins } || Errands.Coins < coins) continue;

            Errands.Say((WorldNpcActor)SystemLocator.ActorSystem.FindActor(goal.holderData!)!, goal.questName);
            Errands.SeeToTheEnd();
        }
    }

    /// <summary>Dinda, Ibu and the arrows have told her of it.</summary>
    private static bool IsNext(CutsceneGraph scene) =>
        scene.Script is { Places: [var place, ..] } script && (script.ComesEveryTime || !Scenes.IsComplete(scene))
        && (!script.WaitsForCall || Scenes.IsRegistered(scene))
        && script.Rules.AllHold() && Errands.IsOpen(place);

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
            if (wish is not { Target: { } thing, Holder: WorldNpcActor neighbour }) continue;
            if (thing.price.Money * wish.CountLeft > Errands.Coins / PurseForPresent) continue;

            while (Errands.Count(thing) < wish.CountLeft && Errands.Buy(thing)) { }
            if (Errands.Count(thing) == 0 || !Errands.TalkTo(neighbour)) continue;
            while (wish.CountLeft > 0 && Errands.Give(neighbour, thing)) { }
        }
    }

    /// <summary>It will give her another hour or two at work.</summary>
    private void MakeBreakfast()
    {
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

        if (next.type == StatType.Beauty) Errands.Rest(until: Time._10AM); // the salon opens late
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

    /// <summary>Works until she can no more, eats, and works a little longer.</summary>
    private void Work()
    {
        ItemData meal = Content.Get<ItemData>(Breakfast);
        if (!WorkAShift() || Errands.Count(meal) == 0) return;

        Errands.Eat(meal);
        WorkAShift();
    }

    /// <summary>In the best place that is open.</summary>
    private bool WorkAShift() => Jobs.Any(Errands.Work);

    private void WriteDiary()
    {
        string men = string.Join(", ", _men.Select(static man => $"{man.Data.name} {man.Relation}"));
        string day = string.Create(CultureInfo.InvariantCulture, $"Day {Date.Now.GetDayOfStory()}, {Errands.Coins} coins, {men}: ");
        if (_today.Count > 0) Diary.Add(day + string.Join(", ", _today));
        _today.Clear();
    }
}
