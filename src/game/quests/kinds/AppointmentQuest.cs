using chat;
using core;
using cutscene;
using environment;
using time;

namespace quest;

/// <summary>Somebody waits for her on a Sunday. If she does not come, he is there again a week later.</summary>
public sealed class AppointmentQuest : QuestData
{
    public const DayPhaseMask AnyTime = DayPhaseMask.Morning | DayPhaseMask.Noon | DayPhaseMask.Afternoon | DayPhaseMask.Evening;

    public required SceneData scene { get; init; }

    /// <summary>At which times of the day he is there.</summary>
    public DayPhaseMask dayTime { get; init; } = AnyTime;

    /// <summary>A spot of the place. Without one he waits where he usually stands there.</summary>
    public string? spot { get; init; }

    /// <summary>What happens when she comes.</summary>
    public required CutsceneGraph cutsceneToPlay { get; init; }

    internal PlaceSpot? Spot => scene.layout?.FindMark(spot ?? holderData?.name ?? "");

    /// <summary>She does not come. He writes what he wanted to say, and does not ask again.</summary>
    public void LetPass()
    {
        QuestSystem quests = SystemLocator.QuestSystem;
        quests.ResetQuest(this); // and with it his question, if she has never answered it
        quests.SetComplete(this);
        SystemLocator.ChatSystem.Find(this, "fail")?.RegisterToPlay();
    }

    /// <summary>She has told him that she cannot come on this Sunday: he does not wait in vain.</summary>
    public void Excuse()
    {
        IEnumerable<AppointmentQuestInstance> dates = SystemLocator.QuestSystem.ActiveQuests.OfType<AppointmentQuestInstance>();
        dates.FirstOrDefault(date => date.Data == this)?.Excuse();
    }

    public override IQuestInstance CreateInstance() => new AppointmentQuestInstance(this);
}
