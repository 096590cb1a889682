using environment;
using item;

namespace flows;

/// <summary>
/// The classes of things that can be owned: what authors call them, and who makes their
/// pieces. A new one is added here, to both lists.
/// </summary>
public static class ItemClasses
{
    /// <summary>What authors write after <c>"is"</c>. What has no such word is plain <see cref="ItemData"/>.</summary>
    public static IReadOnlyDictionary<string, Type> Words { get; } = new Dictionary<string, Type>
    {
        ["floor"] = typeof(FloorData),
        ["wall"] = typeof(WallData),
        ["door"] = typeof(DoorData),
        ["furniture"] = typeof(PropertyData),
        ["seed"] = typeof(PlantData),
        ["mixed seeds"] = typeof(MixedSeeds),
        ["bag"] = typeof(ScriptedItem),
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
