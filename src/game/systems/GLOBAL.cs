using actor;
using asset;
using audio;
using cutscene;
using item;
using localization;
using online;
using quest;
using relation;
using rules;
using time;
using tovarine.util;

namespace core;

/// <summary>
/// What nearly every part of the game wants to know: the catalogue and what stands in it, where she is, what time it is.
/// It is there from the boot on: see <see cref="Booting"/>.
/// </summary>
public static class GLOBAL
{
    public static GlobalData GlobalData { get; internal set; } = null!;
    public static Blackboard AppBlackboard => GlobalData.appBlackboardRef;
    public static Blackboard SceneBlackboard => GlobalData.sceneBlackboardRef;
    public static Blackboard DayBlackboard => GlobalData.dayBlackboardRef;
    public static SoundLibrary SoundLibrary => GlobalData.soundLibrary;
    public static SpriteLibrary SpriteLibrary => GlobalData.spriteLibraryRef;
    public static LocalizeData LocalizeData => GlobalData.localizationDataRef;
    public static RecipeCollection CookingRecipes => GlobalData.cookingRecipeRef;
    public static RecipeCollection CraftingRecipes => GlobalData.craftingRecipeRef;

    /// <summary>Draws everybody in the village.</summary>
    public static People People { get; internal set; } = null!;

    public static APP App { get; internal set; } = null!;

    /// <summary>Holds whatever outlives a change of place.</summary>
    public static Scene PersistentScene => Stage.Current.Persistent;

    public static bool InMainMenu { get; internal set; }
    public static SceneData CurrentScene { get; internal set; } = SceneData.Empty;
    public static SceneData PreviousScene { get; internal set; } = SceneData.Empty;

    /// <summary>Where she sleeps: her mother's house, until she has her own.</summary>
    public static SceneData HomeScene { get; internal set; } = SceneData.Empty;
    public static SceneData MotherHouseScene => GlobalData.rumahIbu;
    public static SceneData PlayerHouseScene => GlobalData.rumahPlayer;

    // Who lives here, as authors wrote them down. What becomes of them in play is known by the ActorSystem.
    public static PlayerData PlayerData => GlobalData.playerDataRef;
    public static IReadOnlyList<ActorData> AllActors => Stage.Current.Content.All<ActorData>();
    public static IReadOnlyList<BachelorData> Bachelors => Stage.Current.Content.All<BachelorData>();
    public static IReadOnlyList<AntagonistData> Antagonists => Stage.Current.Content.All<AntagonistData>();
    public static IReadOnlyList<NPCData> Npcs => [.. Stage.Current.Content.All<NPCData>().Where(static person => person is not (BachelorData or AntagonistData))];

    public static BachelorEventBinding BachelorEventBinding => GlobalData.bachelorEventBinding;

    public static IPlayerActor Player { get; internal set; } = null!;
    public static bool HaveHouse { get; internal set; }
    public static bool IsMarried => Husband is not null;
    public static BachelorData? Husband { get; internal set; }

    /// <summary>She may use the library.</summary>
    public static bool LibraryMember { get; internal set; }

    /// <summary>How fast she walks when nothing hurries or holds her.</summary>
    public static float DefaultWalkSpeed => 210;

    public static CameraRig CameraRig { get; internal set; } = null!;

    /// <summary>The camera that shows the world now.</summary>
    public static Camera? Camera => Stage.Current.World.Camera;

    // Written by the game clock alone.
    public static Time CurrentTime { get; internal set; }
    public static int CurrentDay { get; internal set; } = 1;
    public static Month CurrentMonth { get; internal set; }
    public static int CurrentYear { get; internal set; } = 1;
    public static DayPhase CurrentDayPhase => CurrentTime.Phase();

    // Both by the clock of the real world: the server's, or this computer's when no answer came.
    public static DateTime LastServerTime { get; internal set; }
    public static DateTime LastSaveTime { get; internal set; } = NeverSaved;

    /// <summary>The time of the last save, for a game that has none.</summary>
    public static DateTime NeverSaved => new(2000, 1, 1);

    /// <summary>Whose game this is.</summary>
    public static string UserId => SystemRegistry.UserId;

    /// <summary>Whoever keeps her saves can be reached. Inside the program that is always so.</summary>
    public static bool IsOnline => !DebugSwitches.ForceOffline && (WebServices.Endpoints.IsLocal || Stage.Current.Machine.HasNetwork());

    /// <summary>Forgets the last game. Another one begins, or she goes back to the main menu.</summary>
    public static void ResetForNewGame()
    {
        CurrentScene = PreviousScene = SceneData.Empty;
        HomeScene = MotherHouseScene;
        Player.Locomotion?.Speed = DefaultWalkSpeed;
        AppBlackboard.Reset();
        SceneBlackboard.Reset();
        DayBlackboard.Reset();
        foreach (CutsceneGraph scene in Stage.Current.Content.All<CutsceneGraph>()) scene.Reset();
        foreach (QuestData quest in Stage.Current.Content.All<QuestData>()) quest.Reset();
        LastSaveTime = NeverSaved;
        InMainMenu = LibraryMember = false;
        HaveHouse = false;
        Husband = null;
    }

    /// <summary>Things that a villager may wish for: each time another list. The further her romance is, the more there are, and the harder ones.</summary>
    public static ItemDataCollection PickRequestCollection()
    {
        ItemDataCollection[] lists = [.. EasyRequests, .. HarderRequests().SelectMany(static more => more)];
        return lists.RandomItem();
    }

    /// <summary>The same for somebody who asks for the hardest that she may be asked for.</summary>
    public static ItemDataCollection PickTopRequestCollection() => HarderRequests().FirstOrDefault(EasyRequests).RandomItem();

    private static ItemDataCollection[] EasyRequests => [GlobalData.makananAwalRef, GlobalData.barangAwalRef];

    /// <summary>What each step adds that she has taken with the man who is fondest of her, the last one first.</summary>
    private static IEnumerable<ItemDataCollection[]> HarderRequests()
    {
        if (SystemLocator.RelationSystem.Ranking.At(0)?.Data is not BachelorData man) yield break;

        bool HasHad(BachelorEventKind step) => BachelorEventBinding.Get(man, step) is { isComplete: true };
        if (HasHad(BachelorEventKind.Dating)) yield return [GlobalData.ikanSusahRef, GlobalData.makananSusahRef, GlobalData.barangSedangRef];
        if (HasHad(BachelorEventKind.Jadian)) yield return [GlobalData.ikanSedangRef, GlobalData.makananSedangRef, GlobalData.barangGampangRef];
        if (HasHad(BachelorEventKind.Crush)) yield return [GlobalData.hasilKebunRef, GlobalData.ikanGampangRef, GlobalData.makananGampangRef];
    }
}
