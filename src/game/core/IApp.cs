using System.Collections;
using System.Numerics;
using environment;
using localization;
using time;

namespace core;

/// <summary>
/// Controls the course of the game: scene changes, passing time, mini-games, cutscenes. Each of these is a flow, and only one
/// runs at a time. A method that starts a flow returns false if another one is running, or if it needs the village and the main menu
/// is open.
/// </summary>
/// <remarks>
/// Areas start flows of their own by <see cref="Play"/>, which is refused during another flow, or by <see cref="EnqueueFlow"/>,
/// which waits for its end. Inside a flow, <see cref="GivePlayerControl"/> lets the player start
/// further ones.
/// </remarks>
public interface IApp
{
    /// <summary>Whether a flow is running, for example a scene change or a cutscene.</summary>
    bool IsInFlow { get; }

    /// <summary>
    /// Whether the running flow blocks the player's actions. A tutorial, for example, may leave the player free to act.
    /// </summary>
    bool BlocksPlayer { get; }

    /// <summary>Whether a dialogue is running, or the dialogue box shows any other text.</summary>
    bool IsInDialogue { get; }

    /// <summary>Whether neither a flow nor a dialogue is running, so a notification can appear, even over a panel.</summary>
    bool IsIdle { get; }

    /// <summary>Whether the running flow is suspended, for example while the player changes the settings during a cutscene.</summary>
    bool IsFlowSuspended { get; set; }

    /// <summary>
    /// Stops the clock, the villagers and the player character, for example while a dialogue or a panel is open. Calls don't add up: one
    /// <see cref="Resume"/> ends the pause.
    /// </summary>
    void Pause();

    /// <summary>Ends the pause. <see cref="userInterface.UISystem.ReturnToHud"/> also does that.</summary>
    void Resume();

    /// <summary>Starts a new game.</summary>
    bool PlayNewGame(string playerName);

    /// <summary>Leaves the game, without saving it.</summary>
    bool ToMainMenu();

    /// <summary>Moves the player to another place through its gate.</summary>
    bool LoadArea(SceneData target);

    /// <summary>Moves the player to a position in another place; by default, to its arrival point.</summary>
    bool FastTravel(SceneData target, Vector2? position = null);

    /// <summary>Lets the player sleep until the next morning.</summary>
    bool ToNextDay();

    /// <summary>Skips time behind a picture that names the activity. The villagers have moved on afterwards.</summary>
    /// <param name="minutes">Game minutes to skip. The skipped time ends at 2 a.m. at the latest.</param>
    /// <param name="actionName">Name of the activity for the player.</param>
    /// <param name="onCompleteBeforeFadeOut">Called after the skipped time, while the screen is dark, just before it fades in.</param>
    /// <param name="onComplete">Called when the village is visible again.</param>
    bool ForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null);

    /// <summary>
    /// Like <see cref="ForwardTime"/>, but leaves panels open and doesn't raise <see cref="GameEvents.TimeForwarded"/>. For use inside
    /// another flow, such as a tutorial.
    /// </summary>
    bool JustForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null);

    /// <summary>
    /// Starts a mini-game. The village is paused until the game is quit; the end of the day and closing times wait, too.
    /// </summary>
    /// <param name="scene">Scene of the mini-game. It must contain one <typeparamref name="T"/>.</param>
    /// <param name="setUp">Prepares the mini-game before it is visible.</param>
    bool LoadMiniGame<T>(SceneReference scene, Action<T> setUp) where T : MiniGameExecutor;

    /// <summary>
    /// Ends the mini-game and puts the player back where the game was started. False if none is running, or if it is already ending.
    /// </summary>
    /// <param name="clock">Clock of the mini-game; the village continues at its time.</param>
    /// <param name="onlyUnload">Keeps the village paused, because a cutscene goes on.</param>
    /// <param name="place">The place to leave, if the player has to go out into the street.</param>
    /// <param name="onComplete">Called when the player is back.</param>
    bool QuitMiniGame(TimeRunner? clock = null, bool onlyUnload = false, SceneData? place = null, Action? onComplete = null);

    /// <summary>Starts a flow that is defined by an area. Refused during another flow.</summary>
    /// <param name="flow">Steps of the flow.</param>
    /// <param name="rescue">Steps to run if the flow fails. They lead to a state in which the game can go on; by default, home.</param>
    /// <param name="failureMessage">Message for a failure in the main menu.</param>
    bool Play(IEnumerator flow, Func<IEnumerator>? rescue = null, LocalizeString? failureMessage = null);

    /// <summary>
    /// Queues a flow until no other one is running. Yield the result to wait for its end. The wait also ends if the player leaves
    /// the game before the flow has started.
    /// </summary>
    Coroutine EnqueueFlow(IEnumerator flow);

    /// <summary>
    /// Step of a flow: loads another place, without starting the daily life in it. The screen must be dark or covered.
    /// </summary>
    IEnumerator LoadPlace(SceneData place);

    /// <summary>
    /// Step of a flow: gives control to the player until the condition holds. Doors and mini-games work meanwhile.
    /// </summary>
    IEnumerator GivePlayerControl(Func<bool> until);

    /// <summary>
    /// Cancels all flows except that of the caller, which is about to end the game: the queued ones, and those in which it is nested.
    /// </summary>
    void CancelFlows();
}
