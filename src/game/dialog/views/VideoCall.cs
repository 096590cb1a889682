using System.Numerics;
using asset;

namespace dialog;

/// <summary>A speaker in a video call, on the screen of a telephone. While he holds it to his ear, the screen is dark.</summary>
internal sealed class VideoCall : Element
{
    private static readonly Vector2 s_size = new(620, 860);
    private static readonly Rect s_screen = new(90, 62, 440, 798);

    // From back to front. The caller's portrait is behind the glass.
    private static readonly string[] s_layers = ["phone", "ear", "glass", "both"];

    private readonly VillagerPortrait _caller = new() { X = 10, Y = 74, Width = 589, Height = 817 };
    private readonly Image _phone;
    private readonly Image _ear;
    private readonly Image _participants;

    public VideoCall(PictureStore pictures)
    {
        Image[] layers = [.. Layers(pictures).Select(static layer => new Image(layer) { Width = s_size.X, Height = s_size.Y })];
        (_phone, _ear, Image glass, _participants) = (layers[0], layers[1], layers[2], layers[3]);
        var screen = new Mask { ShapeBounds = s_screen, Width = s_size.X, Height = s_size.Y, Children = [_caller] };
        Children = [_phone, _ear, screen, glass, _participants];
    }

    /// <summary>Draws the telephone in advance.</summary>
    public static Task Prepare(PictureStore pictures) => Task.WhenAll(Layers(pictures).Select(SpriteExtensions.LoadSpriteAsync));

    public void Show(SpeakerInfo speaker)
    {
        IsVisible = speaker.IsInVideoCall;
        if (!speaker.IsInVideoCall) return;

        _caller.Show(speaker);
        _ear.IsVisible = speaker.Portrait is null;
        _phone.IsVisible = _participants.IsVisible = !_ear.IsVisible;
    }

    private static IEnumerable<Picture> Layers(PictureStore pictures) => s_layers.Select(name => pictures.Get($"people/call/{name}"));
}
