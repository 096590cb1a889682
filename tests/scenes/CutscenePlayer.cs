using core;
using cutscene;

namespace scenes;

/// <summary>Plays cutscenes as a player would: turns pages, picks the first answers, and completes all tasks.</summary>
internal sealed class CutscenePlayer(GameDriver driver)
{
    private readonly TutorialPlayer _tutorialPlayer = new(driver.Stage, () => driver.Wait(seconds: 1 / 60f));

    /// <summary>Called before each move.</summary>
    public Action? BeforeMove { get; init; }

    /// <inheritdoc cref="TutorialPlayer.OnlyTaps"/>
    public bool OnlyTaps { set => _tutorialPlayer.OnlyTaps = value; }

    /// <summary>Waits until the cutscene begins, and plays it to its end.</summary>
    public void Play(CutsceneGraph cutscene)
    {
        CutsceneSystem cutscenes = SystemLocator.CutsceneSystem;
        driver.WaitUntil(() => cutscenes.Playback?.Cutscene == cutscene);
        while (cutscenes.IsPlaying)
        {
            BeforeMove?.Invoke();
            if (!_tutorialPlayer.MakeMove()) driver.PressKeys(Key.D1, Key.Enter);
            driver.Wait(seconds: 0.4f);
        }
        Assert.True(cutscenes.IsComplete(cutscene));
    }
}
