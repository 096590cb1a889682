using System.Collections;
using System.Numerics;
using environment;
using localization;

namespace core;

/// <summary>
/// The course of play, as far as the areas know it: she goes from place to place, hours pass, the village stands still.
/// Whatever takes her away for a while is a flow, and there is never more than one. So each of them answers false when
/// something else is under way already.
/// </summary>
public interface IApp
{
    /// <summary>She is on a way from here to there, and cannot set out on another one.</summary>
    bool IsInFlow { get; }

    /// <summary>The village stands still: she reads, talks, or has a panel open.</summary>
    void Pause();
    void Resume();

    /// <summary>Begins a flow of its own.</summary>
    /// <param name="flow">What happens in it.</param>
    /// <param name="rescue">If it fails, this leads her to where she can play on: home, if nothing else is said.</param>
    /// <param name="trouble">What she reads then.</param>
    bool Play(IEnumerator flow, Func<IEnumerator>? rescue = null, LocalizeString? trouble = null);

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
}
