using System.Numerics;

namespace userInterface;

/// <summary>How things come onto the screen.</summary>
public static class Motion
{
    private const float PopSeconds = 0.1f;
    private const float AnswerGapSeconds = 0.05f;

    extension(Element element)
    {
        /// <summary>Lets it grow from its middle.</summary>
        public void PopUp(float delaySeconds = 0)
        {
            element.Scale = Vector2.Zero;
            element.Tweens.Run(0, 1, PopSeconds, share => element.Scale = new Vector2(share)).With(Ease.Out).After(delaySeconds);
        }

        /// <summary>Lets all that is in it grow, one after the other: the answers of a talk.</summary>
        public void PopUpInTurn()
        {
            for (int i = 0; i < element.Children.Count; i++) element.Children[i].PopUp(i * AnswerGapSeconds);
        }

        internal TweenRunner Tweens => element.Canvas?.Stage.Tweens
            ?? throw new InvalidOperationException($"{element} is on no canvas yet, so it cannot move.");
    }
}
