using System.Numerics;

namespace core;

/// <summary>Feedback for a tap on the ground: a ring of flowers that opens there and fades out.</summary>
internal sealed class PointerNotif : Component
{
    private const float OpenSeconds = 0.25f;
    private const float VisibleSeconds = 0.75f;
    private const float FadeSeconds = 1;

    protected override void OnCreate()
    {
        Sprite ring = Object.Add(new Sprite { Picture = Stage.Pictures.Get("ui/tap"), Layer = Layer.Ground, Order = int.MaxValue });
        Stage.Tweens.Run(0.3f, 1, OpenSeconds, size => Object.LocalScale = new Vector2(size)).With(Ease.OutBack);
        Stage.Tweens.Run(1, 0, FadeSeconds, opacity => ring.Tint = Color.White.Fade(opacity))
            .After(OpenSeconds + VisibleSeconds).Then(Object.Destroy);
    }
}
