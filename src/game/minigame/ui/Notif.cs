using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Rating such as "Perfect", which pops up during a mini-game and fades.</summary>
internal sealed class Notif : Element
{
    private const float GrowSeconds = 0.2f;
    private const float VisibleSeconds = 0.9f;
    private const float FadeSeconds = 0.2f;
    private const float RiseHeight = 20;

    /// <param name="theme">The UI theme.</param>
    /// <param name="text">The text.</param>
    /// <param name="style">Name of the text style. The style of the outline has "Edge" appended to it.</param>
    /// <param name="background">Picture behind the text, or null.</param>
    public Notif(UITheme theme, string text, string style, Picture? background = null)
    {
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
        Angle = -4;
        Opacity = 0;
        Children =
        [
            new Prop(background),
            new Label(text, theme.Text(style + "Edge")) { Anchor = Anchor.Center, Wraps = false },
            new Label(text, theme.Text(style)) { Anchor = Anchor.Center, Wraps = false },
        ];
    }

    public void Show(Vector2 position)
    {
        TweenRunner tweens = Canvas!.Stage.Tweens;
        tweens.Stop(this);
        Opacity = 1;
        tweens.Run(0, 1, GrowSeconds, progress => Scale = new Vector2(MathF.Max(0.01f, progress))).With(Ease.OutBack).Named(this);
        tweens.Run(0, 1, VisibleSeconds, progress => Shift = position - new Vector2(0, RiseHeight * progress)).Named(this);
        tweens.Run(1, 0, FadeSeconds, opacity => Opacity = opacity).After(VisibleSeconds - FadeSeconds).Named(this);
        Shift = position;
        Scale = new Vector2(0.01f);
    }
}
