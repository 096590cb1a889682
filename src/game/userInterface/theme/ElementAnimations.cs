using System.Numerics;

namespace userInterface;

/// <summary>Animations for UI elements.</summary>
public static class ElementAnimations
{
    private const float PopSeconds = 0.1f;
    private const float ShakeSeconds = 0.2f;
    private const float ShakeWidth = 10;
    private const int ShakeCount = 4;

    // Not 0: the keyboard must be able to reach an element that still grows, so that the player can type at once.
    private const float MinScale = 0.01f;

    private const float StaggerSeconds = 0.05f;

    extension(Element element)
    {
        /// <summary>Lets the element grow from its centre to full size.</summary>
        public void PopUp(float delaySeconds = 0)
        {
            element.Scale = new Vector2(MinScale);
            element.Tweens.Run(MinScale, 1, PopSeconds, scale => element.Scale = new Vector2(scale)).With(Ease.Out).After(delaySeconds);
        }

        /// <summary>Shakes the element from side to side, to show that an input is refused.</summary>
        public void Shake() =>
            element.Tweens.Run(1, 0, ShakeSeconds,
                strength => element.Shift = new Vector2(ShakeWidth * strength * MathF.Sin(strength * ShakeCount * MathF.Tau), 0));

        /// <summary>Lets the children grow one after the other, such as the answers in a dialogue.</summary>
        public void PopUpChildren()
        {
            for (int i = 0; i < element.Children.Count; i++) element.Children[i].PopUp(i * StaggerSeconds);
        }

        /// <summary>Moves the opacity one step towards a goal. Call every frame.</summary>
        /// <param name="targetOpacity">The opacity to reach.</param>
        /// <param name="seconds">Duration of a full change, from 0 to 1.</param>
        public void FadeTo(float targetOpacity, float seconds)
        {
            float step = element.Canvas!.Stage.DeltaSeconds / seconds;
            element.Opacity = Math.Clamp(targetOpacity, element.Opacity - step, element.Opacity + step);
        }

        internal TweenRunner Tweens => element.Canvas?.Stage.Tweens
            ?? throw new InvalidOperationException($"{element} cannot be animated before it is on a canvas.");
    }
}
