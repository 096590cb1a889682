using environment;
using time;

namespace core;

/// <summary>
/// A mini-game: a screen of its own in place of the village. <see cref="IApp.LoadMiniGame{T}"/> hands it to whoever wants it
/// played, who sets it up. Then it is seen, and lasts until <see cref="Quit"/>.
/// </summary>
public abstract class MiniGameExecutor : Canvas
{
    /// <summary>It has closed meanwhile: she leaves it by the street, and does not go back in.</summary>
    protected bool returnToPlace { get; set; }

    /// <summary>Where she plays.</summary>
    public SceneData? place { get; protected set; }

    /// <summary>A clock that runs only here. The village goes by it afterwards.</summary>
    public virtual TimeRunner? TimeRunner => null;

    /// <summary>She goes back to the village. A second time it does nothing.</summary>
    public void Quit()
    {
        if (!GLOBAL.App.QuitMiniGame(TimeRunner, place: returnToPlace ? place : null)) return;

        OnQuit();
    }

    /// <summary>While anything lies over it nothing burns, bites or is forgotten.</summary>
    protected override void OnUpdate() => IsPaused = Stage.Canvases.IsCovered(this);

    /// <summary>She is about to leave it.</summary>
    protected virtual void OnQuit() { }
}
