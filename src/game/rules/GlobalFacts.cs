using core;

namespace rules;

/// <summary>Access to the three blackboards through <see cref="GLOBAL"/>.</summary>
public static class GlobalFacts
{
    private static Blackboard s_app = null!;
    private static Blackboard s_scene = null!;
    private static Blackboard s_day = null!;

    extension(GLOBAL)
    {
        /// <summary>Facts that last for the whole game.</summary>
        public static Blackboard AppBlackboard { get => s_app; internal set => s_app = value; }

        /// <summary>Facts that last until the player leaves the place.</summary>
        public static Blackboard SceneBlackboard { get => s_scene; internal set => s_scene = value; }

        /// <summary>Facts that last until the next morning.</summary>
        public static Blackboard DayBlackboard { get => s_day; internal set => s_day = value; }
    }
}
