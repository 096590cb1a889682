using core;
using cutscene;
using environment;
using gameEvent;
using item;
using online;
using save;
using userInterface;

namespace flows;

/// <summary>All types of events that <see cref="EVENT"/> can raise. Add new ones here.</summary>
public static class EventTypes
{
    public static IReadOnlyList<Type> All { get; } =
    [
        typeof(BootProgressEvent),
        typeof(GameplayStartedEvent),
        typeof(AppPausedEvent),
        typeof(AppResumedEvent),
        typeof(SceneLeavingEvent),
        typeof(SceneChangeEvent),
        typeof(SceneEnteredEvent),
        typeof(AreaShownEvent),
        typeof(PlayerCellChangedEvent),
        typeof(CutscenePlayEvent),
        typeof(CutsceneCompleteEvent),

        typeof(ItemsObtainedEvent),
        typeof(RewardedAdRequestEvent),
        typeof(BannerRequestEvent),

        typeof(OpenUserFilePanelRequest),
        typeof(SaveGameRequest),
        typeof(LoadGameRequest),

        typeof(BusyOverlayRequest),
        typeof(ShowMessageRequest),
        typeof(AskQuestionRequest),
        typeof(InputTextRequest),
    ];

    extension(EVENT)
    {
        /// <summary>Resets the event system: it then has all event types and no listeners.</summary>
        public static void Create() => EVENT.Create(All);
    }
}
