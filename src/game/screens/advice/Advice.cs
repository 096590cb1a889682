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
/// Advice about a feature of the game, shown when the feature becomes useful. Most of it is shown up to three times over the village, or
/// once over a panel; some returns as often as it is useful, see <see cref="StaysVisible"/>. Add new advice to <see cref="All"/>.
/// </summary>
internal sealed class Advice
{
    private const string GeneralStore = "Toserba";
    private const int LargeStackSize = 10;

    // The advice about work ends after so many days, or work shifts.
    private const int WorkAdviceDays = 14, WorkAdviceShifts = 2;

    // Affection after about two conversations with a villager. From then on, the player may wonder about presents.
    private const int FriendlyPoints = 10;

    private readonly Predicate<ContentView> _isUseful;

    private Advice(LocalizeString text, Type panel, Predicate<ContentView> isUseful) => (Text, Panel, _isUseful) = (text, panel, isUseful);

    /// <summary>All advice, the most urgent first: only the first entry that is useful at the moment is shown.</summary>
    public static IReadOnlyList<Advice> All { get; } =
    [
        ForPanel<HUD>(AdviceTexts.UnreadMessage, static _ => SystemLocator.NotificationState.ChatActors.Count > 0,
            recommendedPanel: typeof(ChatPanel)),
        ForPanel<ChatPanel>(AdviceTexts.AnswerMessage, static chat => chat.WaitsForAnswer),
        ForPanel<HUD>(AdviceTexts.ClaimReward, static _ => SystemLocator.QuestSystem.QuestsToClaim.Count > 0,
            recommendedPanel: typeof(QuestPanel)),
        ForPanel<DefaultShopPanel>(AdviceTexts.Buy, static shop => shop.WaitsForPurchase),
        ForPanel<HUD>(AdviceTexts.Sell, static hud => hud.IsSellingTutorial),
        ForPanel<InventoryPanel>(AdviceTexts.Chest, static bag => bag.HasChest),
        ForPanel<InventoryPanel>(AdviceTexts.FullBag, static _ => SystemLocator.InventorySystem.Bag.IsFull),
        ForPanel<InventoryPanel>(AdviceTexts.SplitStack, static _ => BagStacks.Any(static slot => slot.Count >= LargeStackSize)),
        ForPanel<HUD>(AdviceTexts.Harvest, static _ => HasShearsInItemBar && Plants.Any(static plant => plant.IsRipe)),
        ForPanel<HUD>(AdviceTexts.DeliverQuestItem, static _ => !HasFishingRod && CanDeliverQuestItemHere, staysVisible: true),
        ForPanel<HUD>(AdviceTexts.GiveWantedItem, static _ => IsAnyItemWantedHere, isShownOnce: true),
        ForPanel<HUD>(AdviceTexts.GiftRefused, static _ => WereGiftsRefused, recommendedPanel: typeof(PhoneUINpc), isShownOnce: true),
        ForPanel<HUD>(AdviceTexts.Wishes, static _ => HasFishingRod && HasFriend && !WereGiftsRefused,
            recommendedPanel: typeof(PhoneUINpc), isShownOnce: true),
        ForPanel<PhoneUINpc>(AdviceTexts.ReplaceWishes, static people => people.ShowsWishes),
        ForPanel<GamePlayMenu>(AdviceTexts.Ride, static phone => phone.IsTutorial),
        ForPanel<OutfitShopPanel>(AdviceTexts.Haircut, static shop => shop.IsHairdresser),
        ForPanel<RecipePanel>(AdviceTexts.Recipes, static book => book.HasRecipes && !HasCooked),
        ForPanel<HUD>(AdviceTexts.DressUp, static _ => HasDateSoon && IsWardrobeHere, recommendedPanel: typeof(DressPanel)),
        ForPanel<PhoneUINpc>(AdviceTexts.ImpatientAntagonist, static people => people.ShowsImpatientAntagonist),
        ForPanel<HUD>(AdviceTexts.Work, static _ => OnlyNeedsMoney, staysVisible: true),
    ];

    public LocalizeString Text { get; }

    /// <summary>The panel that the advice is shown over.</summary>
    public Type Panel { get; }

    /// <summary>
    /// The panel that the advice recommends, or null. If the player opens this panel while the advice is useful, the advice counts as
    /// known, even if it hasn't been shown yet.
    /// </summary>
    public Type? RecommendedPanel { get; private init; }

    /// <summary>Whether the advice needn't be shown again. Stored in saved games.</summary>
    public bool IsKnown => (KnownAdvice.Encounter & Bit) != 0;

    /// <summary>Whether the advice stays visible as long as it is useful, and may return at any time. It never counts as known.</summary>
    public bool StaysVisible { get; private init; }

    /// <summary>
    /// Whether to teach selling: the player character has caught her first fish and is in Koh Afen's shop. Items can be sold
    /// anywhere, but he waits for the fish.
    /// </summary>
    public static bool HasFishToSell => GLOBAL.CurrentScene.ShortName == GeneralStore
        && HasFishingRod
        && BagStacks.Any(static slot => IsFish(slot.Items[0].ItemType));

    /// <summary>Whether the advice counts as known after the player has read it once over the village.</summary>
    private bool IsShownOnce { get; init; }

    // Each of these facts has one bit for each piece of advice.
    private static Fact KnownAdvice => GLOBAL.AppBlackboard["Spanduk"]!;
    private static Fact AdviceReadOnce => GLOBAL.AppBlackboard["Spanduk Sekali"]!;
    private static Fact AdviceReadTwice => GLOBAL.AppBlackboard["Spanduk Dua Kali"]!;

    // A larger number would use the sign, or the bit of other advice.
    private int Bit => Text.keyID <= AdviceTexts.MaxKey
        ? 1 << Text.keyID
        : throw new InvalidOperationException($"{Text.keyID} is too large for advice: the limit is {AdviceTexts.MaxKey}.");

    /// <summary>The stacks in the whole bag, including the item bar.</summary>
    private static IEnumerable<InventorySlot> BagStacks => SystemLocator.InventorySystem.Bag.Stacks;

    /// <summary>The stacks in the item bar.</summary>
    private static IEnumerable<InventorySlot> ItemBarStacks =>
        SystemLocator.InventorySystem.BagSlots.Take(PlayerBagView.SlotCount).Where(static slot => slot.Count > 0);

    private static IEnumerable<PlantInstance> Plants =>
        SystemLocator.EnvironmentSystem.MapHandler?.World.Objects.OfType<PlantInstance>() ?? [];

    private static bool HasShearsInItemBar =>
        ItemBarStacks.Any(static slot => slot.Items[0].Data is ToolData { toolType: ToolType.ScissorsPlant });

    private static bool IsAnyItemWantedHere => CanDeliverQuestItemHere || (HasFishingRod && IsAnyGiftWantedHere);

    /// <summary>Whether the item bar contains an item that a villager at the current location wishes for.</summary>
    private static bool IsAnyGiftWantedHere => SystemLocator.RelationSystem.Records.Any(static record =>
        record.Key.Scene == GLOBAL.CurrentScene
        && record.Key.HasMet()
        && ItemBarStacks.Any(slot => record.Value.ItemNeeds.Includes(slot.DataId)));

    /// <summary>Whether the bag contains an item that a villager at the current location has asked for in a quest.</summary>
    private static bool CanDeliverQuestItemHere => SystemLocator.QuestSystem.ActiveQuests.Any(static quest =>
        quest is IItemReceiver { RequestedItem: { } requestedItem }
        && quest.Holder?.Scene == GLOBAL.CurrentScene
        && SystemLocator.InventorySystem.HasInBag(requestedItem));

    /// <summary>Whether gifts were refused at least twice: the advice says "again".</summary>
    private static bool WereGiftsRefused => StoryFacts.RefusedGifts.Encounter >= 2;

    private static bool HasFriend =>
        SystemLocator.RelationSystem.Records.Values.Any(static record => record.Relation >= FriendlyPoints);

    /// <summary>
    /// Whether the cutscene with the fishing rod is over. Before it, the player has enough to learn, no fish, and no villager who
    /// expects presents.
    /// </summary>
    private static bool HasFishingRod => HasSeen("Joran Mbah Karto");

    /// <summary>Whether the cooking tutorial with the player character's mother is over.</summary>
    private static bool HasCooked => HasSeen("Telur Dadar");

    /// <summary>
    /// Whether the player only has to earn money: a quest asks for it, no guide leads elsewhere, and a known job is available.
    /// </summary>
    private static bool OnlyNeedsMoney => Date.Now.GetDayOfStory() <= WorkAdviceDays
        && StoryFacts.StartedShifts.Encounter < WorkAdviceShifts
        && DirectionGuidePool.Goal is null
        && SystemLocator.QuestSystem.ActiveQuests.Any(static quest => quest is MoneyGoalQuestInstance)
        && Stage.Current.Content.Get<Work>("Cuci Piring").CanWorkSoon;

    private static bool IsWardrobeHere =>
        GLOBAL.CurrentScene.layout?.things.Any(static placeObject => placeObject.use == PropertyInteraction.DressUp) == true;

    /// <summary>Whether the player character has a date today or tomorrow. Dates are on Sundays.</summary>
    private static bool HasDateSoon => Date.Now.GetWeekday() is Weekday.Sat or Weekday.Sun
        && SystemLocator.QuestSystem.ActiveQuests.Any(static quest => quest is AppointmentQuestInstance { IsAgreed: true });

    public static bool HasSeen(string cutsceneName) =>
        SystemLocator.CutsceneSystem.IsComplete(Stage.Current.Content.Get<CutsceneGraph>(cutsceneName));

    public static Advice Find(LocalizeString text) => All.Single(advice => advice.Text == text);

    public void MarkAsKnown()
    {
        if (!StaysVisible) KnownAdvice.Encounter |= Bit;
    }

    /// <summary>
    /// Call when the player has had time to read the advice over the village. It counts as known after the third time, or after the
    /// first if <see cref="IsShownOnce"/>.
    /// </summary>
    public void CountReading()
    {
        if (IsShownOnce || (AdviceReadTwice.Encounter & Bit) != 0) MarkAsKnown();
        else if ((AdviceReadOnce.Encounter & Bit) != 0) AdviceReadTwice.Encounter |= Bit;
        else AdviceReadOnce.Encounter |= Bit;
    }

    public bool IsUseful(ContentView panel) => panel.GetType() == Panel && _isUseful(panel);

    private static bool IsFish(ItemType kind) => kind is >= ItemType.SeafoodKecil and <= ItemType.IkanBesar;

    private static Advice ForPanel<T>(
        LocalizeString text, Predicate<T> isUseful, Type? recommendedPanel = null, bool isShownOnce = false, bool staysVisible = false)
        where T : ContentView =>
        new(text, typeof(T), panel => isUseful((T)panel))
        {
            RecommendedPanel = recommendedPanel,
            IsShownOnce = isShownOnce,
            StaysVisible = staysVisible
        };
}
