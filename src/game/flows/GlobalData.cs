using actor;
using asset;
using audio;
using core;
using cutscene;
using economy;
using environment;
using item;
using localization;
using minigame;
using phone;
using player;
using relation;
using rules;
using time;

namespace flows;

/// <summary>
/// The catalogue: which of all that authors have written plays a part of its own. It is the one file of
/// <c>content/catalogue</c>. What the game needs all of, such as every talk, simply stands in its folder.
/// </summary>
public sealed class GlobalData
{
    public required SceneReference mainMenuScene { get; init; }
    public required SceneReference loadingScene { get; init; }
    public required SceneReference cookingScene { get; init; }
    public required SceneReference craftingScene { get; init; }
    public required SceneReference fishingScene { get; init; }
    public required SceneReference workScene { get; init; }

    /// <summary>How long she sees at least that she is on her way: through a door, which she does thirty times a day.</summary>
    public required float doorSeconds { get; init; }

    /// <summary>The same on a ride and at night, when she has the time to read a tip.</summary>
    public required float rideSeconds { get; init; }

    public required SceneData rumahIbu { get; init; }
    public required SceneData rumahPlayer { get; init; }

    /// <summary>Where her husband is at home, when the other villagers go to where nobody sees them.</summary>
    public ActivityData? suamiActivity { get; init; }

    /// <summary>What she sees on the last evening before her wedding, also when she spends it in bed or at work.</summary>
    public CutsceneGraph? weddingEve { get; init; }

    public required Blackboard appBlackboardRef { get; init; }
    public required Blackboard sceneBlackboardRef { get; init; }
    public required Blackboard dayBlackboardRef { get; init; }

    public required PlayerData playerDataRef { get; init; }

    // Authors must give these, too, but the game can be played without them: in silence, for one.
    public required SoundLibrary soundLibrary { get; init; } = Activator.CreateInstance<SoundLibrary>();
    public required SpriteLibrary spriteLibraryRef { get; init; } = Activator.CreateInstance<SpriteLibrary>();
    public required LocalizeData localizationDataRef { get; init; } = Activator.CreateInstance<LocalizeData>();

    public required RecipeCollection cookingRecipeRef { get; init; } = [];
    public required RecipeCollection craftingRecipeRef { get; init; } = [];

    public required BachelorEventBinding bachelorEventBinding { get; init; } = new();

    public required RequestLists requests { get; init; } = Activator.CreateInstance<RequestLists>();

    public required PhonePrices phonePrices { get; init; } = Activator.CreateInstance<PhonePrices>();

    /// <summary>What stands on a price tag when a thing costs nothing.</summary>
    public required Wording free { get; init; }

    // What she means by a touch of the ground: see InputService.
    public required float tapSeconds { get; init; }
    public required float holdSeconds { get; init; }

    /// <summary>Throws when something is missing without which no game can begin.</summary>
    internal void RefuseGaps()
    {
        ArgumentNullException.ThrowIfNull(mainMenuScene);
        ArgumentNullException.ThrowIfNull(loadingScene);
        ArgumentNullException.ThrowIfNull(rumahIbu);
        ArgumentNullException.ThrowIfNull(appBlackboardRef);
        ArgumentNullException.ThrowIfNull(sceneBlackboardRef);
        ArgumentNullException.ThrowIfNull(dayBlackboardRef);
        ArgumentNullException.ThrowIfNull(playerDataRef);
        ArgumentNullException.ThrowIfNull(GLOBAL.People.Find(People.Player));
    }

    /// <summary>Gives each area what belongs to it.</summary>
    internal void HandOut()
    {
        (GLOBAL.MotherHouseScene, GLOBAL.PlayerHouseScene) = (rumahIbu, rumahPlayer);
        (GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard) = (appBlackboardRef, sceneBlackboardRef, dayBlackboardRef);
        GLOBAL.FishingScene = fishingScene;
        (GLOBAL.PlayerData, GLOBAL.HusbandAtHome) = (playerDataRef, suamiActivity);
        (GLOBAL.SoundLibrary, GLOBAL.SpriteLibrary) = (soundLibrary, spriteLibraryRef);
        (GLOBAL.LocalizeData, GLOBAL.Free) = (localizationDataRef, free);
        (GLOBAL.CookingRecipes, GLOBAL.CraftingRecipes) = (cookingRecipeRef, craftingRecipeRef);
        (GLOBAL.CookingScene, GLOBAL.CraftingScene) = (cookingScene, craftingScene);
        GLOBAL.WorkScene = workScene;
        GLOBAL.PhonePrices = phonePrices;
        (GLOBAL.BachelorEventBinding, GLOBAL.RequestLists) = (bachelorEventBinding, requests);
    }
}
