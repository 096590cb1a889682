using environment;
using time;

namespace core;

/// <summary>
/// Base class of mini-games: a canvas above the paused village. <see cref="IApp.LoadMiniGame{T}"/> creates it and hands it to the
/// caller for setup. It lasts until <see cref="Quit"/>.
/// </summary>
public abstract class MiniGameExecutor : Canvas
{
    /// <summary>
    /// Whether the player character must go out into the street afterwards, because <see cref="place"/> has closed. Otherwise the
    /// village continues where the mini-game was started.
    /// </summary>
    protected bool returnToPlace { get; set; }

    /// <summary>The place to leave if <see cref="returnToPlace"/> is set. Null in mini-games that never set it.</summary>
    public SceneData? place { get; protected set; }

    /// <summary>Clock of the mini-game, if it has its own. The village continues at its time.</summary>
    public virtual TimeRunner? TimeRunner => null;

    /// <summary>Ends the mini-game. Further calls do nothing.</summary>
    public void Quit()
    {
        if (!GLOBAL.App.QuitMiniGame(TimeRunner, place: returnToPlace ? place : null)) return;

        OnQuit();
    }

    /// <summary>Pauses the mini-game while a panel covers it. Updates go on meanwhile, and so notice when the panel closes.</summary>
    protected override void OnUpdate() => IsPaused = Stage.Canvases.IsCovered(this);

    /// <summary>Called when the mini-game has begun to close.</summary>
    protected virtual void OnQuit() { }
}
