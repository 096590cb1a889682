/*
 * Plays appointments from the agreement in the chat to the meeting, and checks when the bachelor
 * waits and what completes the quest. Tests accept an appointment, sleep or set the clock to a
 * certain hour, travel to the meeting place and look for him there. He is found among the active
 * persistent objects by name, and two bodies with the same name would make that search throw.
 */
using System.Numerics;
using core;
using cutscene;
using quest;
using time;
using EventHandler = pawn.EventHandler;
using static journeys.QuestSteps;
using static shared.ItemNames;

namespace journeys;

/// <summary>Appointments with bachelors, who wait for the player on a Sunday.</summary>
public sealed class AppointmentTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame().UnlockAllVillagers();

    public void Dispose() => _driver.Dispose();

    /// <summary>
    /// Saturday noon is a day too early. Ten past midnight is the right day already, so the date
    /// alone must not bring him.
    /// </summary>
    [Theory]
    [InlineData(Weekday.Sat, "12:00")]
    [InlineData(Weekday.Sun, "00:10")]
    public void Bachelor_does_not_wait_before_morning_of_agreed_Sunday(Weekday day, string hour)
    {
        AcceptAppointment("Indra Hangout1", "Indra");
        _driver.SleepUntil(Weekday.Sat, week: 2);
        // Sets the clock directly after sleeping until Saturday, because sleeping until Sunday
        // would skip the first minutes of that day.
        SystemLocator.GameClock.Set(Time.Parse(hour), DayOf(day, week: 2));
        _driver.FastTravelTo("Area 4");

        Assert.Null(FindWaiting("Indra"));
    }

    [Fact]
    public void Talk_with_waiting_bachelor_begins_date_and_completes_appointment()
    {
        QuestData appointment = AcceptAppointment("Indra Hangout1", "Indra");
        _driver.SleepUntil(Weekday.Sun, week: 2).FastTravelTo("Area 4");
        Assert.Null(GameDriver.Villager("Indra").Scene); // the appointment replaces the usual schedule

        // Calls the click handler itself, so she may first have to walk to him. The dialog is read
        // only when she stands.
        FindWaiting("Indra")!.Get<EventHandler>()!.Click();
        _driver.WaitUntilStanding();
        Assert.StartsWith("Kamu datang.", _driver.ReadDialog()); // "You came."

        // The quest is completed while the cutscene still has to be played to its end. Only after
        // that must he be gone.
        _driver.WaitUntil(() => SystemLocator.QuestSystem.IsCompleted(appointment)).PlayCutscene();
        Assert.Null(FindWaiting("Indra"));
    }

    [Fact]
    public void Waiting_bachelor_comments_on_gift()
    {
        AcceptAppointment("Indra Hangout1", "Indra");
        _driver.SleepUntil(Weekday.Sun, week: 2).FastTravelTo("Area 4");
        Vector2 indra = FindWaiting("Indra")!.Position2D;

        _driver.AddToBag(WateringCan).StandBeside(indra, distance: 4).Wait(seconds: 1);
        // Dropped 3 units above his position, on the body. She stands 4 units away, near enough to
        // hand it over.
        _driver.Drag(_driver.BarSlotOf(WateringCan), indra + new Vector2(0, 3));
        Assert.NotEmpty(_driver.ReadDialog());
    }

    [Theory]
    [InlineData("17:00", true)]
    [InlineData("19:30", false)]
    public void Bachelor_waits_only_until_agreed_hour(string hour, bool isWaiting)
    {
        AcceptAppointment("Azril Hangout2", "Azril");
        _driver.SleepUntil(Weekday.Sun, week: 2).SetTime(hour).FastTravelTo("Area 4");
        Assert.Equal(isWaiting, FindWaiting("Azril") is not null);
    }

    [Fact]
    public void Other_cutscene_does_not_complete_appointment()
    {
        QuestData appointment = AcceptAppointment("Azril Hangout2", "Azril");
        _driver.SleepUntil(Weekday.Sun, week: 2).SetTime("17:00").FastTravelTo("Area 4");
        // He is waiting at this hour, so the appointment could be completed. Starting an unrelated
        // cutscene must not count as the meeting.
        SystemLocator.CutsceneSystem.DirectPlay(_driver.Stage.Content.Get<CutsceneGraph>("Cermin"));
        _driver.WaitUntil(static () => SystemLocator.CutsceneSystem.IsPlaying);
        Assert.False(SystemLocator.QuestSystem.IsCompleted(appointment));
    }

    private QuestData AcceptAppointment(string quest, string bachelor)
    {
        QuestData appointment = _driver.StartQuest(quest);
        // The quest alone is not enough: the first answer in the chat agrees to the appointment.
        _driver.AnswerChat(GameDriver.Villager(bachelor), FirstAnswer);
        return appointment;
    }

    /// <summary>The bachelor who waits in the current place, or null.</summary>
    private SceneObject? FindWaiting(string bachelor) =>
        _driver.Stage.Persistent.Roots.SingleOrDefault(body => body.Name == bachelor && body.IsActive);
}
