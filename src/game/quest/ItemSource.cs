using System.Numerics;
using core;
using economy;
using environment;
using item;
using localization;
using minigame;

namespace quest;

/// <summary>Where the player can get an item that a quest asks for.</summary>
/// <param name="Wanted">The item.</param>
/// <param name="Place">The place to go to.</param>
/// <param name="At">Position of the shop counter, furniture, plant or water in that place.</param>
/// <param name="How">Text that says how to get the item there.</param>
public sealed record ItemSource(ItemData Wanted, SceneData Place, Vector2 At, LocalizeString How)
{
    /// <summary>Whether the item is available there today.</summary>
    public bool IsToday => How != QuestTexts.OtherDay;

    /// <summary>Text for the player: the opening hours while the place is closed, else how to get the item.</summary>
    public string Words => (IsToday ? SceneGate.GetClosedText(Place) : null) ?? How.GetText(Place.Name);

    private static InventorySystem Items => SystemLocator.InventorySystem;

    private static IEnumerable<SceneData> OpenAndNearFirst =>
        from way in GLOBAL.CurrentScene.costDic
        where way.Key.layout is not null && !SystemLocator.EnvironmentSystem.IsLocked(way.Key)
        orderby SceneGate.GetClosedText(way.Key) is not null, way.Value
        select way.Key;

    /// <summary>
    /// Finds the easiest way to get an item. Null if it can't be found, bought or made anywhere, only received from villagers.
    /// </summary>
    public static ItemSource? Of(ItemData wanted)
    {
        SceneData[] places = [.. OpenAndNearFirst];
        return (from way in WaysTo(wanted)
                from place in places
                from at in way.Find(place)
                select new ItemSource(wanted, place, at, way.How)).FirstOrDefault();
    }

    /// <summary>All ways to get an item, the easiest first.</summary>
    private static IEnumerable<(LocalizeString How, Func<SceneData, IEnumerable<Vector2>> Find)> WaysTo(ItemData wanted)
    {
        yield return (QuestTexts.PutBy, place =>
            from one in FurnitureIn(place) where one.Chest?.Pieces.Any(piece => piece.Data == wanted) == true select one.At);
        yield return (QuestTexts.Sold, place => place.HasClosed ? [] : CountersIn(place, offer => offer.Items.Contains(wanted)));
        yield return (QuestTexts.Caught, place => WatersIn(place, wanted));
        foreach (Recipe recipe in Items.KnownRecipes.Where(recipe => recipe.allEntry.Any(way => way.outputs.ContainsKey(wanted))))
        {
            PropertyInteraction use = GLOBAL.CookingRecipes.Contains(recipe) ? PropertyInteraction.Cooking : PropertyInteraction.Crafting;
            yield return (QuestTexts.Made, place =>
                from one in FurnitureIn(place) where one.Use == use && one.Tier >= recipe.tier select one.At);
        }
        yield return (QuestTexts.Growing, place => PlantsIn(place, wanted));
        foreach (PlantData seed in Stage.Current.Content.All<PlantData>().Where(seed => seed.harvestItem.ContainsKey(wanted)))
        {
            yield return (QuestTexts.Grown, place => CountersIn(place, offer => offer.Items.Contains(seed)));
        }
        yield return (QuestTexts.OtherDay, place => CountersIn(place, offer => offer.Usual.Contains(wanted)));
        // For fish that the player has no rod for: a shop that sells a suitable one.
        ToolData[] rods = [.. Stage.Current.Content.All<ItemData>().OfType<ToolData>().Where(tool => CanCatch(tool, wanted))];
        yield return (QuestTexts.RodSold, place => CountersIn(place, offer => offer.Items.Intersect(rods).Any()));
    }

    private static IEnumerable<Vector2> CountersIn(SceneData place, Predicate<ShopOffer> isMeant) =>
        from thing in place.layout!.things
        where thing.shop is not null && isMeant(SystemLocator.EconomySystem.GetOffer(thing.shop))
        select thing.Foot;

    private static bool CanCatch(ToolData tool, ItemData wanted) =>
        Stage.Current.Content.All<FishListContainer>().Any(water => water.Gives(wanted, tool));

    /// <summary>The place's fishing spot, if one of the player's rods can catch the item there.</summary>
    private static IEnumerable<Vector2> WatersIn(SceneData place, ItemData wanted) =>
        place.layout!.fishing is { } spot && Items.Count(tool => tool is ToolData rod && spot.fishListContainer.Gives(wanted, rod)) > 0
            ? [spot.at / WorldDrawable.DrawingUnits]
            : [];

    /// <summary>The player's plants in this place that will yield the item, ripe or not.</summary>
    private static IEnumerable<Vector2> PlantsIn(SceneData place, ItemData wanted) =>
        place.worldGrid is not null && SystemLocator.EnvironmentSystem.GetWorld(place) is { } garden
            ? from plant in garden.Objects.OfType<PlantInstance>()
              where plant.plantData.harvestItem.ContainsKey(wanted)
              select garden.MiddleOf(plant.Cell)
            : [];

    /// <summary>All furniture of a place: the built-in one, and what the player has put up.</summary>
    private static IEnumerable<(PropertyInteraction Use, int Tier, Inventory? Chest, Vector2 At)> FurnitureIn(SceneData place)
    {
        foreach (PlaceObject thing in place.layout!.things)
        {
            Inventory? chest = thing.use == PropertyInteraction.Inventory ? Items.MomStorage : null;
            yield return (thing.use, thing.tier, chest, thing.Foot);
        }
        if (!place.CanBeFurnished || SystemLocator.EnvironmentSystem.GetWorld(place) is not { } room) yield break;

        foreach (PropertyItem own in room.Objects.OfType<PropertyItem>())
        {
            yield return (own.propertyData.propertyInteraction, own.propertyData.tier, own.inventory, room.MiddleOf(own.Cell));
        }
    }
}
