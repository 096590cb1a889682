using asset;
using cutscene;
using userInterface;

namespace phone;

/// <summary>
/// Shows a picture of the gallery in full screen: first the preview, then the full picture when it has loaded. A tap or Escape
/// closes it.
/// </summary>
internal sealed class ImageView : UIButton
{
    // Ignores clicks for this time: the second click of a double click would close the picture that the first one has opened.
    private const double MinOpenSeconds = 0.4;

    private readonly Element _image = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly CloseButton _buttonClose;
    private CutsceneImageAsset? _loadedAsset;
    private int _loadCount;
    private double _openTime;

    public ImageView(UITheme theme)
    {
        _buttonClose = new CloseButton(theme, Close) { Name = "closePicture", X = -24, Y = 24 };
        Name = "picture";
        Clicked = Close;
        Sound = ButtonSound.Close;
        Shortcut = Key.Escape;
        TakesFocus = false; // focus goes to the close button
        IsVisible = false;
        Width = Height = Length.Fill;
        Children = [new Fill(Color.Black), _image, _buttonClose];
    }

    /// <summary>Opens this picture.</summary>
    public void Set(CutsceneImageAsset asset) => Load(asset).LogFailure(Stage.Current.Log);

    public override bool OnTouch(in Touch touch) =>
        (touch.Kind == TouchKind.Click && Now < _openTime + MinOpenSeconds) || base.OnTouch(touch);

    public void Close()
    {
        _loadCount++;
        IsVisible = false;
        _image.Clear();
        _loadedAsset?.Release();
        _loadedAsset = null;
    }

    private async Task Load(CutsceneImageAsset asset)
    {
        Close();
        int loadNumber = _loadCount;
        _openTime = Now;
        IsVisible = true;
        _buttonClose.IsVisible = false;
        _image.Children = [new FullPicture(asset.defaultAsset)];
        bool isLoaded = !(await asset.Download()).IsFail && !(await asset.LoadAsset()).IsFail;
        // The player has closed the picture or opened another one.
        if (loadNumber != _loadCount)
        {
            if (isLoaded) asset.Release();
            return;
        }
        if (isLoaded)
        {
            _loadedAsset = asset;
            _image.Children = [new FullPicture(asset.ResultAsset, asset.firstView)];
        }
        _buttonClose.IsVisible = true;
    }
}
