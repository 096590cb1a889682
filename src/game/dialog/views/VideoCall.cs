using System.Numerics;
using asset;

namespace dialog;

/// <summary>A speaker in a video call, on the screen of a telephone. While he holds it to his ear, the screen is dark.</summary>
internal sealed class VideoCall : Element
{
    private static readonly Vector2 s_size = new(620, 860);
    private static readonly Rect s_screen = new(90, 62, 440, 798);

    // Names of the pictures: the telephone, the same one at the ear, its glass, and the small picture of the people at this end.
    private const string Phone = "phone", Ear = "ear", Glass = "glass", SelfView = "both";

    private readonly VillagerPortrait _caller = new() { X = 10, Y = 74, Width = 589, Height = 817 };
    private readonly Image _phone;
    private readonly Image _ear;
    private readonly Image _selfView;

    public VideoCall(PictureStore pictures)
    {
        _phone = CreateLayer(Phone);
        _ear = CreateLayer(Ear);
        _selfView = CreateLayer(SelfView);
        var screen = new Mask { ShapeBounds = s_screen, Width = s_size.X, Height = s_size.Y, Children = [_caller] };
        Children = [_phone, _ear, screen, CreateLayer(Glass), _selfView];

        Image CreateLayer(string name) => new(GetPicture(pictures, name)) { Width = s_size.X, Height = s_size.Y };
    }

    /// <summary>Draws the telephone in advance.</summary>
    public static Task Prepare(PictureStore pictures) => Task.WhenAll(
        ((string[])[Phone, Ear, Glass, SelfView]).Select(name => GetPicture(pictures, name).LoadSpriteAsync()));

    public void Show(SpeakerInfo speaker)
    {
        IsVisible = speaker.IsInVideoCall;
        if (!speaker.IsInVideoCall) return;

        _caller.Show(speaker);
        _ear.IsVisible = speaker.Portrait is null;
        _phone.IsVisible = !_ear.IsVisible;
        _selfView.IsVisible = !_ear.IsVisible;
    }

    private static Picture GetPicture(PictureStore pictures, string name) => pictures.Get($"people/call/{name}");
}
