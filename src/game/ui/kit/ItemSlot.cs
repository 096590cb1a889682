namespace userInterface;

/// <summary>A place in a bag, a chest or a shop.</summary>
public class ItemSlot : Slot
{
    protected const float Side = 128; // the ring stands out over the edge

    private readonly Kit _kit;
    private readonly Image _ring;
    private readonly Image _star = new() { X = -8, Y = -8, IsVisible = false };
    private readonly Image _countPlate;
    private readonly Label _count;
    private readonly float _digitWidth;

    public ItemSlot(Kit kit) : base(kit.IconPlace("slot-filled"))
    {
        _kit = kit;
        _count = new Label("", kit.Text("count"));
        _countPlate = new Image(kit.Piece("badge-count"))
        {
            Anchor = Anchor.TopRight,
            X = 6,
            Y = 94,
            Align = Anchor.Middle,
            Padding = kit.Inside("badge-count"),
            IsVisible = false,
            Children = [_count],
        };
        _ring = new Image(kit.Piece("slot-ring")) { Anchor = Anchor.Middle, IsVisible = false };
        Width = Height = Side;
        _digitWidth = new TextBlock(kit.Stage.Texts, _count.Style) { Text = "0" }.Size.X;
        Align = Anchor.TopLeft;
        Children = [_ring, _star, _countPlate];
        Dress();
    }

    public bool IsLocked { get; set { field = value; Dress(); } }

    /// <summary>Round the place that buttons beside it speak of.</summary>
    public bool IsChosen { get => _ring.IsVisible; set => _ring.IsVisible = value; }

    /// <summary>How far below its upper edge the count begins.</summary>
    public float CountY { init => _countPlate.Y = value; }

    /// <summary>Puts a thing in, or nothing. A tool has no count, and most things no quality.</summary>
    public void Show(Piece? thing, int count = 0, int quality = 0)
    {
        Thing = thing;
        _count.Text = count.ToString();
        _countPlate.Width = _countPlate.Padding.Size.X + _digitWidth * _count.Text.Length;
        _countPlate.IsVisible = count > 0;
        _star.Piece = quality > 0 ? _kit.Piece($"badge-quality-{quality}") : null;
        _star.IsVisible = quality > 0;
        Dress();
    }

    private void Dress() => Look = _kit.Look(IsLocked ? "slot-locked" : Thing is null ? "slot-empty" : "slot-filled");
}
