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
            static (_, contents) => InventoryPanel.Open(contents ?? SystemLocator.InventorySystem.MomStorage)),
        [PropertyInteraction.Cooking] = new ObjectUse("cooking", static (tier, _) => OpenCookbook(tier)),
        [PropertyInteraction.Crafting] = new ObjectUse("crafting", static (tier, _) => RecipePanel.Open(GLOBAL.CraftingRecipes, tier))
        {
            IsUsableFromAfar = true,
        },
    };

    /// <summary>The use of such an object, or null if it has none.</summary>
    public static ObjectUse? Of(PropertyInteraction interaction) => s_table.GetValueOrDefault(interaction);

    /// <summary>Makes an object of a place usable by a tap on it or on the sign above it.</summary>
    public static void Add(Scene scene, PlaceObject placeObject, UITheme theme)
    {
        (string name, ObjectUse? found) = placeObject switch
        {
            { shop: { } shop } => ($"counter of {shop}", CreateShopUse(shop)),
            { training: { } activity } => ($"training of {activity}", CreateTrainingUse(activity)),
            { recipes: { } recipes } => ($"basket for {recipes}", CreateRecipeUse(recipes)),
            _ => ($"{placeObject.use}", Of(placeObject.use)),
        };
        if (found is not { } use) return;

        SceneObject useObject = scene.Add(name);
        useObject.Position = new Vector3(placeObject.at, 0) / WorldDrawable.DrawingUnits;
        // A tap on a talking object makes it talk.
        if (!placeObject.IsTalkable) useObject.Add(new Sprite { TouchShape = placeObject.TouchArea });
        WorldButton button = useObject.Add(use.CreateButton(placeObject.picture, theme, placeObject.unlockedBy, placeObject.whileLocked));
        void Begin() => use.Begin(placeObject.tier, null);
        button.OnClick += use.IsUsableFromAfar ? Begin : () => WalkTo(placeObject, Begin);
    }

    private static void OpenCookbook(int tier)
    {
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        RecipePanel.Open(GLOBAL.CookingRecipes, tier);
    }

    /// <summary>Creates the use of a shop's counter: it opens the shop. If the owner is here, he serves the player.</summary>
    private static ObjectUse CreateShopUse(Shop shop)
    {
        bool IsOwnerHere() => SystemLocator.ActorSystem.IsPresent(shop.owner);
        bool IsOwnerFarAway() =>
            SystemLocator.ActorSystem.FindActor(shop.owner)?.SceneObject?.Get<pawn.EventHandler>() is { IsPlayerNear: false };
        void Open() => SystemLocator.Get<IShopPanels>()!.OpenShop(shop, IsOwnerHere() ? shop.owner : null);
        return new ObjectUse("coin", (_, _) => Open())
        {
            VillagerCheck = () => IsOwnerHere() && !IsOwnerFarAway(),
            HasVillagerBehind = true,
        };
    }

    private static ObjectUse CreateTrainingUse(ActivityType activity)
    {
        string icon = $"{GLOBAL.ActivitySetting[activity].coin.statType}".ToLowerInvariant();
        return new ObjectUse(icon, (_, _) => SystemLocator.Get<IActivityPanels>()!.OpenActivity(activity));
    }

    private static ObjectUse CreateRecipeUse(RecipeCollection recipes) => new("bag", (tier, _) => GoToMinigamePanel.Open(recipes, tier));

    private static void WalkTo(PlaceObject placeObject, Action onArrive) =>
        GLOBAL.Player.WalkTo(placeObject.front / WorldDrawable.DrawingUnits, onArrive, stopDistance: StopDistance);
}
