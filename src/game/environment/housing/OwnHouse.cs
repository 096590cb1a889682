using core;
using rules;

namespace environment;

/// <summary>The house that the player can buy.</summary>
public static class OwnHouse
{
    /// <summary>Whether the facts say that the player owns the house. They may say so even if the rest of a save doesn't.</summary>
    public static bool IsOwnedInStory => DebugSwitches.ForceOwnHouse || StoryFacts.OwnsHouse.Encounter > 0;

    /// <summary>Makes the house the player's home, and unlocks it and the places next to it.</summary>
    public static void MoveIn()
    {
        SceneData house = GLOBAL.PlayerHouseScene;
        GLOBAL.HaveHouse = true;
        GLOBAL.HomeScene = house;
        StoryFacts.OwnsHouse.Encounter = 1;
        SystemLocator.EnvironmentSystem.Unlock(house);
        foreach (PlaceDoor door in house.doors) SystemLocator.EnvironmentSystem.Unlock(door.to); // the street and the garden
    }
}
