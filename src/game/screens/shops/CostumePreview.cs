/*
 * Shows a garment's picture on the dummy, with its name and bonuses in an area below that it
 * shares with the shopkeeper's message. Show sets the texts at once, while the picture follows in
 * a callback. The owner must call HideWhenRead on Keeper every frame, or a message would keep the
 * description hidden.
 */
using actor;
using asset;
using core;
using outfit;
using userInterface;

namespace screens;

/// <summary>The dummy of a clothes shop. It wears the selected garment; below it are the garment's name and its effects.</summary>
internal sealed class CostumePreview : Image
{
    private readonly Image _dummy = new();
    private readonly Label _name;
    private readonly CostumeBonusRow _bonuses;
    private Picture? _requestedPicture;

    public CostumePreview(UITheme theme) : base(theme.Picture("booth"))
    {
        _name = new Label("", theme.Style("answer")) { Name = "garment", Wraps = false };
        _bonuses = new CostumeBonusRow(theme);
        var description = new Column { Align = Anchor.Top, Spacing = 4, Children = [_name, _bonuses] };
        Keeper = new KeeperMessage(theme, description);
        Children =
        [
            _dummy,
            new Element { X = 48, Y = 848, Width = 528, Height = 116, Align = Anchor.Center, Children = [description, Keeper] },
        ];
    }

    public KeeperMessage Keeper { get; }

    public void Show(CostumeData costume)
    {
        _name.Text = costume.costumeName;
        _bonuses.Show(costume);
        _bonuses.IsVisible = _bonuses.Children.Count > 0;
        Picture requested = _requestedPicture = GLOBAL.PersonPictures.CostumeOnDummy(costume.id);
        requested.LoadSprite(loaded =>
        {
            // A slow picture must not replace a newer choice: if A is requested, then B, and A
            // loads last, it no longer matches the field and is dropped.
            if (loaded == _requestedPicture) ShowPicture(loaded, isHair: costume.type == CostumeType.Hair);
        });
    }

    /// <summary>Shows hair larger than other garments.</summary>
    private void ShowPicture(Picture? picture, bool isHair)
    {
        // Both rectangles have nearly the same centre: x = 306.5 for hair (15 + 583 / 2), 308 for
        // the rest.
        _dummy.Source = picture;
        (_dummy.X, _dummy.Y, _dummy.Width, _dummy.Height) = isHair ? (15, 72, 583, 752) : (153, 68, 310, 750);
    }
}
