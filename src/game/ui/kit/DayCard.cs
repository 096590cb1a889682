namespace userInterface;

/// <summary>The clock of the village: time, date and the part of the day.</summary>
public class DayCard : Element
{
    private readonly Kit _kit;
    private readonly Label _time;
    private readonly Label _date;
    private readonly Tag _phase;
    private readonly Image _sky;
    private readonly Image _sun;

    public DayCard(Kit kit)
    {
        _kit = kit;
        _time = new Label("", kit.Text("time")) { X = 166, Y = 13 };
        _date = new Label("", kit.Text("small")) { X = 166, Y = 82 };
        _phase = new Tag(kit, "") { Anchor = Anchor.TopRight, X = -26, Y = 26 };
        _sky = new Image();
        _sun = kit.IconOn("day-morning", "sun-morning");
        _sun.Name = "weather";
        Width = 518;
        Children = [new Image(kit.Piece("status")) { X = 68, Y = 8, Width = Length.Fill }, _time, _date, _phase, _sky, _sun];
    }

    public string Time { get => _time.Text; set => _time.Text = value; }
    public string Date { get => _date.Text; set => _date.Text = value; }

    /// <summary>The sky is that of the morning, noon, evening or night. Sun and moon are only seen when it does not rain.</summary>
    public void ShowPhase(string sky, string word, bool isRainy = false)
    {
        _sky.Piece = _kit.Piece($"day-{sky}");
        _sun.Piece = _kit.Icon(isRainy ? "rain" : sky == "night" ? "moon" : $"sun-{sky}");
        _phase.Text = word;
    }
}
