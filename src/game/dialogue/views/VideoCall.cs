using System.Numerics;

namespace dialog;

/// <summary>Somebody far away talks with her, on the screen of a telephone. As long as he holds it to his ear, it is dark there.</summary>
internal sealed class VideoCall : Element
{
    private static readonly Vector2 s_size = new(620, 860);
    private static readonly Rect s_screen = new(90, 62, 440, 798);

    private readonly VillagerPortrait _caller = new() { X = 10, Y = 74, Width = 589, Height = 817 };
    private readonly Image _room;
    private readonly Image _ear;
    private readonly Image _callers;

    public VideoCall(PictureStore pictures)
    {
        (_room, _ear, _callers) = (Layer("phone"), Layer("ear"), Layer("both"));
        var screen = new Mask { ShapePlace = s_screen, Width = s_size.X, Height = s_size.Y, Children = [_caller] };
        Children = [_room, _ear, screen, Layer("glass"), _callers];

        Image Layer(string name) => new(pictures.Get($"people/call/{name}")) { Width = s_size.X, Height = s_size.Y };
    }

    public void Show(SpeakerInfo speaker)
    {
        IsVisible = speaker.IsCalling;
        if (!speaker.IsCalling) return;

        _caller.Show(speaker);
        _ear.IsVisible = speaker.Portrait is null;
        _room.IsVisible = _callers.IsVisible = !_ear.IsVisible;
    }
}
