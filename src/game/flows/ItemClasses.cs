using environment;
using item;

namespace flows;

/// <summary>
/// The classes of items: their names in the content, and the factories for their objects. Add new ones to both lists.
/// </summary>
public static class ItemClasses
{
    /// <summary>Values of <c>"is"</c> in an item's file. Without one, the item is a plain <see cref="ItemData"/>.</summary>
    public static IReadOnlyDictionary<string, Type> TypesByName { get; } = new Dictionary<string, Type>
    {
        ["floor"] = typeof(FloorData),
        ["wall"] = typeof(WallData),
        ["door"] = typeof(DoorData),
        ["furniture"] = typeof(PropertyData),
        ["seed"] = typeof(PlantData),
        ["mixed seeds"] = typeof(MixedSeeds),
        ["bag"] = typeof(ScriptedItem), // enlarges the player's bag
        ["tool"] = typeof(ToolData),
    };

    public static IReadOnlyDictionary<Type, IItemFactory> CreateFactories() => new Dictionary<Type, IItemFactory>
    {
        [typeof(ItemData)] = new ItemFactory<BasicItem>(),
        [typeof(FloorData)] = new ItemFactory<FloorItem>(),
        [typeof(WallData)] = new ItemFactory<WallItem>(),
        [typeof(DoorData)] = new ItemFactory<DoorItem>(),
        [typeof(PropertyData)] = new ItemFactory<PropertyItem>(),
        [typeof(PlantData)] = new ItemFactory<PlantInstance>(),
        [typeof(MixedSeeds)] = new ItemFactory<BasicItem>(),
        [typeof(ScriptedItem)] = new ItemFactory<ScriptedItemInstance>(),
        [typeof(ToolData)] = new ItemFactory<ToolItem>(),
    };
}
