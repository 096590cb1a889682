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
/// The map of the game: every system, in the order in which they start where their priorities are equal. A new one is
/// added here. The summary of each says what its area does, and where to read on; time is told by the <see cref="GameClock"/>.
/// What any area may use lies in <c>foundation/</c>; <c>tovarine</c> is our toolbox there. A tool that nothing in the game calls,
/// there or elsewhere, is no leftover: it is for callers outside of the game, and stays.
/// </summary>
public static class GameSystems
{
    public static IReadOnlyList<IGameSystem> CreateAll() =>
    [
        new AudioSystem(),
        ViewTemplates.CreateSystem(),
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
