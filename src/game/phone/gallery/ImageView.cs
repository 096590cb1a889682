using asset;
using cutscene;
using userInterface;

namespace phone;

/// <summary>
/// Shows a picture of the album on the whole screen: at first the small one, and the full one as soon as it has come. A tap
/// anywhere closes it, and so does Escape.
/// </summary>
internal sealed class ImageView : UIButton
{
    // Who opens it with a double click wants to see it.
    private const double LeastSeconds = 0.4;

    private readonly Element _image = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly CloseButton _buttonClose;
    private CutsceneImageAsset? _loaded;
    private int _turn;
    private double _openedAt;

    public ImageView(Kit kit)
    {
        _buttonClose = new CloseButton(kit, Close) { Name = "closePicture", X = -24, Y = 24 };
        Name = "picture";
        Clicked = Close;
        Sound = ButtonSound.Close;
        Shortcut = Key.Escape;
        TakesFocus = false; // what is chosen is the button
        IsVisible = false;
        Width = Height = Length.Fill;
        Children = [new Fill(Color.Black), _image, _buttonClose];
    }

    public void Set(CutsceneImageAsset asset) => Load(asset).LogFailure(Stage.Current.Log);

    public override bool OnTouch(in Touch touch) =>
        (touch.Kind == TouchKind.Click && Now < _openedAt + LeastSeconds) || base.OnTouch(touch);

    public void Close()
    {
        _turn++;
        IsVisible = false;
        _image.Clear();
        _loaded?.Release();
        _loaded = null;
    }

    private async Task Load(CutsceneImageAsset asset)
    {
        Close();
        int turn = _turn;
        _openedAt = Now;
        IsVisible = true;
        _buttonClose.IsVisible = false;
        _image.Children = [new FullPicture(asset.defaultAsset)];
        bool isLoaded = !(await asset.Download()).IsFail && !(await asset.LoadAsset()).IsFail;
        if (turn != _turn) // she has closed it meanwhile, or opened another
        {
            if (isLoaded) asset.Release();
            return;
        }
        if (isLoaded)
        {
            _loaded = asset;
            _image.Children = [new FullPicture(asset.ResultAsset, asset.firstView)];
        }
        _buttonClose.IsVisible = true;
    }
}
