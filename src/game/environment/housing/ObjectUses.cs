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
/// Defines what the player can do with objects, both those that belong to a place and furniture that the player has placed. For
/// a new use, add a line to the table.
/// </summary>
internal static class ObjectUses
{
    // Distance from the position in front of an object at which the player character has arrived, in world units.
    private const float StopDistance = 0.6f;

    private static readonly Dictionary<PropertyInteraction, ObjectUse> s_table = new()
    {
        [PropertyInteraction.Bed] = new ObjectUse("moon", static (_, _) => GoToSleepPanel.Open()),
        [PropertyInteraction.DressUp] = new ObjectUse("clothes", static (_, _) => UISystem.Panels.Push<DressPanel>()),
        // Only chests that the player has placed have contents of their own. Any other chest is the mother's.
        [PropertyInteraction.Inventory] = new ObjectUse("chest",
            static (_, things) => InventoryPanel.Open(things ?? SystemLocator.InventorySystem.MomStorage)),
        [PropertyInteraction.Cooking] = new ObjectUse("cooking", static (tier, _) => OpenCookbook(tier)),
        [PropertyInteraction.Crafting] = new ObjectUse("crafting", static (tier, _) => RecipePanel.Open(GLOBAL.CraftingRecipes, tier))
        {
            IsInReach = true,
        },
    };

    /// <summary>The use of such an object, or null if it has none.</summary>
    public static ObjectUse? Of(PropertyInteraction interaction) => s_table.GetValueOrDefault(interaction);

    /// <summary>Makes an object of a place usable by a tap on it or on the sign above it.</summary>
    public static void Add(Scene scene, PlaceObject thing, UITheme theme)
    {
        (string name, ObjectUse? found) = thing switch
        {
            { shop: { } shop } => ($"counter of {shop}", CounterOf(shop)),
            { training: { } activity } => ($"training of {activity}", TrainingOf(activity)),
            { recipes: { } recipes } => ($"basket for {recipes}", BasketFor(recipes)),
            _ => ($"{thing.use}", Of(thing.use)),
        };
        if (found is not { } use) return;

        SceneObject spot = scene.Add(name);
        spot.Position = new Vector3(thing.at, 0) / WorldDrawable.DrawingUnits;
        if (!thing.HasAnswer) spot.Add(new Sprite { TouchShape = thing.Outline }); // a tap on a talking object makes it talk
        WorldButton sign = spot.Add(use.SignOver(thing.picture, theme, thing.unlockedBy, thing.whileLocked));
        void Begin() => use.Begin(thing.tier, null);
        sign.OnClick += use.IsInReach ? Begin : () => WalkTo(thing, Begin);
    }

    private static void OpenCookbook(int tier)
    {
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        RecipePanel.Open(GLOBAL.CookingRecipes, tier);
    }

    /// <summary>Opens the shop. If its owner is here, he serves the player.</summary>
    private static ObjectUse CounterOf(Shop shop)
    {
        bool IsServed() => SystemLocator.ActorSystem.IsHere(shop.owner);
        bool IsAside() => SystemLocator.ActorSystem.FindActor(shop.owner)?.SceneObject?.Get<pawn.EventHandler>() is { IsPlayerNear: false };
        void Open() => SystemLocator.Get<IShopPanels>()!.OpenShop(shop, IsServed() ? shop.owner : null);
        return new ObjectUse("coin", (_, _) => Open()) { LeavesKey = () => IsServed() && !IsAside(), HasKeeper = true };
    }

    private static ObjectUse TrainingOf(ActivityType activity)
    {
        string icon = $"{GLOBAL.ActivitySetting[activity].coin.statType}".ToLowerInvariant();
        return new ObjectUse(icon, (_, _) => SystemLocator.Get<IActivityPanels>()!.OpenActivity(activity));
    }

    private static ObjectUse BasketFor(RecipeCollection recipes) => new("bag", (tier, _) => GoToMinigamePanel.Open(recipes, tier));

    private static void WalkTo(PlaceObject thing, Action onArrive) =>
        GLOBAL.Player.WalkTo(thing.front / WorldDrawable.DrawingUnits, onArrive, stopDistance: StopDistance);
}
