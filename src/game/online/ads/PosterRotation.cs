using localization;
using rules;

namespace ads;

/// <summary>
/// The posters in <c>content/posters</c>: a folder for each language, with a large picture and a banner of each poster. They are
/// shown in turn, from a random one on.
/// </summary>
internal sealed class PosterRotation
{
    private const string BannerSuffix = "-strip";

    private readonly Stage _stage;
    private readonly string[] _posters;
    private readonly string[] _banners;
    private int _nextIndex;

    public PosterRotation(Stage stage)
    {
        _stage = stage;
        string folder = Path.Combine(stage.Platform.ContentFolder, "posters", FolderOf(Locale.Indonesia));
        string[] files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.svg") : [];
        ILookup<bool, string> names = files.Order(StringComparer.Ordinal).Select(static file => Path.GetFileNameWithoutExtension(file))
            .ToLookup(static name => name.EndsWith(BannerSuffix, StringComparison.Ordinal));
        _posters = [.. names[false]];
        _banners = [.. names[true]];
        _nextIndex = stage.Random.Range(0, files.Length);
    }

    /// <summary>The next available poster, or null if there is none.</summary>
    public Picture? NextPoster() => Next(_posters);

    /// <summary>The banner of the next available poster, or null if there is none.</summary>
    public Picture? NextBanner() => Next(_banners);

    private Picture? Next(string[] names)
    {
        string[] available = [.. names.Where(IsAvailable)];
        return available.Length == 0 ? null
            : _stage.Pictures.Get($"posters/{FolderOf(Localization.CurrentLocale)}/{available[_nextIndex++ % available.Length]}");
    }

    private bool IsAvailable(string name) =>
        _stage.Content.Find<PosterConditions>(name.Replace(BannerSuffix, "")) is not { } poster || poster.when.AllHold();

    private static string FolderOf(Locale language) => language == Locale.English ? "english" : "indonesia";
}
