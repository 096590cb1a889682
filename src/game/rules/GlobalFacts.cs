using core;

namespace rules;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalFacts
{
    private static Blackboard s_app = null!;
    private static Blackboard s_scene = null!;
    private static Blackboard s_day = null!;

    extension(GLOBAL)
    {
        /// <summary>What is remembered for a whole game.</summary>
        public static Blackboard AppBlackboard { get => s_app; internal set => s_app = value; }

        /// <summary>What is remembered until she leaves the place.</summary>
        public static Blackboard SceneBlackboard { get => s_scene; internal set => s_scene = value; }

        /// <summary>What is remembered until the next morning.</summary>
        public static Blackboard DayBlackboard { get => s_day; internal set => s_day = value; }
    }
}
