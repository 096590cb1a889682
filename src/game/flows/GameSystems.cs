using actor;
using ads;
using asset;
using audio;
using chat;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using item;
using online;
using outfit;
using phone;
using player;
using quest;
using relation;
using save;
using screens;
using time;
using tutorial;

namespace flows;

/// <summary>
/// All systems of the game, in the order in which they start if their priorities are equal. Add new ones here. To find your way
/// in the code, read the summary of each system: it describes its area. The time of day has no system, but a
/// <see cref="GameClock"/>. Code for all areas is in <c>foundation/</c>.
/// </summary>
public static class GameSystems
{
    public static IReadOnlyList<IGameSystem> CreateAll() =>
    [
        new AudioSystem(),
        ViewFactories.CreateSystem(),
        new MenuNotificationState(),
        new CloudAccountSystem(),
        new AssetHubSystem(),
        new StatSystem(),
        new SkillSystem(),
        new EconomySystem(),
        new CostumeSystem(),
        new InventorySystem(),
        new ActorSystem(),
        new ShopPanels(),
        new ActivityPanels(),
        new EnvironmentSystem(),
        new RelationSystem(),
        new DialogSystem(),
        new CutsceneSystem(),
        new ChatSystem(),
        new QuestSystem(),
        new OnlineServerTime(),
        new AdSystem(new OfflineAdsProcessor(Stage.Current)),
        new DailyRewardSystem(),
        new PlayerSystem(),
        new WorkPanels(),
        new FirstSteps(),
        new AdviceSystem(),
    ];
}
