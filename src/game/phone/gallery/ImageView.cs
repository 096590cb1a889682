using asset;
using cutscene;
using userInterface;

namespace phone;

/// <summary>
/// Shows a picture of the album on the whole screen: at first the small one, and the full one as soon as it has come. It can
/// be closed then.
/// </summary>
internal sealed class ImageView : Element
{
    private readonly Element _image = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly CloseButton _buttonClose;
    private CutsceneImageAsset? _loaded;
    private int _turn;

    public ImageView(Kit kit)
    {
        _buttonClose = new CloseButton(kit, Close) { Name = "closePicture", X = -24, Y = 24 };
        IsVisible = false;
        Width = Height = Length.Fill;
        Children = [new Fill(Color.Black), _image, _buttonClose];
    }

    public void Set(CutsceneImageAsset asset) => _ = Load(asset);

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
