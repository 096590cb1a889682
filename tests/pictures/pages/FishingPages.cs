/*
 * Starts the fishing mini-game with a given water, rod, hour and weather, and plays it by holding
 * or releasing the space key. StartFishing loads the game and waits until it has begun. Play then
 * calls Pull frame by frame until the bar meets the page's condition. The keyboard, the weather
 * and the loaded game outlive a single page, so StartFishing sets rain and key anew, while the
 * hint pages rely on what is left from the page before.
 */
using core;
using minigame;

namespace pictures;

/// <summary>The fishing mini-game: hints, times of day and weather, a catch and a loss.</summary>
internal sealed class FishingPages(Stage stage, Action<string, string> startAt)
{
    /// <summary>
    /// The order matters for the hints: "fishing-hint-fish" and "fishing-hint-bar" start no game,
    /// but tap on through the one that "fishing-hint-button" has opened.
    /// </summary>
    public ScreenshotPage[] All =>
    [
        new("fishing-hint-button", _ => StartFishing("Muara", "Area 4", rod: 0), Seconds: 0.5f),
        new("fishing-hint-fish", _ => TapNext(), Seconds: 0.5f),
        new("fishing-hint-bar", _ => TapNext(), Seconds: 0.5f),
        new("fishing-muara", _ => Play("Muara", "Area 4", rod: 0, until: static bar =>
            bar is { CatchProgress: > 0.6f, IsFishInNet: true } && bar.NetCenter > bar.FishPosition), Seconds: 0),
        new("fishing-kolam", _ => Play("Kolam", "Area 1", rod: 1, until: static bar => bar is { CatchProgress: < 0.45f }), Seconds: 0),
        new("fishing-muara-morning", _ => StartFishing("Muara", "Area 4", rod: 0, hour: "08:30"), Seconds: 0.5f),
        new("fishing-muara-night", _ => StartFishing("Muara", "Area 4", rod: 0, hour: "21:30"), Seconds: 0.5f),
        new("fishing-kolam-morning", _ => StartFishing("Kolam", "Area 1", rod: 0, hour: "08:30"), Seconds: 0.5f),
        new("fishing-muara-rain", _ => FishInRain("Muara", "Area 4", "11:00"), Seconds: 0),
        new("fishing-muara-rain-night", _ => FishInRain("Muara", "Area 4", "20:00"), Seconds: 0),
        new("fishing-kolam-rain", _ => FishInRain("Kolam", "Area 1", "17:30"), Seconds: 0),
        new("fishing-caught", _ => Play("Muara", "Area 4", rod: 3, until: static bar => bar.IsCaught)),
        new("fishing-lost", _ => Play("Kolam", "Area 1", rod: 2, until: static bar => bar.IsLost, isLazy: true)),
    ];

    /// <summary>
    /// Returns only once the game has begun, so callers can read its bar at once.
    /// </summary>
    private FishingMiniGame StartFishing(string water, string place, int rod, string hour = "17:30", bool isRaining = false)
    {
        startAt(place, hour);
        if (isRaining) RainPage.StartRain(stage);
        else RainPage.StopRain(stage);
        // The page before may have ended with the key held down, which would move the net from the
        // first frame.
        stage.Input.KeyUp(Key.Space);
        while (GLOBAL.App.IsInFlow) stage.StepFrames();
        // Filled by the callback below, possibly some frames later. The pattern in the waiting
        // loop covers both null and a game that has not begun.
        FishingMiniGame? game = null;
        GLOBAL.App.LoadMiniGame<FishingMiniGame>(GLOBAL.FishingScene, loaded =>
        {
            game = loaded;
            // Sets fish and rod as soon as the game is loaded, before the loop below waits for it
            // to begin.
            loaded.Init(stage.Content.Get<FishListContainer>(water), rod);
        });
        while (game is not { HasBegun: true }) stage.StepFrames();
        return game;
    }

    private void TapNext()
    {
        stage.Press("next");
        stage.StepFrames();
    }

    /// <summary>Plays until this condition holds. Keeps the net on the fish, unless <c>isLazy</c> is set.</summary>
    private void Play(string water, string place, int rod, Predicate<FishingBar> until, bool isLazy = false) =>
        Play(StartFishing(water, place, rod), until, isLazy);

    /// <summary>
    /// Stops in the middle of the catch, above 0.6, so that the bar is well filled while it rains.
    /// </summary>
    private void FishInRain(string water, string place, string hour) =>
        Play(StartFishing(water, place, rod: 0, hour, isRaining: true), until: static bar => bar.CatchProgress > 0.6f, isLazy: false);

    /// <summary>
    /// A catch or a loss ends the loop as well, so it cannot run on after the game is decided, even
    /// if the condition was never met.
    /// </summary>
    private void Play(FishingMiniGame game, Predicate<FishingBar> until, bool isLazy)
    {
        while (!until(game.Bar) && game.Bar is { IsCaught: false, IsLost: false }) Pull(game.Bar, isLazy);
        // Plays one more frame after the condition is met, so the picture shows the step after it.
        Pull(game.Bar, isLazy);
    }

    /// <summary>
    /// One frame of play. A usable "next" button is tapped first, as an open hint would otherwise
    /// hold up the game.
    /// </summary>
    private void Pull(FishingBar bar, bool isLazy)
    {
        if (stage.Canvases.Find("next") is Button { IsUsable: true }) TapNext();
        // Holding the key brings NetCenter down towards FishPosition, and releasing it lets the
        // value rise again. A lazy player never holds it, so the net does not follow the fish.
        if (!isLazy && bar.NetCenter > bar.FishPosition) stage.Input.KeyDown(Key.Space);
        else stage.Input.KeyUp(Key.Space);
        stage.StepFrames();
    }
}
