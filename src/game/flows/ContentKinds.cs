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
    public static ContentStore AddKinds(this ContentStore content) => content
        .Kind<GlobalData>("catalogue")
        .Kind<LocaleStringGroup>("text")
        .Need<LocaleStringGroup>(ProgramTexts.Groups)
        .Rule<LocaleStringGroup>(ProgramTexts.FaultsOf)
        .Kind<LocalizeData>("labels")
        .Kind<Blackboard>("facts") // must precede all kinds with conditions
        .Kind<SoundLibrary>("sound")
        .Kind<SpriteLibrary>("icons")
        .Kind<CostumeData>("costumes", static costume => costume.id)
        .Kind<CostumePoint>("tastes")
        .Kind<Outfit>("outfits")
        .Kind<Gradient>("gradients")
        .Kind<ThingLight>("light")
        .Kind<ThingMoves>("moves")
        .Rule<ThingMoves>(ThingMoves.FaultsOf)
        .Kind<Climate>("weather")
        .Kind<SceneData>("places", static place => place.id, SceneData.Prefix)
        .Rule<SceneData>(PlaceCheck.FaultsOf)
        .Kind<VillageMap>("map")
        .Kind<PresentNotes>("presents")
        .Kind<Poster>("posters")
        .Kind<Soundscape>("ambience")
        .Rule<Soundscape>(Soundscape.FaultsOf)
        .Kind<ActivityData>("activities")
        .Rule<ActivityData>(ActivityData.FaultsOf)
        .Kind<ActorData>("actors", static person => person.id)
        .Choice<ActorData>(new Dictionary<string, Type>
        {
            ["player"] = typeof(PlayerData),
            ["villager"] = typeof(NPCData),
            ["bachelor"] = typeof(BachelorData),
            ["antagonist"] = typeof(AntagonistData),
        })
        .Rule<NPCData>(WeekCheck.FaultsOf)
        .Rule<BachelorData>(WeekCheck.FaultsOf)
        .Rule<AntagonistData>(WeekCheck.FaultsOf)
        .Kind<VoiceDialog>("voices")
        .Rule<VoiceDialog>(DownloadableAsset.FaultsOf)
        .Kind<CutsceneImageAsset>("photos")
        .Rule<CutsceneImageAsset>(DownloadableAsset.FaultsOf)
        .Script<DialogData>("talks", "talk", static name => new DialogGraph(name), TalkReader.Read)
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
        .Rule<Invitation>(QuestCheck.FaultsOf)
        .Rule<AppointmentQuest>(QuestCheck.FaultsOf)
        .Rule<RequestItemQuest>(QuestCheck.FaultsOf)
        .Rule<AntagonistQuest>(QuestCheck.FaultsOf)
        .Rule<ScriptedQuest>(QuestCheck.FaultsOf)
        .Kind<RelationEventTimeline>("timelines")
        .Rule<RelationEventTimeline>(RelationEventTimeline.FaultsOf)
        .Script<ChatScript>("chats", "chat", static name => new ChatScript(name), ChatReader.Read)
        .Kind<CutsceneGraph>("cutscenes", static scene => scene.id)
        .Script<CutsceneScript>("cutscenes", "scene", static name => new CutsceneScript(name), SceneReader.Read)
        .Kind<ItemData>("items", static item => item.id)
        .Choice<ItemData>(ItemClasses.Words)
        .Rule<ItemData>(ItemData.FaultsOf)
        .Kind<ItemDataCollection>("lists")
        .Kind<Shop>("shops")
        .Rule<Shop>(Shop.FaultsOf)
        .Kind<ActivitySetting>("trainings")
        .Kind<Recipe>("recipes", static recipe => recipe.id)
        .Rule<Recipe>(Recipe.FaultsOf)
        .Kind<RecipeCollection>("books")
        .Kind<CookingData>("minigames/cooking")
        .Kind<CraftingData>("minigames/crafting")
        .Kind<FishListContainer>("waters")
        .Rule<FishListContainer>(FishListContainer.FaultsOf)
        .Kind<FishingData>("fishing")
        .Kind<GardeningData>("gardening")
        .Kind<FirstStep>("tutorials")
        .Rule<FirstStep>(FirstStep.FaultsOf)
        .Value(GameScenes.Parse)
        .Value(static name => TypeOf.Parse<ViewTemplates>(name).ToType()!)
        .Value(Wording.Parse)
        .Value(ChatGraph.Parse)
        .Value(Time.Parse)
        .Value(ActorSearcher.Parse)
        .Value(FactValue.Parse)
        .Value(MinMaxInt.Parse)
        .Value(RuleWords.Parse)
        .Value(ModifierWords.Parse)
        .Value(TimelineEvent.Parse)
        .Value(ScheduleEntry.Parse)
        .Value(GridSize.Parse)
        .Value(static folder => new WallPieces(folder))
        .Value(Role.Parse)
        .Value(Spot.Parse)
        .Value(Exit.Parse)
        .Value(StageProp.Parse)
        .Value(WorldText.Open);
}
