/*
 * Builds a framed photo button once, without a picture; Set then supplies the asset, the name and
 * the preview, and can do so again for another asset.
 */
using asset;
using userInterface;

namespace phone;

/// <summary>A photo in the gallery: a preview of a cutscene picture.</summary>
internal sealed class CutsceneView : UIButton
{
    // Slightly higher than the frame, which cuts it.
    private const float PictureHeight = 376;

    private readonly Image _imagePreview = new() { Width = Length.Fill, Height = PictureHeight };
    private CutsceneImageAsset? _asset;

    public CutsceneView(UITheme theme, Action<CutsceneImageAsset> onClick)
    {
        Look = new ButtonLook(theme.Picture("photo")) { HoverScale = 1.02f, PressedScale = 0.98f };
        Sound = ButtonSound.Open;
        // Reads the field when the click happens, so this one handler passes on whichever asset
        // Set stored last. The field starts as null, so Set has to run before the first click.
        Clicked = () => onClick(_asset!);
        Children =
        [
            new Element
            {
                Width = Length.Fill,
                Height = Length.Fill,
                Padding = theme.GetPadding("photo"),
                Children = [new Mask { Width = Length.Fill, Height = Length.Fill, Children = [_imagePreview] }],
            },
            new Image(theme.Picture("photo-tape")) { Anchor = Anchor.Top, Width = Length.Fill },
        ];
    }

    public void Set(CutsceneImageAsset asset)
    {
        _asset = asset;
        Name = asset.name;
        asset.defaultAsset.LoadSpriteInto(_imagePreview);
    }
}
