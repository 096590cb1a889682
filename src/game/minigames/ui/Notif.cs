using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>A word that jumps at her while she plays, and is gone: "Perfect".</summary>
internal sealed class Notif : Element
{
    private const float GrowSeconds = 0.2f;
    private const float Seconds = 0.9f;
    private const float FadeSeconds = 0.2f;
    private const float Rise = 20;

    /// <param name="kit">What it is made from.</param>
    /// <param name="word">What she reads.</param>
    /// <param name="style">Its letters; those of its edge are called the same, with "Edge" behind.</param>
    /// <param name="behind">What lies behind it.</param>
    public Notif(Kit kit, string word, string style, Picture? behind = null)
    {
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
        Angle = -4;
        Opacity = 0;
        Children =
        [
            new Prop(behind),
            new Label(word, kit.Text(style + "Edge")) { Anchor = Anchor.Middle, Wraps = false },
            new Label(word, kit.Text(style)) { Anchor = Anchor.Middle, Wraps = false },
        ];
    }

    public void Show(Vector2 place)
    {
        TweenRunner tweens = Canvas!.Stage.Tweens;
        tweens.Stop(this);
        Opacity = 1;
        tweens.Run(0, 1, GrowSeconds, share => Scale = new Vector2(MathF.Max(0.01f, share))).With(Ease.OutBack).Named(this);
        tweens.Run(0, 1, Seconds, share => Shift = place - new Vector2(0, Rise * share)).Named(this);
        tweens.Run(1, 0, FadeSeconds, left => Opacity = left).After(Seconds - FadeSeconds).Named(this);
        Shift = place;
        Scale = new Vector2(0.01f);
    }
}
