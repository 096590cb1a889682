using userInterface;

namespace player;

/// <summary>A row of the ID card: level and progress of a stat or a skill.</summary>
public sealed class SlotStat : Image
{
    public const float Wide = 532, High = 150;

    private readonly Label _level;
    private readonly Gauge _bar;

    public SlotStat(Kit kit, Picture? icon, string name) : base(kit.Piece("id-row"))
    {
        TextStyle style = kit.Text("answer");
        _level = new Label("", style with { Color = kit.Color("card") }) { Anchor = Anchor.TopRight, X = -24, Y = 21, Wraps = false };
        _bar = new Gauge(kit, "experience") { Name = $"progress of {name}", X = 134, Y = 76, Width = 376 };
        Width = Wide;
        Height = High;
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
