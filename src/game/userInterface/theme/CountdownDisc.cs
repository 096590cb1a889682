using core;

namespace userInterface;

/// <summary>Countdown in seconds. The disc fills up from below until it ends. It has the size of a <see cref="CloseButton"/>.</summary>
public sealed class CountdownDisc : Image
{
    private readonly Label _number;
    private readonly Mask _fill;
    private readonly Stage _stage;

    public CountdownDisc(UITheme theme) : base(theme.Picture("countdown"))
    {
        _stage = theme.Stage;
        _fill = new Mask { Children = [new Image(theme.Picture("countdown-fill"))] };
        _number = new Label("", theme.Style("name")) { Name = "countdown", Anchor = Anchor.Center, Y = -2 };
        Children = [_fill, _number];
    }

    /// <summary>Starts the countdown. At its end the disc is hidden and the callback runs.</summary>
    public void Run(float seconds, Action then)
    {
        Stop();
        IsVisible = true;
        Show(0, seconds);
        _stage.Tweens.Run(0, seconds, DebugSwitches.SkipDelays ? 0 : seconds, elapsed => Show(elapsed, seconds)).Named(this).Then(() =>
        {
            IsVisible = false;
            then();
        });
    }

    public void Stop() => _stage.Tweens.Stop(this);

    private void Show(float elapsed, float seconds)
    {
        float height = Source!.Size.Y, filledHeight = height * elapsed / seconds;
        _fill.ShapeBounds = new Rect(0, height - filledHeight, Source.Size.X, filledHeight);
        _number.Text = $"{MathF.Round(seconds - elapsed)}";
    }
}
