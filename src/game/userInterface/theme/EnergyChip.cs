/*
 * Puts an icon and a gauge on a chip. Show passes both numbers to the gauge, which turns red below
 * a quarter of the maximum and treats a maximum of 0 as empty.
 */
namespace userInterface;

/// <summary>Shows the energy that the player character has left today.</summary>
public class EnergyChip : Image
{
    private readonly Gauge _gauge;

    public EnergyChip(UITheme theme) : base(theme.Picture("chip"))
    {
        _gauge = new Gauge(theme, "energy") { Name = "energy", Width = Length.Fill };
        Padding = theme.GetPadding("chip");
        Align = Anchor.Left;
        Children = [theme.CreateIconOn("chip", "energy"), _gauge];
    }

    public void Show(int current, int max) => _gauge.Show(current, max);
}
