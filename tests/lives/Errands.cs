using System.Numerics;
using actor;
using chat;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using flows;
using item;
using journeys;
using minigame;
using player;
using quest;
using time;
using userInterface;

namespace lives;

/// <summary>
/// What she does in the village, errand by errand, by taps and keys alone. Whatever comes in between, a scene, a talk or a message,
/// she sees to its end before she goes on.
/// </summary>
public sealed class Errands
{
    private const string PlacePrefix = "so_Scene - ";

    // With less she walks, however far it is.
    private const int PurseForRides = 60;

    // What she carries beyond these lies deeper in her bag.
    private const int ThingsAtHand = 5;

    private static readonly Vector2 s_ownBed = new Vector2(2.5f, 14.5f) * 0.64f;

    private readonly Play _play;
    private readonly Pupil _pupil;
    private IReadOnlyList<DialogChoiceSet.Choice> _answers = [];

    public Errands(Play play)
    {
        _play = play;
        _pupil = new Pupil(play.Stage, () => play.Wait(seconds: 1 / 60f));
        SystemLocator.DialogSystem.Presenter.ChoicesShown += (_, asked) => _answers = [.. asked.Choices];
        SystemLocator.DialogSystem.Presenter.Closed += () => _answers = [];
    }

    /// <inheritdoc cref="Pupil.IsClumsy"/>
    public bool IsClumsy { set => _pupil.IsClumsy = value; }

    /// <summary>What she says as soon as she can. Otherwise she gives the first answer that costs her nothing.</summary>
    public IReadOnlyList<string> OnHerMind { get; set; } = [];

    /// <summary>She came home with it: all it holds is at hand.</summary>
    public static bool HasSmallBag => Bag[ThingsAtHand].Locked;

    public static int Coins => GLOBAL.Player.GetCurrency(Currency.Money);

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;
    private static IReadOnlyList<InventorySlot> Bag => SystemLocator.InventorySystem.BagSlots;

    private bool IsFree =>
        _play.Has("phone") && SystemLocator.GameClock.IsRunning && !GLOBAL.App.IsInFlow && !_play.Stage.Canvases.TakeFocus;

    public static int Count(ItemData thing) => Bag.Where(slot => slot.Count > 0 && slot.DataId == thing.id).Sum(static slot => slot.Count);

    /// <summary>Reads, answers, and does what a scene asks of her, until she can walk about again.</summary>
    public void SeeToTheEnd() => _play.WaitUntil(() => IsFree || !GoOn()); // its pictures may take their time

    /// <summary>Goes there on foot or, when it is far, with Mang Pepeng. False when it is closed, or something has kept her.</summary>
    public bool GoTo(SceneData place)
    {
        for (int ways = 0; ways < 8; ways++)
        {
            SeeToTheEnd();
            if (GLOBAL.CurrentScene == place) return true;
            if (!IsOpen(place)) return false;

            SceneData here = GLOBAL.CurrentScene, next = here.gatesDic.Keys.MinBy(neighbour => neighbour.costDic[place])!;
            if (next != place && Coins >= PurseForRides && (Ride(place) || GLOBAL.CurrentScene != here)) continue; // or she was seen out

            SceneObject door = _play.Gate(NameOf(next));
            Tap(() => Play.MiddleOf(door));
        }
        return false;
    }

    public static bool IsOpen(SceneData place) => SceneGate.SignOf(place) is null && !IsLocked(place)
        && (place.IsOutdoors || place.Street is not { } street || !IsLocked(street));

    /// <summary>Goes to see him, and says this if she can.</summary>
    public bool Say(WorldNpcActor villager, string words)
    {
        bool canSay = Meet(villager) && _play.Has(words);
        if (canSay) _play.Tap(words).Wait(seconds: 0.2f);
        return canSay;
    }

    /// <summary>Has a word with him, wherever he is. False when he is not to be found, or on his way somewhere.</summary>
    public bool TalkTo(WorldNpcActor villager)
    {
        if (!Meet(villager)) return false;

        if (_play.Has("Ngobrol")) _play.Tap("Ngobrol");
        SeeToTheEnd();
        return true;
    }

    /// <summary>Hands it to somebody with whom she has just talked. False when he does not take it.</summary>
    public bool Give(WorldNpcActor villager, ItemData thing)
    {
        if (villager.Scene != GLOBAL.CurrentScene) return false;

        int before = Count(thing);
        Drag(thing, Play.FaceOf(villager));
        return Count(thing) < before;
    }

    /// <summary>Drags it onto herself.</summary>
    public void Eat(ItemData meal) => Drag(meal, GLOBAL.Player.Position + new Vector2(0, 2));

    /// <summary>Buys it in the first shop that has it today. False when none has, or she has too little.</summary>
    public bool Buy(ItemData thing)
    {
        if (!CanAfford(thing.price.Money) || !Bag.Any(static slot => slot is { Locked: false, Count: 0 })) return false;

        foreach (Shop shop in _play.Stage.Content.All<Shop>())
        {
            if (!SystemLocator.EconomySystem.GetOffer(shop).Items.Contains(thing)) continue;
            if (SystemLocator.ActorSystem.FindActor(shop.owner) is not WorldNpcActor keeper || !Say(keeper, "Belanja")) continue;

            _play.ScrollTo(thing.name, "wares").Tap(thing.name).Tap("yes").Wait(seconds: 0.2f);
            SeeToTheEnd();
            return true;
        }
        return false;
    }

    /// <summary>Sells whatever she has, but for her tools.</summary>
    public void ClearBag()
    {
        SeeToTheEnd();
        _play.Tap("openBag");
        for (int place = 1; place <= Bag.Count; place++)
        {
            if (Bag[place - 1] is not { Count: > 0 } slot || slot.Items[0].ItemType is ItemType.Tool or ItemType.Spesial) continue;

            _play.Drag($"slot{place}", "sell").Wait(seconds: 0.3f);
            if (_play.Has("no")) _play.Tap("no").Wait(seconds: 0.3f); // somebody waits for it
        }
        _play.Tap("close");
        SeeToTheEnd();
    }

    /// <summary>Works until then, unless she is tired or the place closes before.</summary>
    public bool Work(Work job, Time? until = null)
    {
        if (!GoTo(job.place)) return false;

        PlaceThing corner = GLOBAL.CurrentScene.layout!.things.Single(static thing => thing.work is not null);
        bool isOffered = SystemLocator.ActorSystem.FindActor(job.keeper) is WorldNpcActor keeper && keeper.Scene == job.place
            ? Say(keeper, "Kerja")
            : Use(() => MiddleOf(corner), job.name);
        if (!isOffered) return false;

        _play.Tap(job.name).Tap("start").WaitUntil(() => _play.Has("back"));
        TimeRunner shift = _play.Stage.Scenes.SelectMany(static scene => scene.Roots)
            .Select(static root => root.Get<WorkMiniGameUI>()).First(static work => work is not null)!.TimeRunner;
        _play.WaitUntil(() => !_play.Has("work") || !Habit.IsBefore(shift.Time, until));
        while (!IsFree)
        {
            if (_play.Has("ok")) _play.Tap("ok"); // the place has closed
            else if (Scenes.IsPlaying) SeeToTheEnd(); // and before its door something begins
            else _play.Strike(Key.Escape);
            _play.Wait(seconds: 0.5f);
        }
        return true;
    }

    /// <summary>Takes a lesson, for coins.</summary>
    public bool Train(ActivityType activity)
    {
        ActivitySetting.Entry entry = _play.Stage.Content.All<ActivitySetting>()[0][activity];
        if (!CanAfford(entry.coin.cost) || SystemLocator.ActorSystem.FindActor(entry.teacher) is not WorldNpcActor teacher) return false;
        if (activity == ActivityType.SalonKecantikan) Rest(until: Time._10AM); // it opens late
        if (!Say(teacher, $"Latihan {entry.coin.statType.GetStatLabel()}")) return false;

        _play.Tap("coin").Wait(seconds: 0.5f);
        SeeToTheEnd();
        return true;
    }

    /// <summary>Buys what it takes, and makes it at her mother's stove.</summary>
    public void Cook(Recipe dish)
    {
        Dictionary<ItemData, int> parts = dish.allEntry[0].materials;
        foreach ((ItemData part, int count) in parts)
        {
            while (Count(part) < count && Buy(part)) { }
        }
        if (parts.Any(static part => Count(part.Key) < part.Value) || !GoTo(GLOBAL.MotherHouseScene)) return;

        PlaceThing stove = GLOBAL.CurrentScene.layout!.things.First(static thing => thing.use == PropertyInteraction.Cooking);
        if (!Use(() => MiddleOf(stove), dish.name)) return;

        _play.Tap(dish.name).Tap("make").See<Widget>("play");
        while (!IsFree)
        {
            if (!_pupil.Act()) _play.Wait(seconds: 0.1f);
        }
    }

    /// <summary>Reads what people have written to her, and answers.</summary>
    public void AnswerMessages()
    {
        while (SystemLocator.ChatSystem.Conversations.Values.FirstOrDefault(static chat => chat.Answers is not null) is { } chat)
        {
            SeeToTheEnd();
            string name = chat.Actor.Data.name;
            _play.Tap("phone").Tap("chat").ScrollTo(name, "conversations").Tap(name).Wait(seconds: 0.5f);
            // Somebody else may just have written, and his row was where she tapped.
            if (chat.Answers?.Choices[0].Text is { } words && _play.Has(words)) _play.Tap(words).Wait(seconds: 1);
            PutAwayPhone();
        }
    }

    /// <summary>Fetches what she gets for all that she has done.</summary>
    public void ClaimRewards()
    {
        if (SystemLocator.QuestSystem.QuestsToClaim is []) return;

        SeeToTheEnd();
        _play.Tap("phone").Tap("quest").Wait(seconds: 0.3f);
        while (_play.Has("claim")) _play.Tap("claim").Wait(seconds: 0.3f);
        PutAwayPhone();
    }

    /// <summary>Pays to hear of other things that he would like to have.</summary>
    public void AskForOtherWishes(WorldNpcActor villager)
    {
        SeeToTheEnd();
        Price price = _play.Stage.Content.Get<GlobalData>("GlobalData").phonePrices.wishes;
        _play.Tap("phone").Tap("people").Tap(villager.Data.name).Tap("reroll").Tap(price).Wait(seconds: 0.3f);
        PutAwayPhone();
    }

    /// <summary>Goes out with him: he waits for her in a place of which he has told her.</summary>
    public void Date(AppointmentQuest date)
    {
        if (!GoTo(date.scene)) return;

        SceneObject? he = _play.Stage.Persistent.Roots.FirstOrDefault(body => body.IsActive && body.Name == date.holderData!.name);
        if (he is not null) Tap(() => new Vector2(he.Position.X, he.Position.Y + 3));
        SeeToTheEnd();
    }

    /// <summary>Looks at the clouds.</summary>
    public void Rest(Time until)
    {
        while (Habit.IsBefore(Time.Now, until))
        {
            if (!IsFree) SeeToTheEnd();
            _play.Stage.Step(0.2f, isSeen: false);
        }
    }

    public void Sleep()
    {
        while (!GoTo(GLOBAL.HomeScene)) { }
        if (GLOBAL.HomeScene == GLOBAL.MotherHouseScene) _play.TapBed();
        else Tap(static () => s_ownBed);
        _play.FallAsleep();
        SeeToTheEnd();
    }

    /// <summary>Also when she rides there.</summary>
    private bool CanAfford(int price) => Coins >= price + _play.Stage.Content.Get<GlobalData>("GlobalData").phonePrices.ride.Coin;

    private static string NameOf(SceneData place) => place.name[PlacePrefix.Length..];
    private static bool IsLocked(SceneData place) => SystemLocator.EnvironmentSystem.IsLocked(place);

    private static Vector2 MiddleOf(PlaceThing thing) =>
        (thing.at + new Vector2(0, thing.lift - thing.picture.Bounds.Middle.Y)) / Thing.DrawingUnits;

    /// <summary>Makes one move in whatever is under way. There always is one.</summary>
    private bool GoOn()
    {
        Read();
        if (_answers is not []) GiveAnswer();
        else if (_play.Has("ok")) _play.Tap("ok");
        else if (Scenes.IsPlaying && (Adventures.Act(_play) || _pupil.Act())) return true;
        else if (SystemLocator.DialogSystem.Presenter.IsSpeaking || Scenes.IsPlaying) _play.Strike(Key.Enter);
        else if (_play.Has("close")) _play.Tap("close");
        _play.Wait(seconds: 0.1f);
        return true;
    }

    /// <summary>No line may be longer than its box.</summary>
    private void Read()
    {
        if (_play.Stage.Canvases.Find("speech") is not SpeechBox { Page: not "" } box || box.Children[0] is not Label words) return;

        Assert.True(words.Size.Y <= box.Size.Y - box.Padding.Size.Y, $"Nobody can read all of this: {box.Page}");
    }

    private void GiveAnswer()
    {
        IEnumerable<string> free = _answers.Where(static answer => answer.Price == default).Select(static answer => answer.Text);
        string words = free.Intersect(OnHerMind).FirstOrDefault() ?? free.First();
        if (_play.Wait(seconds: 0.4f).Has(words)) _play.Tap(words);
    }

    /// <summary>Taps him, and waits until he has time for her.</summary>
    private bool Meet(WorldNpcActor villager) =>
        villager.Scene is { } place && GoTo(place) && !villager.IsWalking && Tap(() => Play.FaceOf(villager)) && !villager.IsWalking;

    /// <summary>Walks until she can tap it, taps it, and goes there. False when something has taken her elsewhere.</summary>
    private bool Tap(Func<Vector2> find)
    {
        SceneData here = GLOBAL.CurrentScene;
        while (!_play.Sees(find()))
        {
            _play.WalkTowards(find());
            SeeToTheEnd(); // on her way she may have tapped something else
            if (GLOBAL.CurrentScene != here) return false;
        }
        _play.TapWorld(find()).Stand().Wait(seconds: 0.6f);
        return true;
    }

    /// <summary>Taps a thing until she is offered this. Somebody may stand before it, and have something to say.</summary>
    private bool Use(Func<Vector2> find, string offered)
    {
        for (int taps = 0; taps < 5 && Tap(find); taps++)
        {
            if (_play.Wait(seconds: 0.3f).Has(offered)) return true;

            SeeToTheEnd();
        }
        return false;
    }

    private void Drag(ItemData thing, Vector2 point)
    {
        int place = Bag.ToList().FindIndex(slot => slot.Count > 0 && slot.DataId == thing.id) + 1;
        if (place > 0 && _play.Wait(seconds: 0.6f).Has($"bag{place}")) _play.Drag($"bag{place}", point);
        SeeToTheEnd();
    }

    /// <summary>False when he does not go there.</summary>
    private bool Ride(SceneData place)
    {
        _play.Tap("map").Wait(seconds: 0.3f);
        if (_play.Has(place.name)) _play.Tap(place.name);
        bool isGoing = _play.Has("ride");
        if (isGoing) _play.Tap("ride").Wait(seconds: 1);
        else PutAwayPhone();
        return isGoing;
    }

    private void PutAwayPhone()
    {
        while (!_play.Has("phone"))
        {
            if (_play.Has("close")) _play.Tap("close"); // or she is being seen out of a place that closes
            _play.Wait(seconds: 0.3f);
        }
    }
}
