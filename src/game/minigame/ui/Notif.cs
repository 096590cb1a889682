using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Rating such as "Perfect", which pops up during a mini-game and fades.</summary>
internal sealed class Notif : Element
{
    private const float GrowSeconds = 0.2f;
    private const float Seconds = 0.9f;
    private const float FadeSeconds = 0.2f;
    private const float Rise = 20;

    /// <param name="theme">The UI theme.</param>
    /// <param name="word">The text.</param>
    /// <param name="style">Name of the text style. The style of the outline has "Edge" appended to it.</param>
    /// <param name="behind">Picture behind the text, or null.</param>
    public Notif(UITheme theme, string word, string style, Picture? behind = null)
    {
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
        Angle = -4;
        Opacity = 0;
        Children =
        [
            new Prop(behind),
            new Label(word, theme.Text(style + "Edge")) { Anchor = Anchor.Middle, Wraps = false },
            new Label(word, theme.Text(style)) { Anchor = Anchor.Middle, Wraps = false },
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
