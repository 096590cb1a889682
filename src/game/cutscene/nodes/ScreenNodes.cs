using System.Collections;
using asset;
using core;
using localization;

namespace cutscene;

/// <summary>Shows a full-screen picture, or the small version that is part of the game if the download has failed.</summary>
public sealed record ImageScreen(CutsceneImageAsset SpriteAsset) : CutsceneNode
{
    /// <summary>Fade-in time in seconds.</summary>
    public float Time { get; init; } = 1;

    /// <summary>Whether the cutscene waits for a tap.</summary>
    public bool Click { get; init; } = true;

    /// <summary>Whether a tap skips the fade-in.</summary>
    public bool Skip { get; init; }
    public Func<float, float>? Curve { get; init; }

    public override IEnumerable<IDownloadableAsset> Assets => [SpriteAsset];

    public override IEnumerator Play(CutscenePlayback playback) => playback.Screen.SetImage(
        SpriteAsset.ResultAsset, Time, Click, Skip, Curve, firstView: SpriteAsset.IsFull ? SpriteAsset.firstView : null);
}

/// <summary>Fades to black.</summary>
/// <param name="Time">Fade-in time in seconds.</param>
/// <param name="Click">Whether the cutscene then waits for a tap.</param>
public sealed record BlackScreen(float Time = 1, bool Click = true) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback) => playback.Screen.SetBlack(Time, Click);
}

/// <summary>Shows falling objects on a black screen: first one, then many, then a last one that may look different.</summary>
public sealed record FallingPicturesScreen(StageProp Prop, StageProp LastProp, float Seconds) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback) =>
        playback.Screen.SetFallingPictures(Prop.Picture, LastProp.Picture, Seconds);
}

/// <summary>Shows the village again, as soon as its pictures are drawn.</summary>
public sealed record ClearScreen(float Time = 1) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback)
    {
        yield return SceneLoader.WaitForPictures();
        yield return playback.Screen.ClearScreen(Time);
    }
}

/// <summary>
/// Shows a banner with the player's task until the next banner or the end of the cutscene. Without a text, hides it.
/// </summary>
public sealed record SetBannerText(BilingualText Text = default) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => playback.Screen.SetBannerText(playback.FillIn(Text));
}

/// <summary>Shows a text without a speaker on a black screen.</summary>
public sealed record Narration(BilingualText Texts, float TypingSpeed = 0.05f) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback) => playback.Screen.SetNarration(playback.FillIn(Texts), TypingSpeed);
}
