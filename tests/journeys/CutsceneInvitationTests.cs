using core;
using cutscene;
using quest;
using time;

namespace journeys;

/// <summary>Cutscenes that wait for the player at a certain hour, and the invitations to them.</summary>
public sealed class CutsceneInvitationTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame().UnlockAllVillagers();

    public void Dispose() => _driver.Dispose();

    [Theory]
    [InlineData("16:58")]
    [InlineData("16:59")] // starts less than a minute later
    public void Cutscene_starts_for_player_who_arrives_too_early(string arrival)
    {
        CutsceneGraph cutscene = Register("Indra Conflict1"); // starts at 17:00
        _driver.FastTravelTo("Area 1").SetTime(arrival).FastTravelTo("Rumah Ibu");

        _driver.PlayCutscene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(cutscene));
    }

    /// <summary>Pak Broto invites the player to a cutscene one day after it has become available, from noon on.</summary>
    [Theory]
    [InlineData(0, "13:00", false)] // the player may find it alone
    [InlineData(1, "11:00", false)]
    [InlineData(1, "12:00", true)]
    [InlineData(2, "09:00", true)]
    [InlineData(1, "12:00", true, 1)] // postponed until today: a reminder
    public void Invitation_comes_a_day_later_at_noon_or_as_soon_as_player_is_up(
        int days, string hour, bool isInvited, int? postponedDays = null)
    {
        CutsceneGraph cutscene = Register("Indra Jadian");
        if (postponedDays is { } pauseDays) SystemLocator.CutsceneSystem.Postpone(cutscene, pauseDays);
        _driver.Wait(seconds: 2);

        SystemLocator.GameClock.Set(Time.Parse(hour), Date.FromDayOfStory(Date.Now.GetDayOfStory() + days));
        _driver.Wait(seconds: 2);
        Assert.Equal(isInvited, SystemLocator.QuestSystem.IsActiveOrDone(_driver.Stage.Content.Get<QuestData>("Bangku di Tepi Kali")));
    }

    [Fact]
    public void Invitations_come_one_at_a_time()
    {
        RegisterSomeDaysAgo("Indra Jadian", "Reza Jadian");
        Assert.Single(WaitForInvitations());

        _driver.SetTime("15:00");
        Assert.Equal(2, WaitForInvitations().Length);
    }

    [Fact]
    public void Invitation_ends_when_its_cutscene_is_withdrawn()
    {
        CutsceneGraph cutscene = RegisterSomeDaysAgo("Indra Jadian").Single();
        Assert.Equal([cutscene], WaitForInvitations());

        SystemLocator.CutsceneSystem.Unregister(cutscene);
        _driver.SetTime("13:05");
        Assert.Empty(WaitForInvitations());
    }

    /// <summary>Makes cutscenes available, and skips some days, so invitations to them are due.</summary>
    private CutsceneGraph[] RegisterSomeDaysAgo(params string[] names)
    {
        CutsceneGraph[] cutscenes = [.. names.Select(Register)];
        _driver.Wait(seconds: 2);
        SystemLocator.GameClock.Set(Time.Parse("13:00"), Date.FromDayOfStory(Date.Now.GetDayOfStory() + 5));
        return cutscenes;
    }

    /// <summary>Waits for new invitations, and returns the cutscenes of all.</summary>
    private CutsceneGraph?[] WaitForInvitations()
    {
        _driver.Wait(seconds: 2);
        return [.. SystemLocator.QuestSystem.ActiveQuests.Select(static quest => (quest.Data as Invitation)?.scene)];
    }

    /// <summary>Makes a cutscene available, as a quest or dialogue does.</summary>
    private CutsceneGraph Register(string name)
    {
        CutsceneGraph cutscene = _driver.EnableRegisteredCutscenes().Stage.Content.Get<CutsceneGraph>(name);
        SystemLocator.CutsceneSystem.RegisterToPlay(cutscene);
        return cutscene;
    }
}
