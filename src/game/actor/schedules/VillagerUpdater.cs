using core;
using time;

namespace actor;

/// <summary>
/// Lets villagers or background characters move at each fixed update. They stand still while the game clock is stopped or a screen
/// has the input.
/// </summary>
/// <param name="update">Called at each fixed update, with true while the characters have to stand still.</param>
internal sealed class VillagerUpdater(Action<bool> update) : Component
{
    protected override void OnFixedUpdate() => update(!SystemLocator.GameClock.IsRunning || Stage.Canvases.HasOpenScreen);
}
