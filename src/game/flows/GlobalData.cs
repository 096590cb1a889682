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
/// Assets with a special role in the game, such as the main menu or the first home. Read from the only file in
/// <c>content/catalogue</c>. Assets of which the game simply uses all, such as dialogues, are not listed here.
/// </summary>
public sealed class GlobalData
{
    public required SceneReference mainMenuScene { get; init; }
    public required SceneReference loadingScene { get; init; }
    public required SceneReference cookingScene { get; init; }
    public required SceneReference craftingScene { get; init; }
    public required SceneReference fishingScene { get; init; }
    public required SceneReference workScene { get; init; }

    /// <summary>
    /// Shortest time of the loading screen when the player goes through a door: short, as that happens about thirty times a day.
    /// </summary>
    public required float doorSeconds { get; init; }

    /// <summary>Shortest time of the loading screen on a ride and at night, long enough to read a tip.</summary>
    public required float rideSeconds { get; init; }

    /// <summary>Mother's house, where a new game begins.</summary>
    public required SceneData rumahIbu { get; init; }

    /// <summary>The house that the player can buy.</summary>
    public required SceneData rumahPlayer { get; init; }

    /// <summary>Activity of the husband and his family while they are at home. Other villagers are not visible at home.</summary>
    public ActivityData? suamiActivity { get; init; }

    /// <summary>
    /// Cutscene on the evening before the wedding. If the player character is in bed or at work then, it plays at night.
    /// </summary>
    public CutsceneGraph? weddingEve { get; init; }

    public required Blackboard appBlackboardRef { get; init; }
    public required Blackboard sceneBlackboardRef { get; init; }
    public required Blackboard dayBlackboardRef { get; init; }

    public required PlayerData playerDataRef { get; init; }

    // Required in the content, but with fallbacks: without sounds, for example, the game can still be played.
    public required SoundLibrary soundLibrary { get; init; } = Activator.CreateInstance<SoundLibrary>();
    public required SpriteLibrary spriteLibraryRef { get; init; } = Activator.CreateInstance<SpriteLibrary>();
    public required LocalizeData localizationDataRef { get; init; } = Activator.CreateInstance<LocalizeData>();

    public required RecipeCollection cookingRecipeRef { get; init; } = [];
    public required RecipeCollection craftingRecipeRef { get; init; } = [];

    public required BachelorEventBinding bachelorEventBinding { get; init; } = new();

    public required RequestLists requests { get; init; } = Activator.CreateInstance<RequestLists>();

    public required PhonePrices phonePrices { get; init; } = Activator.CreateInstance<PhonePrices>();

    /// <summary>Price tag of an item that costs nothing.</summary>
    public required BilingualText free { get; init; }

    // Time limits for a tap and a hold on the ground, in seconds. See InputService.
    public required float tapSeconds { get; init; }
    public required float holdSeconds { get; init; }

    /// <summary>Throws if an asset is missing without which no game can start.</summary>
    internal void ThrowIfIncomplete()
    {
        ArgumentNullException.ThrowIfNull(mainMenuScene);
        ArgumentNullException.ThrowIfNull(loadingScene);
        ArgumentNullException.ThrowIfNull(rumahIbu);
        ArgumentNullException.ThrowIfNull(appBlackboardRef);
        ArgumentNullException.ThrowIfNull(sceneBlackboardRef);
        ArgumentNullException.ThrowIfNull(dayBlackboardRef);
        ArgumentNullException.ThrowIfNull(playerDataRef);
        ArgumentNullException.ThrowIfNull(GLOBAL.PersonPictures.Find(PersonPictures.Player));
    }

    /// <summary>Passes the assets to the areas that use them.</summary>
    internal void AssignGlobals()
    {
        GLOBAL.MotherHouseScene = rumahIbu;
        GLOBAL.PlayerHouseScene = rumahPlayer;
        GLOBAL.CookingScene = cookingScene;
        GLOBAL.CraftingScene = craftingScene;
        GLOBAL.FishingScene = fishingScene;
        GLOBAL.WorkScene = workScene;
        GLOBAL.AppBlackboard = appBlackboardRef;
        GLOBAL.SceneBlackboard = sceneBlackboardRef;
        GLOBAL.DayBlackboard = dayBlackboardRef;
        GLOBAL.PlayerData = playerDataRef;
        GLOBAL.HusbandHomeActivity = suamiActivity;
        GLOBAL.BachelorEventBinding = bachelorEventBinding;
        GLOBAL.RequestLists = requests;
        GLOBAL.CookingRecipes = cookingRecipeRef;
        GLOBAL.CraftingRecipes = craftingRecipeRef;
        GLOBAL.SoundLibrary = soundLibrary;
        GLOBAL.SpriteLibrary = spriteLibraryRef;
        GLOBAL.LocalizeData = localizationDataRef;
        GLOBAL.PhonePrices = phonePrices;
        GLOBAL.Free = free;
    }
}
