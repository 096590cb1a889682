using core;
using item;

namespace relation;

/// <summary>
/// Access to the <see cref="RelationSystem"/>, the cutscenes of all romances, and the lists of items that villagers wish for.
/// </summary>
public static class GlobalRelations
{
    private static BachelorEventBinding s_events = new();
    private static RequestLists s_requests = null!;

    extension(GLOBAL)
    {
        public static BachelorEventBinding BachelorEventBinding { get => s_events; internal set => s_events = value; }
        internal static RequestLists RequestLists { set => s_requests = value; }

        // Items that are easy to make or to catch.
        public static ItemDataCollection EasyGoods => s_requests.barangGampang;
        public static ItemDataCollection EasyFish => s_requests.ikanGampang;

        /// <summary>Picks one of the lists of items that a villager may wish for now.</summary>
        public static ItemDataCollection PickRequestCollection() => s_requests.Pick();

        /// <summary>Picks one of the hardest lists that are in use now.</summary>
        public static ItemDataCollection PickTopRequestCollection() => s_requests.PickTop();
    }

    extension(SystemLocator)
    {
        public static RelationSystem RelationSystem => SystemLocator.Get<RelationSystem>()!;
    }
}
