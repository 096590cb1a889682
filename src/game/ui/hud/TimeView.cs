/*
 * Refresh fills the card from the game clock, once when built and, between Follow and Leave, on
 * every TimeChanged.
 */
using core;
using gameEvent;
using time;

namespace userInterface;

/// <summary>The village clock on the screen: it turns a page whenever a minute has passed.</summary>
public sealed class TimeView : DayCard
{
    /// <summary>
    /// Indexed by the number of the DayPhase, so the order must match it; each word also ends a
    /// picture's name.
    /// </summary>
    private static readonly string[] Skies = ["morning", "noon", "evening", "night"];

    public TimeView(Kit kit) : base(kit) => Refresh();

    public void Follow()
    {
        // Catches up on changes missed while it was not listening.
        Refresh();
        GameEvents.TimeChanged += Refresh;
    }

    public void Leave() => GameEvents.TimeChanged -= Refresh;

    private void Refresh()
    {
        Date today = time.Date.Now;
        DayPhase phase = GLOBAL.CurrentTime.DayTime();
        Time = GLOBAL.CurrentTime.ToString();
        Date = $"{today.GetWeekday().GetWeekdayLabel()}, {today.date} {today.month} {today.year}";
        ShowPhase(Skies[(int)phase], phase.GetDayPhaseLabel());
    }
}
