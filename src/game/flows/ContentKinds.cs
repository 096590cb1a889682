/*
 * Builds the table by which the content store turns authored assets and text values into typed
 * objects. It is one extension method that chains calls on the store, keeps no state of its own,
 * and leaves the parsing and validating to functions of the types concerned. Booting calls it once
 * per start, before Load, and then waits for that task before it fetches GlobalData from the store
 * and creates the game systems. Loading runs on other threads while the boot screen is being
 * created, and Localization and ItemDatabase are set up only afterwards, so a parser or check used
 * during loading can't count on them.
 */
using actor;
using ads;
using asset;
using audio;
using chat;
using cutscene;
using dialog;
using economy;
using environment;
using item;
using localization;
using minigame;
using outfit;
using phone;
using player;
using quest;
using relation;
using rules;
using screens;
using time;
using tovarine.util;
using tutorial;

namespace flows;

/// <summary>
/// Registers everything that authors can write: each kind of asset with its folder, and a parser for each type of value that is
/// written as text. Add new ones here.
/// </summary>
public static class ContentKinds
{
    /// <summary>
    /// Returns the store from the end of the chain, so that Booting can call Load on it directly.
    /// Choice maps a word to a concrete class: "bachelor" among the actors gives a BachelorData,
    /// whose schedule is validated only because BachelorData has its own Check line. A new subclass
    /// of ActorData with a schedule therefore needs both an entry in the dictionary and a check.
    /// The folder "cutscenes" is registered twice, for CutsceneGraph and for CutsceneScript, so a
    /// rename has to change both lines. Value names no type, because the compiler infers it from
    /// what the function returns; changing a parser's return type also changes which type it is
    /// registered for.
    /// </summary>
    public static ContentStore AddKinds(this ContentStore content) => content
        .Kind<GlobalData>("catalogue")
        .Kind<LocaleStringGroup>("text")
        .Require<LocaleStringGroup>(ProgramTexts.Groups)
        .Check<LocaleStringGroup>(ProgramTexts.Validate)
        .Kind<LocalizeData>("labels")
        .Kind<Blackboard>("facts") // must precede all kinds with conditions
        .Kind<SoundLibrary>("sound")
        .Kind<SpriteLibrary>("icons")
        .Kind<CostumeData>("costumes", static costume => costume.id)
        .Kind<CostumePoint>("tastes")
        .Kind<Outfit>("outfits")
        .Kind<Gradient>("gradients")
        .Kind<ObjectLight>("light")
        .Kind<ObjectAnimations>("moves")
        .Check<ObjectAnimations>(ObjectAnimations.Validate)
        .Kind<Climate>("weather")
        .Kind<SceneData>("places", static place => place.id, SceneData.Prefix)
        .Check<SceneData>(PlaceValidator.Validate)
        .Kind<VillageMap>("map")
        .Kind<PresentNotes>("presents")
        .Kind<PosterConditions>("posters")
        .Kind<Soundscape>("ambience")
        .Check<Soundscape>(Soundscape.Validate)
        .Kind<ActivityData>("activities")
        .Check<ActivityData>(ActivityData.Validate)
        .Kind<ActorData>("actors", static person => person.id)
        .Choice<ActorData>(new Dictionary<string, Type>
        {
            ["player"] = typeof(PlayerData),
            ["villager"] = typeof(NPCData),
            ["bachelor"] = typeof(BachelorData),
            ["antagonist"] = typeof(AntagonistData),
        })
        .Check<NPCData>(ScheduleValidator.Validate) // subclasses don't inherit a check
        .Check<BachelorData>(ScheduleValidator.Validate)
        .Check<AntagonistData>(ScheduleValidator.Validate)
        .Kind<VoiceDialog>("voices")
        .Check<VoiceDialog>(DownloadableAsset.Validate)
        .Kind<CutsceneImageAsset>("photos")
        .Check<CutsceneImageAsset>(DownloadableAsset.Validate)
        .Script<DialogData>("talks", "talk", static name => new DialogGraph(name), DialogReader.Read)
        .Kind<Mood>("moods")
        .Kind<Gesture>("gestures")
        .Kind<Work>("jobs")
        .Kind<WorkShop>("workshops")
        .Kind<WorkData>("minigames/work")
        .Kind<RoomWindow>("minigames/windows")
        .Kind<QuestData>("quests", static quest => quest.id)
        .Choice<QuestData>(new Dictionary<string, Type>
        {
            ["visit"] = typeof(MoveSceneQuest),
            ["invitation"] = typeof(Invitation),
            ["appointment"] = typeof(AppointmentQuest),
            ["request"] = typeof(RequestItemQuest),
            ["demand"] = typeof(AntagonistQuest),
            ["scripted"] = typeof(ScriptedQuest),
        })
        .Check<Invitation>(QuestValidator.Validate)
        .Check<AppointmentQuest>(QuestValidator.Validate)
        .Check<RequestItemQuest>(QuestValidator.Validate)
        .Check<AntagonistQuest>(QuestValidator.Validate)
        .Check<ScriptedQuest>(QuestValidator.Validate)
        .Kind<RelationEventTimeline>("timelines")
        .Check<RelationEventTimeline>(RelationEventTimeline.Validate)
        .Script<ChatScript>("chats", "chat", static name => new ChatScript(name), ChatReader.Read)
        .Kind<CutsceneGraph>("cutscenes", static cutscene => cutscene.id)
        .Script<CutsceneScript>("cutscenes", "scene", static name => new CutsceneScript(name), CutsceneReader.Read)
        .Kind<ItemData>("items", static item => item.id)
        .Choice<ItemData>(ItemClasses.TypesByName)
        .Check<ItemData>(ItemData.Validate)
        .Kind<ItemDataCollection>("lists")
        .Kind<Shop>("shops")
        .Check<Shop>(Shop.Validate)
        .Kind<ActivitySetting>("trainings")
        .Kind<Recipe>("recipes", static recipe => recipe.id)
        .Check<Recipe>(Recipe.Validate)
        .Kind<RecipeCollection>("books")
        .Kind<CookingData>("minigames/cooking")
        .Kind<CraftingData>("minigames/crafting")
        .Kind<FishListContainer>("waters")
        .Check<FishListContainer>(FishListContainer.Validate)
        .Kind<FishingData>("fishing")
        .Kind<GardeningData>("gardening")
        .Kind<FirstStep>("tutorials")
        .Check<FirstStep>(FirstStep.Validate)
        .Value(GameScenes.Parse)
        .Value(static name => TypeOf.Parse<ViewFactories>(name).ToType()!)
        .Value(BilingualText.Parse)
        .Value(ChatGraph.Parse)
        .Value(Time.Parse)
        .Value(ActorSearcher.Parse)
        .Value(FactValue.Parse)
        .Value(MinMaxInt.Parse)
        .Value(RuleReader.Parse)
        .Value(ModifierReader.Parse)
        .Value(TimelineEvent.Parse)
        .Value(ScheduleEntry.Parse)
        .Value(GridSize.Parse)
        .Value(static folder => new WallPieces(folder))
        .Value(Role.Parse)
        .Value(Spot.Parse)
        .Value(Exit.Parse)
        .Value(StageProp.Parse)
        .Value(InitialWorldJson.Open);
}
