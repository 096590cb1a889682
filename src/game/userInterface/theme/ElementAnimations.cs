using System.Numerics;

namespace userInterface;

/// <summary>Animations for UI elements.</summary>
public static class ElementAnimations
{
    private const float PopSeconds = 0.1f;
    private const float ShakeSeconds = 0.2f;
    private const float ShakeWidth = 10;
    private const int Shakes = 4;

    // Not 0: the keyboard must be able to reach an element that still grows, so that the player can type at once.
    private const float LeastScale = 0.01f;

    private const float AnswerGapSeconds = 0.05f;

    extension(Element element)
    {
        /// <summary>Lets the element grow from its centre to full size.</summary>
        public void PopUp(float delaySeconds = 0)
        {
            element.Scale = new Vector2(LeastScale);
            element.Tweens.Run(LeastScale, 1, PopSeconds, share => element.Scale = new Vector2(share)).With(Ease.Out).After(delaySeconds);
        }

        /// <summary>Shakes the element from side to side, to show that an input is refused.</summary>
        public void Shake() =>
            element.Tweens.Run(1, 0, ShakeSeconds,
                left => element.Shift = new Vector2(ShakeWidth * left * MathF.Sin(left * Shakes * MathF.Tau), 0));

        /// <summary>Lets the children grow one after the other, such as the answers in a dialogue.</summary>
        public void PopUpInTurn()
        {
            for (int i = 0; i < element.Children.Count; i++) element.Children[i].PopUp(i * AnswerGapSeconds);
        }

        /// <summary>Moves the opacity one step towards a goal. Call every frame.</summary>
        /// <param name="goal">The opacity to reach.</param>
        /// <param name="seconds">Duration of a full change, from 0 to 1.</param>
        public void FadeTo(float goal, float seconds)
        {
            float step = element.Canvas!.Stage.DeltaSeconds / seconds;
            element.Opacity = Math.Clamp(goal, element.Opacity - step, element.Opacity + step);
        }

        internal TweenRunner Tweens => element.Canvas?.Stage.Tweens
            ?? throw new InvalidOperationException($"{element} cannot be animated before it is on a canvas.");
    }
}
