/*
 * Lays out one row with its icon and name fixed at construction, while the level and bar stay
 * unfilled until Set, which can be called again to overwrite both.
 */
using userInterface;

namespace player;

/// <summary>A row of the ID card: level and progress of a stat or a skill.</summary>
public sealed class SlotStat : Image
{
    /// <summary>
    /// The children are placed for this width: the bar ends at 134 + 376 = 510, which leaves 22 on
    /// the right, as much as left of the icon.
    /// </summary>
    public const float FixedWidth = 532, FixedHeight = 150;

    private readonly Label _level;
    private readonly Gauge _bar;

    public SlotStat(UITheme theme, Picture? icon, string name) : base(theme.Picture("id-row"))
    {
        TextStyle style = theme.Style("answer");
        _level = new Label("", style with { Color = theme.Color("card") }) { Anchor = Anchor.TopRight, X = -24, Y = 21, Wraps = false };
        _bar = new Gauge(theme, "experience") { Name = $"progress of {name}", X = 134, Y = 76, Width = 376 };
        Width = FixedWidth;
        Height = FixedHeight;
        Children =
        [
            new Image(icon) { X = 22, Y = 28, Width = 92, Height = 92 },
            new Label(name, style) { X = 136, Y = 21, Wraps = false },
            _level,
            _bar,
        ];
    }

    public void Set(LevelProgress progress)
    {
        _level.Text = ProfileTexts.Level.GetText($"{progress.level}");
        _bar.Show(progress.exp, progress.expForNext);
    }
}
