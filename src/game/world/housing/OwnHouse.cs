using core;
using rules;

namespace environment;

/// <summary>The house that she may buy one day.</summary>
public static class OwnHouse
{
    /// <summary>The story may say so where the rest of a save does not.</summary>
    public static bool IsKnownToStory => DebugSwitches.ForceOwnHouse || Known is { Encounter: > 0 };

    private static Fact? Known => GLOBAL.AppBlackboard["Rumah"];

    /// <summary>It is hers. It is open to her, and from now on she wakes there.</summary>
    public static void MoveIn()
    {
        SceneData house = GLOBAL.PlayerHouseScene;
        GLOBAL.HaveHouse = true;
        GLOBAL.HomeScene = house;
        Known?.Encounter = 1;
        SystemLocator.EnvironmentSystem.Unlock(house);
        foreach (PlaceDoor door in house.doors) SystemLocator.EnvironmentSystem.Unlock(door.to); // its street, and the garden
    }
}
