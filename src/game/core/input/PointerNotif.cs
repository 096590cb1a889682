using System.Numerics;

namespace core;

/// <summary>Feedback for a tap on the ground: a ring of flowers that opens there and fades out.</summary>
internal sealed class PointerNotif : Component
{
    private const float InitialScale = 0.3f;
    private const float OpenSeconds = 0.25f;
    private const float VisibleSeconds = 0.75f;
    private const float FadeSeconds = 1;

    protected override void OnCreate()
    {
        Sprite ring = Object.Add(new Sprite { Picture = Stage.Pictures.Get("ui/tap"), Layer = Layer.Ground, Order = int.MaxValue });
        Stage.Tweens.Run(InitialScale, 1, OpenSeconds, scale => Object.LocalScale = new Vector2(scale)).With(Ease.OutBack);
        Stage.Tweens.Run(1, 0, FadeSeconds, opacity => ring.Tint = Color.White.Fade(opacity))
            .After(OpenSeconds + VisibleSeconds).Then(Object.Destroy);
    }
}
