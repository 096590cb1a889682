using actor;
using core;
using outfit;
using userInterface;

namespace screens;

/// <summary>The library card, with the face and name of the player character. Also shown before the player has bought it.</summary>
internal sealed class LibraryCard : Image
{
    public LibraryCard(UITheme theme) : base(theme.Picture("library-card"))
    {
        TextStyle heading = theme.Style("answer") with { Size = 36, Color = theme.Color("paper") };
        TextStyle small = theme.Style("small") with { Size = 28, Color = theme.Color("second") };
        Children =
        [
            new Label(TrainingTexts.Library, heading) { Anchor = Anchor.Top, Y = 33, Wraps = false },
            new Image(PlayerAvatarView.HeadIcon) { X = 44, Y = 130, Width = 152, Height = 152 },
            new Label(GLOBAL.Player.Name, GetSignatureStyle(theme)) { X = 232, Y = 164, Wraps = false, IsLiteral = true },
            new Label(TrainingTexts.Member, small) { X = 232, Y = 255 },
            CreateStamp(theme),
        ];
    }

    /// <summary>
    /// The handwriting has few letters besides the basic ones. A name with others, such as ë or ş, gets another font.
    /// </summary>
    private static TextStyle GetSignatureStyle(UITheme theme)
    {
        TextStyle handwriting = theme.Style("signature");
        return theme.Stage.TextResources.CanShow(GLOBAL.Player.Name, handwriting)
            ? handwriting
            : handwriting with { Font = theme.Style("name").Font, Size = 46 };
    }

    private static Element CreateStamp(UITheme theme) => new()
    {
        X = 440,
        Y = 270,
        Width = 160,
        Height = 60,
        Angle = -12,
        Opacity = 0.8f,
        Align = Anchor.Center,
        Children = [new Label(TrainingTexts.StampText, theme.Style("name") with { Size = 40, Color = theme.Color("refused") })],
    };
}
