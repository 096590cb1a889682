using localization;
using rules;

namespace ads;

/// <summary>
/// The posters in <c>content/posters</c>: a folder for each language, with a large picture and a banner of each poster. They are
/// shown in turn, from a random one on.
/// </summary>
internal sealed class PosterWall
{
    private const string Strip = "-strip";

    private readonly Stage _stage;
    private readonly string[] _posters;
    private readonly string[] _strips;
    private int _next;

    public PosterWall(Stage stage)
    {
        _stage = stage;
        string folder = Path.Combine(stage.Platform.ContentFolder, "posters", FolderOf(Locale.Indonesia));
        string[] files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.svg") : [];
        ILookup<bool, string> names = files.Order(StringComparer.Ordinal).Select(static file => Path.GetFileNameWithoutExtension(file))
            .ToLookup(static name => name.EndsWith(Strip, StringComparison.Ordinal));
        _posters = [.. names[false]];
        _strips = [.. names[true]];
        _next = stage.Random.Range(0, files.Length);
    }

    /// <summary>The next available poster, or null if there is none.</summary>
    public Picture? NextPoster() => Next(_posters);

    /// <inheritdoc cref="NextPoster"/>
    public Picture? NextStrip() => Next(_strips);

    private Picture? Next(string[] names)
    {
        string[] hanging = [.. names.Where(Hangs)];
        return hanging.Length == 0 ? null
            : _stage.Pictures.Get($"posters/{FolderOf(Localization.CurrentLocale)}/{hanging[_next++ % hanging.Length]}");
    }

    private bool Hangs(string name) => _stage.Content.Find<Poster>(name.Replace(Strip, "")) is not { } poster || poster.when.AllHold();

    private static string FolderOf(Locale language) => language == Locale.English ? "english" : "indonesia";
}
