using chat;
using core;
using cutscene;
using environment;
using time;

namespace quest;

/// <summary>A date: a bachelor waits for the player character on a Sunday, and again every week until she comes.</summary>
public sealed class AppointmentQuest : QuestData
{
    public const DayPhaseMask AnyTime = DayPhaseMask.Morning | DayPhaseMask.Noon | DayPhaseMask.Afternoon | DayPhaseMask.Evening;

    public required SceneData scene { get; init; }

    /// <summary>Times of day at which the bachelor waits.</summary>
    public DayPhaseMask dayTime { get; init; } = AnyTime;

    /// <summary>Name of a spot in the place. By default, the villager's usual spot there.</summary>
    public string? spot { get; init; }

    /// <summary>Cutscene that plays when the two meet.</summary>
    public required CutsceneGraph cutsceneToPlay { get; init; }

    internal PlaceSpot? Spot => scene.layout?.FindSpot(spot ?? holderData?.name ?? "");

    /// <summary>Cancels the date for good. The villager sends a message with what he wanted to say there.</summary>
    public void CancelForGood()
    {
        QuestSystem quests = SystemLocator.QuestSystem;
        quests.ResetQuest(this); // also withdraws an unanswered question
        quests.MarkCompleted(this); // so that it never starts again
        SystemLocator.ChatSystem.Find(this, ChatReason.Fail)?.RegisterToPlay();
    }

    /// <summary>
    /// Tells the villager that the player character won't come this Sunday, so that he doesn't complain about it afterwards.
    /// </summary>
    public void Excuse()
    {
        IEnumerable<AppointmentQuestInstance> dates = SystemLocator.QuestSystem.ActiveQuests.OfType<AppointmentQuestInstance>();
        dates.FirstOrDefault(date => date.Data == this)?.Excuse();
    }

    public override IQuestInstance CreateInstance() => new AppointmentQuestInstance(this);
}
