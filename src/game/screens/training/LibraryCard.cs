using actor;
using core;
using outfit;
using userInterface;

namespace screens;

/// <summary>The library card, with the face and name of the player character. Also shown before the player has bought it.</summary>
internal sealed class LibraryCard : Image
{
    public LibraryCard(Kit kit) : base(kit.Piece("library-card"))
    {
        TextStyle heading = kit.Text("answer") with { Size = 36, Color = kit.Color("paper") };
        TextStyle small = kit.Text("small") with { Size = 28, Color = kit.Color("second") };
        Children =
        [
            new Label(TrainingTexts.Library, heading) { Anchor = Anchor.Top, Y = 33, Wraps = false },
            new Image(PlayerAvatarView.Head) { X = 44, Y = 130, Width = 152, Height = 152 },
            new Label(GLOBAL.Player.Name, Pen(kit)) { X = 232, Y = 164, Wraps = false, IsLiteral = true },
            new Label(TrainingTexts.Member, small) { X = 232, Y = 255 },
            Stamp(kit),
        ];
    }

    /// <summary>
    /// The handwriting has few letters besides the basic ones. A name with others, such as ë or ş, gets another font.
    /// </summary>
    private static TextStyle Pen(Kit kit)
    {
        TextStyle pen = kit.Text("signature");
        return kit.Stage.Texts.CanShow(GLOBAL.Player.Name, pen) ? pen : pen with { Font = kit.Text("name").Font, Size = 46 };
    }

    private static Element Stamp(Kit kit) => new()
    {
        X = 440,
        Y = 270,
        Width = 160,
        Height = 60,
        Angle = -12,
        Opacity = 0.8f,
        Align = Anchor.Middle,
        Children = [new Label(TrainingTexts.Hush, kit.Text("name") with { Size = 40, Color = kit.Color("refused") })],
    };
}
