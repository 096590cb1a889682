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

namespace playthroughs;

/// <summary>
/// Plays by taps and keys alone: walking, talking, shopping, working, cooking and dates. Finishes any cutscene, dialogue or
/// message that comes in between.
/// </summary>
public sealed class Errands
{
    private const string PlacePrefix = "so_Scene - ";

    // With fewer coins, the player character walks instead of taking a ride.
    private const int PurseForRides = 60;

    // Slots of the bag that the item bar shows.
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

    /// <summary>Preferred answers. If none of them is offered, the first answer without a price is picked.</summary>
    public IReadOnlyList<string> OnHerMind { get; set; } = [];

    /// <summary>Whether the player still has the first bag, which has no more slots than the item bar.</summary>
    public static bool HasSmallBag => Bag[ThingsAtHand].Locked;

    public static int Coins => GLOBAL.Player.GetCurrency(Currency.Money);

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;
    private static IReadOnlyList<InventorySlot> Bag => SystemLocator.InventorySystem.BagSlots;

    private bool IsFree =>
        _play.Has("phone") && SystemLocator.GameClock.IsRunning && !GLOBAL.App.IsInFlow && !_play.Stage.Canvases.TakeFocus;

    public static int Count(ItemData thing) => Bag.Where(slot => slot.Count > 0 && slot.DataId == thing.id).Sum(static slot => slot.Count);

    /// <summary>Finishes dialogues, cutscenes and pop-ups until the player character can walk again.</summary>
    public void SeeToTheEnd() => _play.WaitUntil(() => IsFree || !DoNextStep()); // pictures may still be loading

    /// <summary>
    /// Goes to a place on foot, or by a ride if it is far. Returns false if the place is closed or can't be reached.
    /// </summary>
    public bool GoTo(SceneData place)
    {
        for (int ways = 0; ways < 8; ways++)
        {
            SeeToTheEnd();
            if (GLOBAL.CurrentScene == place) return true;
            if (!IsOpen(place)) return false;

            SceneData here = GLOBAL.CurrentScene, next = here.gatesDic.Keys.MinBy(neighbour => neighbour.costDic[place])!;
            // The scene may also change because the place has closed.
            if (next != place && Coins >= PurseForRides && (Ride(place) || GLOBAL.CurrentScene != here)) continue;

            SceneObject door = _play.Gate(NameOf(next));
            Tap(() => Play.MiddleOf(door));
        }
        return false;
    }

    public static bool IsOpen(SceneData place) => SceneGate.GetClosedText(place) is null && !IsLocked(place)
        && (place.IsOutdoors || place.Street is not { } street || !IsLocked(street));

    /// <summary>Visits a villager, and picks this choice of the dialogue. Returns false if it isn't offered.</summary>
    public bool Say(WorldNpcActor villager, string words)
    {
        bool canSay = Meet(villager) && _play.Has(words);
        if (canSay) _play.Tap(words).Wait(seconds: 0.2f);
        return canSay;
    }

    /// <summary>Talks to a villager anywhere in the village. Returns false if the villager is walking or can't be reached.</summary>
    public bool TalkTo(WorldNpcActor villager)
    {
        if (!Meet(villager)) return false;

        if (_play.Has("Ngobrol")) _play.Tap("Ngobrol");
        SeeToTheEnd();
        return true;
    }

    /// <summary>Gives an item to a villager after a dialogue. Returns false if it isn't accepted.</summary>
    public bool Give(WorldNpcActor villager, ItemData thing)
    {
        if (villager.Scene != GLOBAL.CurrentScene) return false;

        int before = Count(thing);
        Drag(thing, Play.FaceOf(villager));
        return Count(thing) < before;
    }

    /// <summary>Drags food onto the player character.</summary>
    public void Eat(ItemData meal) => Drag(meal, GLOBAL.Player.Position + new Vector2(0, 2));

    /// <summary>
    /// Buys an item in the first shop that offers it today. Returns false if none does, or the coins don't suffice.
    /// </summary>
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

    /// <summary>Sells all items except tools and special ones.</summary>
    public void ClearBag()
    {
        SeeToTheEnd();
        _play.Tap("openBag");
        for (int place = 1; place <= Bag.Count; place++)
        {
            if (Bag[place - 1] is not { Count: > 0 } slot || slot.Items[0].ItemType is ItemType.Tool or ItemType.Spesial) continue;

            _play.Drag($"slot{place}", "sell").Wait(seconds: 0.3f);
            if (_play.Has("no")) _play.Tap("no").Wait(seconds: 0.3f); // a villager has asked for it
        }
        _play.Tap("close");
        SeeToTheEnd();
    }

    /// <summary>Works until the given time, unless the player character is tired or the place closes earlier.</summary>
    public bool Work(Work job, Time? until = null)
    {
        if (!GoTo(job.place)) return false;

        PlaceObject corner = GLOBAL.CurrentScene.layout!.things.Single(static thing => thing.work is not null);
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
            else if (Scenes.IsPlaying) SeeToTheEnd(); // a cutscene has begun outside
            else _play.Strike(Key.Escape);
            _play.Wait(seconds: 0.5f);
        }
        return true;
    }

    /// <summary>Trains a stat with a teacher, for coins.</summary>
    public bool Train(ActivityType activity)
    {
        ActivitySetting.Entry entry = _play.Stage.Content.All<ActivitySetting>()[0][activity];
        if (!CanAfford(entry.coin.cost) || SystemLocator.ActorSystem.FindActor(entry.teacher) is not WorldNpcActor teacher) return false;
        if (activity == ActivityType.SalonKecantikan) Rest(until: Time._10AM); // the salon opens late
        if (!Say(teacher, $"Latihan {entry.coin.statType.GetStatLabel()}")) return false;

        _play.Tap("coin").Wait(seconds: 0.5f);
        SeeToTheEnd();
        return true;
    }

    /// <summary>Buys the ingredients, and cooks the dish at the stove in the mother's house.</summary>
    public void Cook(Recipe dish)
    {
        Dictionary<ItemData, int> parts = dish.allEntry[0].materials;
        foreach ((ItemData part, int count) in parts)
        {
            while (Count(part) < count && Buy(part)) { }
        }
        if (parts.Any(static part => Count(part.Key) < part.Value) || !GoTo(GLOBAL.MotherHouseScene)) return;

        PlaceObject stove = GLOBAL.CurrentScene.layout!.things.First(static thing => thing.use == PropertyInteraction.Cooking);
        if (!Use(() => MiddleOf(stove), dish.name)) return;

        _play.Tap(dish.name).Tap("make").See<Widget>("play");
        while (!IsFree)
        {
            if (!_pupil.Act()) _play.Wait(seconds: 0.1f);
        }
    }

    /// <summary>Reads and answers all chat messages.</summary>
    public void AnswerMessages()
    {
        while (SystemLocator.ChatSystem.Conversations.Values.FirstOrDefault(static chat => chat.Answers is not null) is { } chat)
        {
            SeeToTheEnd();
            string name = chat.Actor.Data.name;
            _play.Tap("phone").Tap("chat").ScrollTo(name, "conversations").Tap(name).Wait(seconds: 0.5f);
            // A new message may have moved another conversation under the pointer.
            if (chat.Answers?.Choices[0].Text is { } words && _play.Has(words)) _play.Tap(words).Wait(seconds: 1);
            PutAwayPhone();
        }
    }

    /// <summary>Claims the rewards of completed quests.</summary>
    public void ClaimRewards()
    {
        if (SystemLocator.QuestSystem.QuestsToClaim is []) return;

        SeeToTheEnd();
        _play.Tap("phone").Tap("quest").Wait(seconds: 0.3f);
        while (_play.Has("claim")) _play.Tap("claim").Wait(seconds: 0.3f);
        PutAwayPhone();
    }

    /// <summary>Pays for other gift wishes of a villager.</summary>
    public void AskForOtherWishes(WorldNpcActor villager)
    {
        SeeToTheEnd();
        Price price = _play.Stage.Content.Get<GlobalData>("GlobalData").phonePrices.wishes;
        _play.Tap("phone").Tap("people").Tap(villager.Data.name).Tap("reroll").Tap(price).Wait(seconds: 0.3f);
        PutAwayPhone();
    }

    /// <summary>Goes to the place of a date, and talks to the bachelor who waits there.</summary>
    public void Date(AppointmentQuest date)
    {
        if (!GoTo(date.scene)) return;

        SceneObject? he = _play.Stage.Persistent.Roots.FirstOrDefault(body => body.IsActive && body.Name == date.holderData!.name);
        if (he is not null) Tap(() => new Vector2(he.Position.X, he.Position.Y + 3));
        SeeToTheEnd();
    }

    /// <summary>Waits until the given time.</summary>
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

    /// <summary>Whether the coins suffice for this price and a ride.</summary>
    private bool CanAfford(int price) => Coins >= price + _play.Stage.Content.Get<GlobalData>("GlobalData").phonePrices.ride.Coin;

    private static string NameOf(SceneData place) => place.name[PlacePrefix.Length..];
    private static bool IsLocked(SceneData place) => SystemLocator.EnvironmentSystem.IsLocked(place);

    private static Vector2 MiddleOf(PlaceObject thing) =>
        (thing.at + new Vector2(0, thing.lift - thing.picture.Bounds.Middle.Y)) / WorldDrawable.DrawingUnits;

    /// <summary>Makes one step in the current dialogue, cutscene or pop-up. Always returns true.</summary>
    private bool DoNextStep()
    {
        AssertTextFits();
        if (_answers is not []) GiveAnswer();
        else if (_play.Has("ok")) _play.Tap("ok");
        else if (Scenes.IsPlaying && (Adventures.Act(_play) || _pupil.Act())) return true;
        else if (SystemLocator.DialogSystem.Presenter.IsSpeaking || Scenes.IsPlaying) _play.Strike(Key.Enter);
        else if (_play.Has("close")) _play.Tap("close");
        _play.Wait(seconds: 0.1f);
        return true;
    }

    /// <summary>Asserts that the text of the speech box fits into it.</summary>
    private void AssertTextFits()
    {
        if (_play.Stage.Canvases.Find("speech") is not SpeechBox { Page: not "" } box || box.Children[0] is not Label words) return;

        Assert.True(words.Size.Y <= box.Size.Y - box.Padding.Size.Y, $"The text is too long for the speech box: {box.Page}");
    }

    private void GiveAnswer()
    {
        IEnumerable<string> free = _answers.Where(static answer => answer.Price == default).Select(static answer => answer.Text);
        string words = free.Intersect(OnHerMind).FirstOrDefault() ?? free.First();
        if (_play.Wait(seconds: 0.4f).Has(words)) _play.Tap(words);
    }

    /// <summary>
    /// Goes to a villager, and starts a dialogue by a tap. Returns false if the villager is walking or can't be reached.
    /// </summary>
    private bool Meet(WorldNpcActor villager) =>
        villager.Scene is { } place && GoTo(place) && !villager.IsWalking && Tap(() => Play.FaceOf(villager)) && !villager.IsWalking;

    /// <summary>
    /// Walks until the point is in view, taps it, and waits until the player character arrives. Returns false if the scene has
    /// changed.
    /// </summary>
    private bool Tap(Func<Vector2> find)
    {
        SceneData here = GLOBAL.CurrentScene;
        while (!_play.Sees(find()))
        {
            _play.WalkTowards(find());
            SeeToTheEnd(); // walking may have tapped something
            if (GLOBAL.CurrentScene != here) return false;
        }
        _play.TapWorld(find()).Stand().Wait(seconds: 0.6f);
        return true;
    }

    /// <summary>Taps an object until this choice is offered. A villager in front of it may be tapped first.</summary>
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

    /// <summary>Takes a ride. Returns false if none is offered to this place.</summary>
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
            if (_play.Has("close")) _play.Tap("close"); // absent while a place is closing
            _play.Wait(seconds: 0.3f);
        }
    }
}
