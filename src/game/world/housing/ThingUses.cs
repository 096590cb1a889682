using System.Numerics;
using actor;
using core;
using economy;
using item;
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
    };

    /// <summary>Null where there is nothing to do.</summary>
    public static ThingUse? Of(PropertyInteraction interaction) => s_table.GetValueOrDefault(interaction);

    /// <summary>Lets her use what belongs to a place: she taps it, or the sign over it.</summary>
    public static void Add(Scene scene, PlaceThing thing, Kit kit)
    {
        (string name, ThingUse? use) = thing switch
        {
            { shop: { } shop } => ($"counter of {shop}", CounterOf(shop)),
            { training: { } activity } => ($"training of {activity}", TrainingOf(activity)),
            _ => ($"{thing.use}", Of(thing.use)),
        };
        if (use is null) return;

        SceneObject spot = scene.Add(name);
        spot.Position = new Vector3(thing.at, 0) / Thing.DrawingUnits;
        if (!thing.HasAnswer) spot.Add(new Sprite { TouchShape = thing.Outline }); // or else it answers, and only its sign is for use
        spot.Add(use.SignOver(thing.picture, kit)).OnClick += () => WalkTo(thing, () => use.Begin(thing.tier, null));
    }

    /// <summary>Whoever keeps it serves her, if he is there.</summary>
    private static ThingUse CounterOf(Shop shop)
    {
        bool IsServed() => SystemLocator.ActorSystem.FindActor(shop.owner)?.Scene == GLOBAL.CurrentScene;
        void Open() => SystemLocator.Get<IShopPanels>()!.OpenShop(shop, IsServed() ? shop.owner : null);
        return new ThingUse("coin", (_, _) => Open()) { LeavesKey = IsServed };
    }

    private static ThingUse TrainingOf(ActivityType activity)
    {
        string icon = $"{GLOBAL.ActivitySetting[activity].coin.statType}".ToLowerInvariant();
        return new ThingUse(icon, (_, _) => SystemLocator.Get<IActivityPanels>()!.OpenActivity(activity));
    }

    private static void WalkTo(PlaceThing thing, Action onArrive) =>
        GLOBAL.Player.WalkTo(thing.front / Thing.DrawingUnits, onArrive, onInterrupted: null, playAction: false, StopDistance);
}
