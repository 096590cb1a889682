using System.Numerics;
using core;
using economy;
using environment;
using item;
using localization;
using minigame;

namespace quest;

/// <summary>
/// Where the player can get an item that a quest asks for: at a shop counter, furniture, plant or water. The description says how.
/// </summary>
public sealed record ItemSource(ItemData Item, SceneData Place, Vector2 Position, LocalizeString Description)
{
    /// <summary>Whether the item is available there today.</summary>
    public bool IsAvailableToday => Description != QuestTexts.SoldOnOtherDays;

    /// <summary>Text for the player: the opening hours while the place is closed, else how to get the item.</summary>
    public string Text => (IsAvailableToday ? SceneGate.GetClosedText(Place) : null) ?? Description.GetText(Place.Name);

    private static InventorySystem InventorySystem => SystemLocator.InventorySystem;

    private static IEnumerable<SceneData> SortedPlaces =>
        from entry in GLOBAL.CurrentScene.costDic
        where entry.Key.layout is not null && !SystemLocator.EnvironmentSystem.IsLocked(entry.Key)
        orderby SceneGate.GetClosedText(entry.Key) is not null, entry.Value
        select entry.Key;

    /// <summary>
    /// Finds the easiest way to get an item. Null if it can't be found, bought or made anywhere, only received from villagers.
    /// </summary>
    public static ItemSource? Find(ItemData itemData)
    {
        SceneData[] places = [.. SortedPlaces];
        return (from source in GetSources(itemData)
                from place in places
                from position in source.FindPositions(place)
                select new ItemSource(itemData, place, position, source.Description)).FirstOrDefault();
    }

    /// <summary>All ways to get an item, the easiest first.</summary>
    private static IEnumerable<(LocalizeString Description, Func<SceneData, IEnumerable<Vector2>> FindPositions)> GetSources(
        ItemData itemData)
    {
        yield return (QuestTexts.StoredAt, place =>
            from furniture in FurnitureIn(place)
            where furniture.Chest?.Items.Any(item => item.Data == itemData) == true
            select furniture.Position);
        yield return (QuestTexts.SoldAt, place => place.HasClosed ? [] : CountersIn(place, offer => offer.Items.Contains(itemData)));
        yield return (QuestTexts.FishedAt, place => FishingSpotsIn(place, itemData));
        foreach (Recipe recipe in InventorySystem.KnownRecipes)
        {
            if (!recipe.allEntry.Any(variant => variant.outputs.ContainsKey(itemData))) continue;

            PropertyInteraction use = GLOBAL.CookingRecipes.Contains(recipe) ? PropertyInteraction.Cooking : PropertyInteraction.Crafting;
            yield return (QuestTexts.MadeAt, place =>
                from furniture in FurnitureIn(place) where furniture.Use == use && furniture.Tier >= recipe.tier select furniture.Position);
        }
        yield return (QuestTexts.GrowingAt, place => PlantsIn(place, itemData));
        foreach (PlantData seed in Stage.Current.Content.All<PlantData>().Where(seed => seed.harvestItem.ContainsKey(itemData)))
        {
            yield return (QuestTexts.SeedsSoldAt, place => CountersIn(place, offer => offer.Items.Contains(seed)));
        }
        yield return (QuestTexts.SoldOnOtherDays, place => CountersIn(place, offer => offer.RegularItems.Contains(itemData)));
        // For fish that the player has no rod for: a shop that sells a suitable one.
        ToolData[] rods = [.. Stage.Current.Content.All<ItemData>().OfType<ToolData>().Where(tool => CanCatch(tool, itemData))];
        yield return (QuestTexts.RodsSoldAt, place => CountersIn(place, offer => offer.Items.Intersect(rods).Any()));
    }

    private static IEnumerable<Vector2> CountersIn(SceneData place, Predicate<ShopOffer> matches) =>
        from placeObject in place.layout!.things
        where placeObject.shop is not null && matches(SystemLocator.EconomySystem.GetOffer(placeObject.shop))
        select placeObject.Foot;

    private static bool CanCatch(ToolData tool, ItemData itemData) =>
        Stage.Current.Content.All<FishListContainer>().Any(water => water.CanCatch(itemData, tool));

    /// <summary>The place's fishing spot, if one of the player's rods can catch the item there.</summary>
    private static IEnumerable<Vector2> FishingSpotsIn(SceneData place, ItemData itemData) =>
        place.layout!.fishing is { } spot
        && InventorySystem.Count(tool => tool is ToolData rod && spot.fishListContainer.CanCatch(itemData, rod)) > 0
            ? [spot.at / WorldDrawable.DrawingUnits]
            : [];

    /// <summary>The player's plants in this place that will yield the item, ripe or not.</summary>
    private static IEnumerable<Vector2> PlantsIn(SceneData place, ItemData itemData) =>
        place.worldGrid is not null && SystemLocator.EnvironmentSystem.GetGrid(place) is { } garden
            ? from plant in garden.Objects.OfType<PlantInstance>()
              where plant.plantData.harvestItem.ContainsKey(itemData)
              select garden.CenterOf(plant.Cell)
            : [];

    /// <summary>All furniture of a place: the built-in one, and what the player has put up.</summary>
    private static IEnumerable<(PropertyInteraction Use, int Tier, Inventory? Chest, Vector2 Position)> FurnitureIn(SceneData place)
    {
        foreach (PlaceObject placeObject in place.layout!.things)
        {
            Inventory? chest = placeObject.use == PropertyInteraction.Inventory ? InventorySystem.MomStorage : null;
            yield return (placeObject.use, placeObject.tier, chest, placeObject.Foot);
        }
        if (!place.CanBeFurnished || SystemLocator.EnvironmentSystem.GetGrid(place) is not { } room) yield break;

        foreach (PropertyItem furniture in room.Objects.OfType<PropertyItem>())
        {
            PropertyData data = furniture.propertyData;
            yield return (data.propertyInteraction, data.tier, furniture.inventory, room.CenterOf(furniture.Cell));
        }
    }
}
