using System.Numerics;

namespace userInterface;

/// <summary>How things come onto the screen.</summary>
public static class ElementMotion
{
    private const float PopSeconds = 0.1f;
    private const float ShakeSeconds = 0.2f;
    private const float ShakeWidth = 10;
    private const int Shakes = 4;

    // Not nothing at all: keys reach what the pointer could, and she may type at once.
    private const float LeastScale = 0.01f;

    private const float AnswerGapSeconds = 0.05f;

    extension(Element element)
    {
        /// <summary>Lets it grow from its middle.</summary>
        public void PopUp(float delaySeconds = 0)
        {
            element.Scale = new Vector2(LeastScale);
            element.Tweens.Run(LeastScale, 1, PopSeconds, share => element.Scale = new Vector2(share)).With(Ease.Out).After(delaySeconds);
        }

        /// <summary>Says no: it quivers from side to side, less and less.</summary>
        public void Shake() =>
            element.Tweens.Run(1, 0, ShakeSeconds,
                left => element.Shift = new Vector2(ShakeWidth * left * MathF.Sin(left * Shakes * MathF.Tau), 0));

        /// <summary>Lets all that is in it grow, one after the other: the answers of a talk.</summary>
        public void PopUpInTurn()
        {
            for (int i = 0; i < element.Children.Count; i++) element.Children[i].PopUp(i * AnswerGapSeconds);
        }

        /// <summary>Comes every frame: it grows clearer or paler, and from nothing to all of it takes so many seconds.</summary>
        public void FadeTo(float goal, float seconds)
        {
            float step = element.Canvas!.Stage.DeltaSeconds / seconds;
            element.Opacity = Math.Clamp(goal, element.Opacity - step, element.Opacity + step);
        }

        internal TweenRunner Tweens => element.Canvas?.Stage.Tweens
            ?? throw new InvalidOperationException($"{element} is on no canvas yet, so it cannot move.");
    }
}
