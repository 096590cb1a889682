namespace userInterface;

/// <summary>Shows the energy that the player character has left today.</summary>
public class EnergyChip : Image
{
    private readonly Gauge _gauge;

    public EnergyChip(Kit kit) : base(kit.Piece("chip"))
    {
        _gauge = new Gauge(kit, "energy") { Name = "energy", Width = Length.Fill };
        Padding = kit.Inside("chip");
        Align = Anchor.Left;
        Children = [kit.IconOn("chip", "energy"), _gauge];
    }

    public void Show(int now, int most) => _gauge.Show(now, most);
}
