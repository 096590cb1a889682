namespace userInterface;

/// <summary>A smaller piece of paper inside of a panel: sand-coloured, or with an outline as the page under <see cref="Tab"/>s.</summary>
public class Card : Image
{
    public Card(Kit kit, bool isPage = false) : base(kit.Piece(isPage ? "sheet" : "card")) => Padding = kit.Inside("card");
}
