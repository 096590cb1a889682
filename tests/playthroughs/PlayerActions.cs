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
public sealed class PlayerActions
{
    // With fewer coins, the player character walks instead of taking a ride.
    private const int MinCoinsForRide = 60;

    // Slots of the bag that the item bar shows.
    private const int ItemBarSlotCount = 5;

    // Side of a grid cell in world units.
    private const float CellSize = 0.64f;

    private static readonly Vector2 s_bedInOwnHouse = new Vector2(2.5f, 14.5f) * CellSize;

    private readonly GameDriver _driver;
    private readonly TutorialPlayer _tutorialPlayer;
    private IReadOnlyList<DialogChoiceSet.Choice> _choices = [];

    public PlayerActions(GameDriver driver)
    {
        _driver = driver;
        _tutorialPlayer = new TutorialPlayer(driver.Stage, () => driver.Wait(seconds: 1 / 60f));
        SystemLocator.DialogSystem.Presenter.ChoicesShown += (_, choiceSet) => _choices = [.. choiceSet.Choices];
        SystemLocator.DialogSystem.Presenter.Closed += () => _choices = [];
    }

    /// <inheritdoc cref="TutorialPlayer.FailsMiniGames"/>
    public bool IsClumsy { set => _tutorialPlayer.FailsMiniGames = value; }

    /// <summary>Preferred answers. If none of them is offered, the first answer without a price is picked.</summary>
    public IReadOnlyList<string> PreferredAnswers { get; set; } = [];

    /// <summary>Whether the player still has the first bag, which has no more slots than the item bar.</summary>
    public static bool HasSmallBag => Bag[ItemBarSlotCount].Locked;

    public static int Coins => GLOBAL.Player.GetCurrency(Currency.Money);

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;
    private static IReadOnlyList<InventorySlot> Bag => SystemLocator.InventorySystem.BagSlots;

    private bool CanAct =>
        _driver.IsInVillage && SystemLocator.GameClock.IsRunning && !GLOBAL.App.IsInFlow && !_driver.Stage.Canvases.HasOpenScreen;

    public static int Count(ItemData itemData) =>
        Bag.Where(slot => slot.Count > 0 && slot.DataId == itemData.id).Sum(static slot => slot.Count);

    public static bool IsOpen(SceneData place) => SceneGate.GetClosedText(place) is null && !IsLocked(place)
        && (place.IsStreet || place.Street is not { } street || !IsLocked(street));

    /// <summary>Finishes dialogues, cutscenes and pop-ups until the player character can walk again.</summary>
    public void FinishInterruptions() => _driver.WaitUntil(() => // pictures may still be loading
    {
        if (CanAct) return true;

        DoNextStep();
        return false;
    });

    /// <summary>
    /// Goes to a place on foot, or by a ride if it is far. Returns false if the place is closed or can't be reached.
    /// </summary>
    public bool GoTo(SceneData place)
    {
        for (int gates = 0; gates < 8; gates++)
        {
            FinishInterruptions();
            if (GLOBAL.CurrentScene == place) return true;
            if (!IsOpen(place)) return false;

            SceneData here = GLOBAL.CurrentScene;
            SceneData next = here.gatesDic.Keys.MinBy(neighbor => neighbor.costDic[place])!;
            bool isFar = next != place;
            if (isFar && Coins >= MinCoinsForRide && Ride(place)) continue;
            if (GLOBAL.CurrentScene != here) continue; // the place has closed meanwhile

            SceneObject door = _driver.Gate(next.ShortName);
            WalkToAndTap(() => GameDriver.CenterOf(door));
        }
        return false;
    }

    /// <summary>
    /// Visits a villager, and picks this choice of the dialogue. Returns false if the villager can't be reached or doesn't offer it.
    /// </summary>
    public bool PickChoice(WorldNpcActor villager, string choice)
    {
        bool isOffered = StartDialog(villager) && _driver.CanUse(choice);
        if (isOffered) _driver.Tap(choice).Wait(seconds: 0.2f);
        return isOffered;
    }

    /// <summary>Talks to a villager anywhere in the village. Returns false if the villager is walking or can't be reached.</summary>
    public bool TalkTo(WorldNpcActor villager)
    {
        if (!StartDialog(villager)) return false;

        if (_driver.CanUse("Ngobrol")) _driver.Tap("Ngobrol");
        FinishInterruptions();
        return true;
    }

    /// <summary>Gives an item to a villager in the current place. Returns false if the villager is elsewhere or refuses it.</summary>
    public bool Give(WorldNpcActor villager, ItemData itemData)
    {
        if (villager.Scene != GLOBAL.CurrentScene) return false;

        int before = Count(itemData);
        Drag(itemData, GameDriver.FaceOf(villager));
        return Count(itemData) < before;
    }

    /// <summary>Drags food onto the player character.</summary>
    public void Eat(ItemData meal) => Drag(meal, GLOBAL.Player.Position + new Vector2(0, 2));

    /// <summary>
    /// Buys an item in the first shop that offers it today. Returns false if no open shop does, if the coins don't suffice, or if the
    /// bag has no free slot.
    /// </summary>
    public bool Buy(ItemData itemData)
    {
        if (!CanAfford(itemData.price.Money) || !Bag.Any(static slot => slot is { Locked: false, Count: 0 })) return false;

        foreach (Shop shop in _driver.Stage.Content.All<Shop>())
        {
            if (!SystemLocator.EconomySystem.GetOffer(shop).Items.Contains(itemData)) continue;
            if (SystemLocator.ActorSystem.FindActor(shop.owner) is not WorldNpcActor keeper || !PickChoice(keeper, "Belanja")) continue;

            _driver.ScrollTo(itemData.name, "wares").Tap(itemData.name).Tap("yes").Wait(seconds: 0.2f);
            FinishInterruptions();
            return true;
        }
        return false;
    }

    /// <summary>Sells all items, except tools, special ones and those that a villager has asked for.</summary>
    public void SellItems()
    {
        FinishInterruptions();
        _driver.Tap("openBag");
        for (int slotNumber = 1; slotNumber <= Bag.Count; slotNumber++)
        {
            if (Bag[slotNumber - 1] is not { Count: > 0 } slot || slot.Items[0].ItemType is ItemType.Tool or ItemType.Spesial) continue;

            _driver.Drag($"slot{slotNumber}", "sell").Wait(seconds: 0.3f);
            if (_driver.CanUse("no")) _driver.Tap("no").Wait(seconds: 0.3f); // a villager has asked for it
        }
        _driver.Tap("close");
        FinishInterruptions();
    }

    /// <summary>
    /// Works until the given time, unless the player character is tired or the place closes earlier. Returns false if the job isn't
    /// available now.
    /// </summary>
    public bool Work(Work job, Time? until = null)
    {
        if (!GoTo(job.place)) return false;

        PlaceObject workplace = GLOBAL.CurrentScene.layout!.things.Single(static placeObject => placeObject.work is not null);
        bool isOffered = SystemLocator.ActorSystem.FindActor(job.keeper) is WorldNpcActor keeper && keeper.Scene == job.place
            ? PickChoice(keeper, "Kerja")
            : TapUntilOffered(() => CenterOf(workplace), job.name);
        if (!isOffered) return false;

        _driver.Tap(job.name).Tap("start").WaitUntil(() => _driver.CanUse("back"));
        TimeRunner shiftTimer = _driver.Stage.Scenes.SelectMany(static scene => scene.Roots)
            .Select(static root => root.Get<WorkMiniGameUI>()).First(static work => work is not null)!.TimeRunner;
        _driver.WaitUntil(() => !_driver.CanUse("work") || !ActiveHours.IsBefore(shiftTimer.Time, until));
        while (!CanAct)
        {
            if (_driver.CanUse("ok")) _driver.Tap("ok"); // the place has closed
            else if (Cutscenes.IsPlaying) FinishInterruptions(); // a cutscene has begun outside
            else _driver.PressKeys(Key.Escape);
            _driver.Wait(seconds: 0.5f);
        }
        return true;
    }

    /// <summary>Trains a stat with a teacher, for coins. Returns false if the coins don't suffice or the teacher isn't available.</summary>
    public bool Train(ActivityType activity)
    {
        ActivitySetting.Entry entry = _driver.Stage.Content.All<ActivitySetting>()[0][activity];
        if (!CanAfford(entry.coin.cost) || SystemLocator.ActorSystem.FindActor(entry.teacher) is not WorldNpcActor teacher) return false;
        if (activity == ActivityType.SalonKecantikan) WaitUntil(time: Time._10AM); // the salon opens late
        if (!PickChoice(teacher, $"Latihan {entry.coin.statType.GetStatLabel()}")) return false;

        _driver.Tap("coin").Wait(seconds: 0.5f);
        FinishInterruptions();
        return true;
    }

    /// <summary>Buys the ingredients and, if all are available, cooks the dish at the stove in the mother's house.</summary>
    public void Cook(Recipe dish)
    {
        Dictionary<ItemData, int> ingredients = dish.allEntry[0].materials;
        foreach ((ItemData ingredient, int count) in ingredients)
        {
            while (Count(ingredient) < count && Buy(ingredient)) { }
        }
        if (ingredients.Any(static ingredient => Count(ingredient.Key) < ingredient.Value) || !GoTo(GLOBAL.MotherHouseScene)) return;

        PlaceObject stove = GLOBAL.CurrentScene.layout!.things.First(static placeObject => placeObject.use == PropertyInteraction.Cooking);
        if (!TapUntilOffered(() => CenterOf(stove), dish.name)) return;

        _driver.Tap(dish.name).Tap("make").WaitFor<Widget>("play");
        while (!CanAct)
        {
            if (!_tutorialPlayer.MakeMove()) _driver.Wait(seconds: 0.1f);
        }
    }

    /// <summary>Reads and answers all chat messages.</summary>
    public void AnswerMessages()
    {
        while (SystemLocator.ChatSystem.Conversations.Values.FirstOrDefault(static chat => chat.Answers is not null) is { } chat)
        {
            FinishInterruptions();
            string name = chat.Actor.Data.name;
            _driver.Tap("phone").Tap("chat").ScrollTo(name, "conversations").Tap(name).Wait(seconds: 0.5f);
            // A new message may have moved another conversation under the pointer.
            if (chat.Answers?.Choices[0].Text is { } answer && _driver.CanUse(answer)) _driver.Tap(answer).Wait(seconds: 1);
            ClosePhone();
        }
    }

    /// <summary>Claims the rewards of completed quests.</summary>
    public void ClaimRewards()
    {
        if (SystemLocator.QuestSystem.QuestsToClaim is []) return;

        FinishInterruptions();
        _driver.Tap("phone").Tap("quest").Wait(seconds: 0.3f);
        while (_driver.CanUse("claim")) _driver.Tap("claim").Wait(seconds: 0.3f);
        ClosePhone();
    }

    /// <summary>Pays for other gift wishes of a villager.</summary>
    public void RerollWishes(WorldNpcActor villager)
    {
        FinishInterruptions();
        Price price = _driver.Stage.Content.Get<GlobalData>("GlobalData").phonePrices.wishes;
        _driver.Tap("phone").Tap("people").Tap(villager.Data.name).Tap("reroll").Tap(price).Wait(seconds: 0.3f);
        ClosePhone();
    }

    /// <summary>Goes to the place of a date, and talks to the bachelor who waits there.</summary>
    public void GoOnDate(AppointmentQuest date)
    {
        if (!GoTo(date.scene)) return;

        SceneObject? bachelor = _driver.Stage.Persistent.Roots.FirstOrDefault(body => body.IsActive && body.Name == date.holderData!.name);
        if (bachelor is not null) WalkToAndTap(() => new Vector2(bachelor.Position.X, bachelor.Position.Y + 3));
        FinishInterruptions();
    }

    /// <summary>Waits until the given time.</summary>
    public void WaitUntil(Time time)
    {
        while (ActiveHours.IsBefore(Time.Now, time))
        {
            if (!CanAct) FinishInterruptions();
            _driver.Stage.Step(0.2f, isDrawn: false);
        }
    }

    public void Sleep()
    {
        while (!GoTo(GLOBAL.HomeScene)) { }
        if (GLOBAL.HomeScene == GLOBAL.MotherHouseScene) _driver.TapBed();
        else WalkToAndTap(static () => s_bedInOwnHouse);
        _driver.ConfirmSleep();
        FinishInterruptions();
    }

    /// <summary>Whether the coins suffice for this price and a ride.</summary>
    private bool CanAfford(int price) => Coins >= price + _driver.Stage.Content.Get<GlobalData>("GlobalData").phonePrices.ride.Coin;

    private static bool IsLocked(SceneData place) => SystemLocator.EnvironmentSystem.IsLocked(place);

    private static Vector2 CenterOf(PlaceObject placeObject) =>
        (placeObject.at + new Vector2(0, placeObject.lift - placeObject.picture.Bounds.Center.Y)) / WorldDrawable.DrawingUnits;

    /// <summary>Makes one step in the current dialogue, cutscene or pop-up.</summary>
    private void DoNextStep()
    {
        AssertTextFits();
        if (_choices is not []) ChooseAnswer();
        else if (_driver.CanUse("ok")) _driver.Tap("ok");
        else if (Cutscenes.IsPlaying && (CutsceneTasks.MakeMove(_driver) || _tutorialPlayer.MakeMove())) return;
        else if (SystemLocator.DialogSystem.Presenter.IsSpeaking || Cutscenes.IsPlaying) _driver.PressKeys(Key.Enter);
        else if (_driver.CanUse("close")) _driver.Tap("close");
        _driver.Wait(seconds: 0.1f);
    }

    /// <summary>Asserts that the text of the speech box fits into it.</summary>
    private void AssertTextFits()
    {
        if (_driver.Stage.Canvases.Find("speech") is not SpeechBox { Page: not "" } box || box.Children[0] is not Label label) return;

        Assert.True(label.Size.Y <= box.Size.Y - box.Padding.Size.Y, $"The text is too long for the speech box: {box.Page}");
    }

    private void ChooseAnswer()
    {
        IEnumerable<string> freeAnswers = _choices.Where(static choice => choice.Price == default).Select(static choice => choice.Text);
        string chosenAnswer = freeAnswers.Intersect(PreferredAnswers).FirstOrDefault() ?? freeAnswers.First();
        if (_driver.Wait(seconds: 0.4f).CanUse(chosenAnswer)) _driver.Tap(chosenAnswer);
    }

    /// <summary>
    /// Goes to a villager, and starts a dialogue by a tap. Returns false if the villager is walking or can't be reached.
    /// </summary>
    private bool StartDialog(WorldNpcActor villager) =>
        villager.Scene is { } place && GoTo(place) && !villager.IsWalking && WalkToAndTap(() => GameDriver.FaceOf(villager))
        && !villager.IsWalking;

    /// <summary>
    /// Walks until the point is in view, taps it, and waits until the player character arrives. Returns false if the scene has
    /// changed.
    /// </summary>
    private bool WalkToAndTap(Func<Vector2> findPosition)
    {
        SceneData here = GLOBAL.CurrentScene;
        while (!_driver.CanTap(findPosition()))
        {
            _driver.WalkTowards(findPosition());
            FinishInterruptions(); // walking may have tapped something
            if (GLOBAL.CurrentScene != here) return false;
        }
        _driver.TapWorld(findPosition()).WaitUntilStanding().Wait(seconds: 0.6f);
        return true;
    }

    /// <summary>Taps an object until this choice is offered. A villager in front of it may be tapped first.</summary>
    private bool TapUntilOffered(Func<Vector2> findPosition, string choice)
    {
        for (int taps = 0; taps < 5 && WalkToAndTap(findPosition); taps++)
        {
            if (_driver.Wait(seconds: 0.3f).CanUse(choice)) return true;

            FinishInterruptions();
        }
        return false;
    }

    private void Drag(ItemData itemData, Vector2 point)
    {
        int slotNumber = Bag.ToList().FindIndex(slot => slot.Count > 0 && slot.DataId == itemData.id) + 1;
        if (slotNumber > 0 && _driver.Wait(seconds: 0.6f).CanUse($"bag{slotNumber}")) _driver.Drag($"bag{slotNumber}", point);
        FinishInterruptions();
    }

    /// <summary>Takes a ride. Returns false if none is offered to this place.</summary>
    private bool Ride(SceneData place)
    {
        _driver.Tap("map").Wait(seconds: 0.3f);
        if (_driver.CanUse(place.name)) _driver.Tap(place.name);
        bool isOffered = _driver.CanUse("ride");
        if (isOffered) _driver.Tap("ride").Wait(seconds: 1);
        else ClosePhone();
        return isOffered;
    }

    private void ClosePhone()
    {
        while (!_driver.IsInVillage)
        {
            if (_driver.CanUse("close")) _driver.Tap("close"); // absent while a place is closing
            _driver.Wait(seconds: 0.3f);
        }
    }
}
