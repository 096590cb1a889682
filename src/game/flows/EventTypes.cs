using core;
using cutscene;
using environment;
using gameEvent;
using item;
using online;
using save;
using userInterface;

namespace flows;

/// <summary>Every kind of event that <see cref="EVENT"/> carries. A new one is added here.</summary>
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
        /// <summary>Begins anew, with all of them and nobody who listens.</summary>
        public static void Create() => EVENT.Create(All);
    }
}
