using System.Collections;
using asset;
using core;
using localization;

namespace cutscene;

/// <summary>A full picture. If it could not be fetched, the small one that came with the game takes its place.</summary>
public sealed record ImageScreen(CutsceneImageAsset SpriteAsset) : CutsceneNode
{
    /// <summary>How many seconds it takes to appear.</summary>
    public float Time { get; init; } = 1;

    /// <summary>Whether the scene goes on only when she has tapped.</summary>
    public bool Click { get; init; } = true;

    /// <summary>Whether a tap lets it appear at once.</summary>
    public bool Skip { get; init; }
    public Func<float, float>? Curve { get; init; }

    public override IEnumerable<IDownloadableAsset> Assets => [SpriteAsset];

    public override IEnumerator Play(Performance scene) => scene.Screen.SetImage(
        SpriteAsset.ResultAsset, Time, Click, Skip, Curve, firstView: SpriteAsset.IsFull ? SpriteAsset.firstView : null);
}

public sealed record BlackScreen(float Time = 1, bool Click = true) : CutsceneNode
{
    public override IEnumerator Play(Performance scene) => scene.Screen.SetBlack(Time, Click);
}

/// <summary>On black, things fall down, one and then very many. The last one may be something else.</summary>
public sealed record TumbleScreen(StageProp What, StageProp Last, float Seconds) : CutsceneNode
{
    public override IEnumerator Play(Performance scene) => scene.Screen.SetTumbling(What.Picture, Last.Picture, Seconds);
}

/// <summary>The village is seen again, as soon as all that stands there has been drawn.</summary>
public sealed record ClearScreen(float Time = 1) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        yield return SceneLoader.Settle();
        yield return scene.Screen.ClearScreen(Time);
    }
}

/// <summary>Says what she is to do, over all else, until another banner comes or the scene is over. Without a text there is none.</summary>
public sealed record SetBannerText(Wording Text = default) : PromptNode
{
    protected override void Do(Performance scene) => scene.Screen.SetBannerText(scene.FillIn(Text));
}

/// <summary>A sentence without a speaker, on black.</summary>
public sealed record Narration(Wording Texts, float TypingSpeed = 0.05f) : CutsceneNode
{
    public override IEnumerator Play(Performance scene) => scene.Screen.SetNarration(scene.FillIn(Texts), TypingSpeed);
}
