using userInterface;

namespace outfit;

/// <summary>Button for an owned piece of clothing, or for the empty hanger that takes off the worn one.</summary>
public sealed class CostumeSlot : UIButton
{
    public const float FixedWidth = 240, FixedHeight = 194;

    private readonly CostumePicture _picture;
    private readonly Image _ring;
    private readonly Label _name;
    private readonly TapHint _tutorialPointer;
    private Choice _choice = new(null);

    /// <summary>Creates the button. <paramref name="onChosen"/> is called with the tapped piece, or with null for the hanger.</summary>
    public CostumeSlot(UITheme theme, Action<CostumeData?> onChosen)
    {
        _picture = new CostumePicture(theme, costumeSize: 104) { Anchor = Anchor.Top };
        _ring = new Image(theme.Picture("slot-ring")) { Anchor = Anchor.Top, Y = -8 };
        _name = new Label("", theme.Style("small") with { Size = 28, LineHeight = 28 })
        {
            Anchor = Anchor.Top,
            Y = 134,
            MaxWidth = FixedWidth,
            TextAlign = TextAlign.Center,
        };
        _tutorialPointer = new TapHint(theme) { Anchor = Anchor.Top, X = -84, Y = 28, Angle = 180 }; // beside the piece, to keep it visible
        Sound = ButtonSound.None;
        Look = UITheme.BareLook;
        Clicked = () => onChosen(_choice.Costume);
        Children = [_ring, _picture, _name, _tutorialPointer];
    }

    public void Set(Choice choice)
    {
        _choice = choice;
        if (choice.Costume is { } costume) _picture.Show(costume);
        else _picture.ShowHanger();
        Name = choice.Costume?.name ?? "hanger";
        _name.Text = choice.Costume?.costumeName ?? WardrobeTexts.NoCostume.GetText();
        _ring.IsVisible = choice.IsWorn;
        _tutorialPointer.IsVisible = choice.IsTutorialTarget;
        IsEnabled = !choice.IsDisabled;
    }

    /// <summary>Content of a button.</summary>
    /// <param name="Costume">The piece, or null for the hanger.</param>
    public sealed record Choice(CostumeData? Costume)
    {
        public bool IsWorn { get; init; }

        /// <summary>Whether a tutorial points at the button.</summary>
        public bool IsTutorialTarget { get; init; }

        /// <summary>Whether the button is disabled, because a tutorial asks for another piece.</summary>
        public bool IsDisabled { get; init; }
    }
}
