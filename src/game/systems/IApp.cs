using System.Collections;
using System.Numerics;
using environment;
using localization;
using time;

namespace core;

/// <summary>
/// The course of play, as far as the areas know it: she goes from place to place, hours pass, the village stands still.
/// Whatever takes her away for a while is a flow, and no two ever meet. So each that she asks for by a tap answers false
/// when something else is under way already.
/// </summary>
public interface IApp
{
    /// <summary>Something is under way: she goes from here to there, or a scene of her story plays.</summary>
    bool IsInFlow { get; }

    /// <summary>It has taken her hands off the village. In the middle of a lesson, for one, she may have them free.</summary>
    bool IsBusy { get; }

    /// <summary>Somebody talks with her, and has not finished yet.</summary>
    bool IsSpokenTo { get; }

    /// <summary>Nothing is under way and nobody talks with her: whoever has something to tell her may begin, also over a panel.</summary>
    bool IsAtLeisure { get; }

    /// <summary>What is under way waits: in the middle of a scene she changes the settings, or thinks about leaving.</summary>
    bool IsOnHold { get; set; }

    /// <summary>The village stands still: she reads, talks, or has a panel open.</summary>
    void Pause();
    void Resume();

    bool PlayNewGame(string playerName);
    bool ToMainMenu();

    /// <summary>Takes her to another place, as she walks through its gate.</summary>
    bool LoadArea(SceneData target);

    /// <summary>Takes her to a point of another place, or to where one usually arrives there.</summary>
    bool FastTravel(SceneData target, Vector2? position = null);

    /// <summary>She sleeps until the morning.</summary>
    bool ToNextDay();

    /// <summary>Lets hours pass behind a picture that says what she does meanwhile. The village has moved on afterwards.</summary>
    bool ForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null);

    /// <summary>The same within something else that goes on, such as a lesson: nobody else notices.</summary>
    bool JustForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null);

    /// <summary>
    /// A mini-game takes the place of the village, which stands still until it is quit. A night and closing time wait for that.
    /// </summary>
    /// <param name="scene">Where it is played. It holds one <typeparamref name="T"/>.</param>
    /// <param name="setUp">Gets it ready, before she sees it.</param>
    bool LoadMiniGame<T>(SceneReference scene, Action<T> setUp) where T : MiniGameExecutor;

    /// <summary>Ends the mini-game, and she stands where she stood. False when none is played, or one that ends already.</summary>
    /// <param name="clock">What the village goes by from now on.</param>
    /// <param name="onlyUnload">A scene of her story goes on: the village still stands still.</param>
    /// <param name="place">She leaves this place by the street instead.</param>
    /// <param name="onComplete">Runs when she is back.</param>
    bool QuitMiniGame(TimeRunner? clock = null, bool onlyUnload = false, SceneData? place = null, Action? onComplete = null);

    /// <summary>Begins a flow of an area's own.</summary>
    /// <param name="flow">What happens in it.</param>
    /// <param name="rescue">If it fails, this leads her to where she can play on: home, if nothing else is said.</param>
    /// <param name="trouble">What she reads then, if she is in the main menu.</param>
    bool Play(IEnumerator flow, Func<IEnumerator>? rescue = null, LocalizeString? trouble = null);

    /// <summary>
    /// The same for a story that began elsewhere, in a quest, say: it waits until nothing else is under way. Whoever yields
    /// this goes on when it has ended, or when she has left the game before its turn.
    /// </summary>
    Routine PlayInTurn(IEnumerator flow);

    /// <summary>A step of a flow: does what begins another one, such as <see cref="LoadArea"/>, and goes on when that has ended.</summary>
    IEnumerator Within(Func<bool> begin);

    /// <summary>A step of a flow: another place stands there, behind whatever covers the screen, and life has not begun in it.</summary>
    IEnumerator PutUp(SceneData place);

    /// <summary>A step of a flow: she has her hands free until this holds, also to go through a door or to open a mini-game.</summary>
    IEnumerator LetHerPlay(Func<bool> until);

    /// <summary>The game ends, and with it every story that is under way or waits for its turn.</summary>
    void StopStories();
}
