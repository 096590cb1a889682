using localization;

namespace ads;

/// <summary>
/// All posters of the village, in <c>content/posters</c>: a folder for each language, and in it a full picture of each and a
/// strip. She sees one after the other, from one that chance has picked.
/// </summary>
internal sealed class PosterWall
{
    private const string Strip = "-strip";

    private readonly Stage _stage;
    private readonly string[] _names;
    private int _next;

    public PosterWall(Stage stage)
    {
        _stage = stage;
        string folder = Path.Combine(stage.Machine.ContentFolder, "posters", "indonesia");
        _names = [.. Directory.EnumerateFiles(folder, $"*{Strip}.svg").Select(NameOf).Order(StringComparer.Ordinal)];
        _next = stage.Chance.Range(0, _names.Length);
    }

    public Picture NextPoster() => Next("");
    public Picture NextStrip() => Next(Strip);

    private static string NameOf(string file) => Path.GetFileNameWithoutExtension(file)[..^Strip.Length];

    private Picture Next(string kind)
    {
        string language = Localization.CurrentLocale == Locale.English ? "english" : "indonesia";
        _next = (_next + 1) % _names.Length;
        return _stage.Pictures.Get($"posters/{language}/{_names[_next]}{kind}");
    }
}
