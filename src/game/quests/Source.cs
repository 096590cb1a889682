using System.Numerics;
using core;
using economy;
using environment;
using item;
using localization;
using minigame;

namespace quest;

/// <summary>Where she gets something that somebody asks her for.</summary>
/// <param name="Wanted">What it is.</param>
/// <param name="Place">Where she has to go.</param>
/// <param name="At">What she needs there.</param>
/// <param name="How">What she does there.</param>
public sealed record Source(ItemData Wanted, SceneData Place, Vector2 At, LocalizeString How)
{
    /// <summary>If not, she would go there in vain.</summary>
    public bool IsToday => How != QuestTexts.OtherDay;

    /// <summary>Of a place that is still closed she reads when to come, if not in vain.</summary>
    public string Words => (IsToday ? SceneGate.SignOf(Place) : null) ?? How.GetText(Place.Name);

    private static InventorySystem Hers => SystemLocator.InventorySystem;

    private static IEnumerable<SceneData> OpenAndNearFirst =>
        from way in GLOBAL.CurrentScene.costDic
        where way.Key.layout is not null && !SystemLocator.EnvironmentSystem.IsLocked(way.Key)
        orderby SceneGate.SignOf(way.Key) is not null, way.Value
        select way.Key;

    /// <summary>Null for what only a friend can give her.</summary>
    public static Source? Of(ItemData wanted)
    {
        SceneData[] places = [.. OpenAndNearFirst];
        return (from way in WaysTo(wanted)
                from place in places
                from at in way.Find(place)
                select new Source(wanted, place, at, way.How)).FirstOrDefault();
    }

    /// <summary>The least trouble comes first.</summary>
    private static IEnumerable<(LocalizeString How, Func<SceneData, IEnumerable<Vector2>> Find)> WaysTo(ItemData wanted)
    {
        yield return (QuestTexts.PutBy, place =>
            from one in FurnitureIn(place) where one.Chest?.Pieces.Any(piece => piece.Data == wanted) == true select one.At);
        yield return (QuestTexts.Sold, place => place.HasClosed ? [] : CountersIn(place, offer => offer.Items.Contains(wanted)));
        yield return (QuestTexts.Caught, place => WatersIn(place, wanted));
        foreach (Recipe recipe in Hers.KnownRecipes.Where(recipe => recipe.allEntry.Any(way => way.outputs.ContainsKey(wanted))))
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
        // She has thrown hers away, or needs a better one.
        ToolData[] rods = [.. Stage.Current.Content.All<ItemData>().OfType<ToolData>().Where(tool => BringsUp(tool, wanted))];
        yield return (QuestTexts.RodSold, place => CountersIn(place, offer => offer.Items.Intersect(rods).Any()));
    }

    private static IEnumerable<Vector2> CountersIn(SceneData place, Predicate<ShopOffer> isMeant) =>
        from thing in place.layout!.things
        where thing.shop is not null && isMeant(SystemLocator.EconomySystem.GetOffer(thing.shop))
        select thing.Foot;

    private static bool BringsUp(ToolData tool, ItemData wanted) =>
        Stage.Current.Content.All<FishListContainer>().Any(water => water.Gives(wanted, tool));

    /// <summary>Where one of her rods brings it up.</summary>
    private static IEnumerable<Vector2> WatersIn(SceneData place, ItemData wanted) =>
        place.layout!.fishing is { } spot && Hers.Count(tool => tool is ToolData rod && spot.fishListContainer.Gives(wanted, rod)) > 0
            ? [spot.at / Thing.DrawingUnits]
            : [];

    /// <summary>What she has sown there, and can pick sooner or later.</summary>
    private static IEnumerable<Vector2> PlantsIn(SceneData place, ItemData wanted) =>
        place.worldGrid is not null && SystemLocator.EnvironmentSystem.GetWorld(place) is { } garden
            ? from plant in garden.Objects.OfType<PlantInstance>()
              where plant.plantData.harvestItem.ContainsKey(wanted)
              select garden.MiddleOf(plant.Cell)
            : [];

    /// <summary>What belongs to the place, and what she has put up there herself.</summary>
    private static IEnumerable<(PropertyInteraction Use, int Tier, Inventory? Chest, Vector2 At)> FurnitureIn(SceneData place)
    {
        foreach (PlaceThing thing in place.layout!.things)
        {
            Inventory? chest = thing.use == PropertyInteraction.Inventory ? Hers.MomStorage : null;
            yield return (thing.use, thing.tier, chest, thing.Foot);
        }
        if (!place.CanBeFurnished || SystemLocator.EnvironmentSystem.GetWorld(place) is not { } room) yield break;

        foreach (PropertyItem own in room.Objects.OfType<PropertyItem>())
        {
            yield return (own.propertyData.propertyInteraction, own.propertyData.tier, own.inventory, room.MiddleOf(own.Cell));
        }
    }
}
