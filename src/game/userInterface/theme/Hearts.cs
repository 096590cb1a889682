using System.Numerics;

namespace userInterface;

/// <summary>Shows a villager's affection for the player character as a row of hearts.</summary>
public class Hearts : Image
{
    private const float HeartSize = 48;
    private const float GainSeconds = 0.3f;
    private const float GainGrowth = 0.3f;

    private readonly UITheme _theme;
    private readonly Image[] _hearts;
    private string _fullIcon = "heart-full";
    private int _count;

    public Hearts(UITheme theme, int maxCount = 5) : base(theme.Picture("chip"))
    {
        _theme = theme;
        _hearts = [.. Enumerable.Range(0, maxCount)
            .Select(_ => new Image(theme.Icon("heart-empty")) { Width = HeartSize, Height = HeartSize })];
        Padding = new Edges(24, 16, 24, 16);
        Children = [new Row { Spacing = 4, Children = _hearts }];
    }

    /// <summary>The number of full hearts. When it rises, the new hearts are animated.</summary>
    public int Count
    {
        get => _count;
        set
        {
            for (int i = 0; i < _hearts.Length; i++)
            {
                bool isGained = i >= _count && i < value && Canvas is not null;
                Canvas?.Stage.Tweens.Stop(_hearts[i]);
                if (isGained) AnimateGain(_hearts[i]);
                else DrawHeart(_hearts[i], isFull: i < value);
            }
            _count = value;
        }
    }

    /// <summary>Shows the hearts of another villager, without animation.</summary>
    /// <param name="count">The number of full hearts.</param>
    /// <param name="maxCount">The number of hearts in the row.</param>
    /// <param name="icon">The icon for a full heart.</param>
    public void Show(int count, int maxCount, string icon)
    {
        _fullIcon = icon;
        _count = count; // before the property is set, so that no heart counts as gained
        for (int i = 0; i < _hearts.Length; i++) _hearts[i].IsVisible = i < maxCount;
        Count = count;
    }

    private void AnimateGain(Image heart) => this.Tweens.Run(0, 1, GainSeconds, progress =>
    {
        DrawHeart(heart, isFull: progress >= 0.5f);
        heart.Scale = new Vector2(1 + GainGrowth * (1 - MathF.Abs(2 * progress - 1)));
    }).Named(heart);

    private void DrawHeart(Image heart, bool isFull)
    {
        heart.Source = _theme.Icon(isFull ? _fullIcon : "heart-empty");
        heart.Scale = Vector2.One;
    }
}
