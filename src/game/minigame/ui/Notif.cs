using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Text such as "Perfect", which pops up during a mini-game and fades.</summary>
internal sealed class Notif : Element
{
    private const float GrowSeconds = 0.2f;
    private const float VisibleSeconds = 0.9f;
    private const float FadeSeconds = 0.2f;
    private const float RiseHeight = 20;

    // Scale at which the text begins to grow.
    private const float MinScale = 0.01f;

    /// <summary>
    /// Creates a text, which is invisible until <see cref="Show"/>. The theme has a style of this name for the text, and one with "Edge"
    /// appended to it for the outline.
    /// </summary>
    public Notif(UITheme theme, string text, string style, Picture? background = null)
    {
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
        Angle = -4;
        Opacity = 0;
        Children =
        [
            new Prop(background),
            new Label(text, theme.Style(style + "Edge")) { Anchor = Anchor.Center, Wraps = false },
            new Label(text, theme.Style(style)) { Anchor = Anchor.Center, Wraps = false },
        ];
    }

    public void Show(Vector2 position)
    {
        TweenRunner tweens = Canvas!.Stage.Tweens;
        tweens.Stop(this);
        Opacity = 1;
        tweens.Run(0, 1, GrowSeconds, progress => Scale = new Vector2(MathF.Max(MinScale, progress))).With(Ease.OutBack).Named(this);
        tweens.Run(0, 1, VisibleSeconds, progress => Shift = position - new Vector2(0, RiseHeight * progress)).Named(this);
        tweens.Run(1, 0, FadeSeconds, opacity => Opacity = opacity).After(VisibleSeconds - FadeSeconds).Named(this);
        Shift = position;
        Scale = new Vector2(MinScale);
    }
}
