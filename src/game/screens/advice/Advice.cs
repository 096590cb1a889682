using actor;
using core;
using cutscene;
using environment;
using item;
using localization;
using minigame;
using outfit;
using phone;
using quest;
using relation;
using rules;
using time;
using userInterface;

namespace screens;

/// <summary>
/// A hint about a feature of the game, shown when the feature becomes useful. The player sees it three times at most, and no
/// longer once it has lost its use. Add new ones to <see cref="All"/>.
/// </summary>
internal sealed class Advice
{
    private const string Store = "Toserba";
    private const int PileSize = 10;

    // The hint about work ends after so many days, or work shifts.
    private const int FirstDays = 14, FirstShifts = 2;

    // Affection after about two conversations with a villager. From then on, the player may wonder about presents.
    private const int FriendlyPoints = 10;

    private readonly Predicate<ContentView> _isOfUse;

    private Advice(LocalizeString words, Type panel, Predicate<ContentView> isOfUse) => (Words, Panel, _isOfUse) = (words, panel, isOfUse);

    /// <summary>All hints. If several are useful at the same time, the first one is shown.</summary>
    public static IReadOnlyList<Advice> All { get; } =
    [
        Over<HUD>(AdviceTexts.PhoneRings, static _ => SystemLocator.NotificationState.ChatActors.Count > 0, leadsTo: typeof(ChatPanel)),
        Over<ChatPanel>(AdviceTexts.Answer, static chat => chat.WaitsForAnswer),
        Over<HUD>(AdviceTexts.FetchReward, static _ => SystemLocator.QuestSystem.QuestsToClaim.Count > 0, leadsTo: typeof(QuestPanel)),
        Over<DefaultShopPanel>(AdviceTexts.Buy, static shop => shop.WaitsForPurchase),
        Over<HUD>(AdviceTexts.Sell, static hud => hud.OffersToSell),
        Over<InventoryPanel>(AdviceTexts.Chest, static bag => bag.HasChest),
        Over<InventoryPanel>(AdviceTexts.FullBag, static _ => SystemLocator.InventorySystem.Bag.IsFull),
        Over<InventoryPanel>(AdviceTexts.SplitPile, static _ => Things.Any(static slot => slot.Count >= PileSize)),
        Over<HUD>(AdviceTexts.Harvest, static _ => HasShearsAtHand && Plants.Any(static plant => plant.IsRipe)),
        Over<HUD>(AdviceTexts.HandOver, static _ => !KnowsHerWay && IsErrandDoneHere, stays: true),
        Over<HUD>(AdviceTexts.Give, static _ => IsAnythingWantedHere, isByTheWay: true),
        Over<HUD>(AdviceTexts.Refused, static _ => IsRefusedAgain, leadsTo: typeof(PhoneUINpc), isByTheWay: true),
        Over<HUD>(AdviceTexts.Wishes, static _ => HasFriend && !IsRefusedAgain, leadsTo: typeof(PhoneUINpc), isByTheWay: true),
        Over<PhoneUINpc>(AdviceTexts.OtherWishes, static people => people.ShowsWishes),
        Over<GamePlayMenu>(AdviceTexts.Ride, static phone => phone.IsLesson),
        Over<OutfitShopPanel>(AdviceTexts.Haircut, static shop => shop.CutsHair),
        Over<RecipePanel>(AdviceTexts.Recipes, static book => book.HasRecipes && !HasCooked),
        Over<HUD>(AdviceTexts.DressUp, static _ => HasDate && HasWardrobeHere, leadsTo: typeof(DressPanel)),
        Over<PhoneUINpc>(AdviceTexts.Kettle, static people => people.ShowsBoilingKettle),
        Over<HUD>(AdviceTexts.Work, static _ => HasOnlyToEarn, stays: true),
    ];

    public LocalizeString Words { get; }

    /// <summary>The panel that the hint is shown over.</summary>
    public Type Panel { get; }

    /// <summary>
    /// The panel that the hint recommends, or null. If the player opens it before the hint was shown, the hint counts as known.
    /// </summary>
    public Type? LeadsTo { get; private init; }

    /// <summary>Whether the hint needn't be shown again. Stored in saved games.</summary>
    public bool IsKnown => (Told.Encounter & Bit) != 0;

    /// <summary>Whether the hint counts as known after the player has read it once over the village.</summary>
    private bool IsByTheWay { get; init; }

    /// <summary>Whether the hint stays visible as long as it is useful, and may return at any time.</summary>
    public bool Stays { get; private init; }

    private static Fact Told => GLOBAL.AppBlackboard["Spanduk"]!;
    private static Fact ToldOnce => GLOBAL.AppBlackboard["Spanduk Sekali"]!;
    private static Fact ToldTwice => GLOBAL.AppBlackboard["Spanduk Dua Kali"]!;

    // The facts are bit masks with room for 31 hints. A larger number throws instead of using the bit of another hint.
    private int Bit => checked((int)(1L << Words.keyID));

    private static IEnumerable<InventorySlot> Things => SystemLocator.InventorySystem.Bag.Stacks;

    /// <summary>The stacks in the item bar.</summary>
    private static IEnumerable<InventorySlot> ThingsAtHand =>
        SystemLocator.InventorySystem.BagSlots.Take(PlayerBagView.Places).Where(static slot => slot.Count > 0);

    private static IEnumerable<PlantInstance> Plants =>
        SystemLocator.EnvironmentSystem.MapHandler?.World.Objects.OfType<PlantInstance>() ?? [];

    private static bool HasShearsAtHand =>
        ThingsAtHand.Any(static slot => slot.Items[0].Data is ToolData { toolType: ToolType.ScissorsPlant });

    /// <summary>
    /// Whether to teach selling: the player character has caught her first fish and is in Koh Afen's shop. Items can be sold
    /// anywhere, but he waits for the fish.
    /// </summary>
    public static bool HasFishToSell => GLOBAL.CurrentScene.ShortName == Store
        && KnowsHerWay
        && Things.Any(static slot => IsFish(slot.Items[0].ItemType));

    private static bool IsAnythingWantedHere => IsErrandDoneHere || KnowsHerWay && SystemLocator.RelationSystem.Records.Any(static record =>
        record.Key.Scene == GLOBAL.CurrentScene && record.Key.HasMet()
        && ThingsAtHand.Any(thing => record.Value.ItemNeeds.Includes(thing.DataId)));

    /// <summary>Whether the bag contains an item that a villager at the current location has asked for in a quest.</summary>
    private static bool IsErrandDoneHere => SystemLocator.QuestSystem.ActiveQuests.Any(static quest =>
        quest is IItemReceiver { Wanted: { } errand }
        && quest.Holder?.Scene == GLOBAL.CurrentScene
        && SystemLocator.InventorySystem.HasInBag(errand));

    private static bool IsRefusedAgain => GLOBAL.AppBlackboard["Kado Ditolak"]!.Encounter > 1;

    private static bool HasFriend => KnowsHerWay
        && SystemLocator.RelationSystem.Records.Values.Any(static record => record.Relation >= FriendlyPoints);

    /// <summary>
    /// Whether the cutscene with the fishing rod is over. Before it, the player has enough to learn, no fish, and no villager who
    /// expects presents.
    /// </summary>
    private static bool KnowsHerWay => HasSeen("Joran Mbah Karto");

    /// <summary>Whether the cooking tutorial with the player character's mother is over.</summary>
    private static bool HasCooked => HasSeen("Telur Dadar");

    /// <summary>
    /// Whether the player only has to earn money: a quest asks for it, no guide leads elsewhere, and a known job is available.
    /// </summary>
    private static bool HasOnlyToEarn => Date.Now.GetDayOfStory() <= FirstDays
        && GLOBAL.AppBlackboard["Masuk Kerja"]!.Encounter < FirstShifts
        && DirectionGuidePool.Goal is null
        && SystemLocator.QuestSystem.ActiveQuests.Any(static quest => quest is MoneyGoalQuestInstance)
        && Stage.Current.Content.Get<Work>("Cuci Piring").WaitsForHer;

    private static bool HasWardrobeHere =>
        GLOBAL.CurrentScene.layout?.things.Any(static thing => thing.use == PropertyInteraction.DressUp) == true;

    private static bool HasDate => Date.Now.GetWeekday() is Weekday.Sat or Weekday.Sun
        && SystemLocator.QuestSystem.ActiveQuests.Any(static quest => quest is AppointmentQuestInstance { IsAgreed: true });

    public static bool HasSeen(string scene) =>
        SystemLocator.CutsceneSystem.IsComplete(Stage.Current.Content.Get<CutsceneGraph>(scene));

    public static Advice Find(LocalizeString words) => All.Single(advice => advice.Words == words);

    public void Learn()
    {
        if (!Stays) Told.Encounter |= Bit;
    }

    /// <summary>
    /// Call when the player has had time to read the hint over the village. After the third time it counts as known.
    /// </summary>
    public void CountReading()
    {
        if (IsByTheWay || (ToldTwice.Encounter & Bit) != 0) Learn();
        else if ((ToldOnce.Encounter & Bit) != 0) ToldTwice.Encounter |= Bit;
        else ToldOnce.Encounter |= Bit;
    }

    public bool IsOfUse(ContentView panel) => panel.GetType() == Panel && _isOfUse(panel);

    private static bool IsFish(ItemType kind) => kind is >= ItemType.SeafoodKecil and <= ItemType.IkanBesar;

    private static Advice Over<T>(
        LocalizeString words, Predicate<T> isOfUse, Type? leadsTo = null, bool isByTheWay = false, bool stays = false)
        where T : ContentView =>
        new(words, typeof(T), panel => isOfUse((T)panel)) { LeadsTo = leadsTo, IsByTheWay = isByTheWay, Stays = stays };
}
