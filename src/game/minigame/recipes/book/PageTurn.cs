using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Animation of a blank page that turns over the spine of the recipe book.</summary>
internal sealed class PageTurn : Image
{
    private const float Seconds = 0.24f;

    public PageTurn(UITheme theme) : base(theme.Picture("page"))
    {
        X = 960;
        Y = 46;
        Pivot = Anchor.Left; // the spine of the book
        IsVisible = false;
        IsTouchable = false;
    }

    /// <param name="isForward">Whether the page turns from right to left.</param>
    /// <param name="onTurned">Called at the end of the animation.</param>
    public void Turn(bool isForward, Action onTurned)
    {
        IsVisible = true;
        float start = isForward ? 1 : -1;
        TweenRunner tweens = Canvas!.Stage.Tweens;
        tweens.Stop(this);
        tweens.Run(start, -start, Seconds, scaleX => Scale = new Vector2(scaleX, 1)).Named(this).Then(() =>
        {
            IsVisible = false;
            onTurned();
        });
    }
}
