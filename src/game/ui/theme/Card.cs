namespace userInterface;

/// <summary>A sheet of paper inside a panel: sand-coloured, or with an outline as the page below <see cref="Tab"/>s.</summary>
public class Card : Image
{
    public Card(Kit kit, bool isPage = false) : base(kit.Piece(isPage ? "sheet" : "card")) => Padding = kit.Inside("card");
}
