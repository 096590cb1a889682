using core;
using item;

namespace relation;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalRelations
{
    private static BachelorEventBinding s_events = new();
    private static RequestLists s_requests = null!;

    extension(GLOBAL)
    {
        public static BachelorEventBinding BachelorEventBinding { get => s_events; internal set => s_events = value; }
        internal static RequestLists RequestLists { get => s_requests; set => s_requests = value; }

        // What is not hard to make or to catch:
        public static ItemDataCollection EasyGoods => s_requests.barangGampang;
        public static ItemDataCollection EasyFish => s_requests.ikanGampang;

        /// <summary>Things that a villager may wish for: each time another list.</summary>
        public static ItemDataCollection PickRequestCollection() => s_requests.Pick();

        /// <summary>The same for somebody who asks for the hardest that she may be asked for.</summary>
        public static ItemDataCollection PickTopRequestCollection() => s_requests.PickTop();
    }

    extension(SystemLocator)
    {
        public static RelationSystem RelationSystem => SystemLocator.Get<RelationSystem>()!;
    }
}
