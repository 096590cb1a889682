namespace engine;

/// <summary>All pictures, by name. The front door of this folder.</summary>
public sealed class PictureStore
{
    private readonly Dictionary<string, Picture> _pictures = [];

    /// <summary>A picture file of the content folder, without its ending: <c>ui/panel</c>.</summary>
    public Picture Get(string name) => FromSvg(name, new Rect(0, 0, 64, 64), () => "");

    /// <summary>A drawing that the game puts together itself. The text is asked for once, in the background.</summary>
    public Picture FromSvg(string name, Rect bounds, Func<string> svg)
    {
        if (!_pictures.TryGetValue(name, out Picture? picture)) _pictures[name] = picture = new Picture(name, bounds);
        return picture;
    }
}
