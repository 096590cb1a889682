using System.Numerics;
using actor;
using audio;
using core;
using economy;
using item;
using minigame;
using outfit;
using player;
using userInterface;

namespace environment;

/// <summary>
/// All that she can do with things, whether they belong to a place or she has bought them and put them up herself. A new use
/// is one more line in the table.
/// </summary>
internal static class ThingUses
{
    // Beside the pillow is as good as beside the feet.
    private const float StopDistance = 0.6f;

    private static readonly Dictionary<PropertyInteraction, ThingUse> s_table = new()
    {
        [PropertyInteraction.Bed] = new ThingUse("moon", static (_, _) => GoToSleepPanel.Open()),
        [PropertyInteraction.DressUp] = new ThingUse("clothes", static (_, _) => UISystem.Panels.Push<DressPanel>()),
        // A chest that is not hers is her mother's.
        [PropertyInteraction.Inventory] = new ThingUse("chest",
            static (_, things) => InventoryPanel.Open(things ?? SystemLocator.InventorySystem.MomStorage)),
        [PropertyInteraction.Cooking] = new ThingUse("cooking", static (tier, _) => OpenCookbook(tier)),
        [PropertyInteraction.Crafting] = new ThingUse("crafting", static (tier, _) => RecipePanel.Open(GLOBAL.CraftingRecipes, tier))
        {
            IsInReach = true,
        },
    };

    /// <summary>Null where there is nothing to do.</summary>
    public static ThingUse? Of(PropertyInteraction interaction) => s_table.GetValueOrDefault(interaction);

    /// <summary>Lets her use what belongs to a place: she taps it, or the sign over it.</summary>
    public static void Add(Scene scene, PlaceThing thing, Kit kit)
    {
        (string name, ThingUse? found) = thing switch
        {
            { shop: { } shop } => ($"counter of {shop}", CounterOf(shop)),
            { training: { } activity } => ($"training of {activity}", TrainingOf(activity)),
            { recipes: { } recipes } => ($"basket for {recipes}", BasketFor(recipes)),
            _ => ($"{thing.use}", Of(thing.use)),
        };
        if (found is not { } use) return;

        SceneObject spot = scene.Add(name);
        spot.Position = new Vector3(thing.at, 0) / Thing.DrawingUnits;
        if (!thing.HasAnswer) spot.Add(new Sprite { TouchShape = thing.Outline }); // or else it answers, and only its sign is for use
        WorldButton sign = spot.Add(use.SignOver(thing.picture, kit, thing.unlockedBy, thing.whileLocked));
        void Begin() => use.Begin(thing.tier, null);
        sign.OnClick += use.IsInReach ? Begin : () => WalkTo(thing, Begin);
    }

    private static void OpenCookbook(int tier)
    {
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        RecipePanel.Open(GLOBAL.CookingRecipes, tier);
    }

    /// <summary>Whoever keeps it serves her, if he is there.</summary>
    private static ThingUse CounterOf(Shop shop)
    {
        bool IsServed() => SystemLocator.ActorSystem.IsHere(shop.owner);
        bool IsAside() => SystemLocator.ActorSystem.FindActor(shop.owner)?.SceneObject?.Get<pawn.EventHandler>() is { IsPlayerNear: false };
        void Open() => SystemLocator.Get<IShopPanels>()!.OpenShop(shop, IsServed() ? shop.owner : null);
        return new ThingUse("coin", (_, _) => Open()) { LeavesKey = () => IsServed() && !IsAside(), HasKeeper = true };
    }

    private static ThingUse TrainingOf(ActivityType activity)
    {
        string icon = $"{GLOBAL.ActivitySetting[activity].coin.statType}".ToLowerInvariant();
        return new ThingUse(icon, (_, _) => SystemLocator.Get<IActivityPanels>()!.OpenActivity(activity));
    }

    private static ThingUse BasketFor(RecipeCollection recipes) => new("bag", (tier, _) => GoToMinigamePanel.Open(recipes, tier));

    private static void WalkTo(PlaceThing thing, Action onArrive) =>
        GLOBAL.Player.WalkTo(thing.front / Thing.DrawingUnits, onArrive, stopDistance: StopDistance);
}
