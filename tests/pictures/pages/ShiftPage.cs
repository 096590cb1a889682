using System.Collections;
using core;
using minigame;
using player;
using time;
using userInterface;

namespace pictures;

/// <summary>The mini-game for work, at a given moment.</summary>
/// <param name="job">Name of the job.</param>
/// <param name="energy">Energy at the start.</param>
/// <param name="hours">Hours of work before a rest.</param>
/// <param name="isTutorial">Whether it is a tutorial.</param>
/// <param name="from">Start of the shift.</param>
internal sealed class ShiftPage(string job, int energy = 80, float hours = 0, bool isTutorial = false, string from = "08:00") : Component
{
    // As in WorkMiniGameUI.
    private const float SecondsPerHour = 1.2f;

    protected override void OnCreate()
    {
        SystemLocator.GameClock.Set(Time.Parse(from), Date.DayOne);
        SystemLocator.StatSystem.Energy = energy;
        WorkMiniGameUI shift = Object.Add(new WorkMiniGameUI(Stage.Theme));
        Work work = Stage.Content.Get<Work>(job);
        if (isTutorial) shift.SetTutorial(work, isFirstShift: true, static _ => { });
        else shift.Set(work);
    }

    protected override void OnStart()
    {
        if (hours > 0) Run(Work());
    }

    private IEnumerator Work()
    {
        var button = (UIButton)Stage.Canvases.Find("work")!;
        button.Click();
        yield return Wait.Seconds(hours * SecondsPerHour);
        if (button.IsVisible) button.Click();
    }
}
