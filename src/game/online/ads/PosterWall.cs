using localization;

namespace ads;

/// <summary>
/// All posters of the village, in <c>content/posters</c>: a folder for each language, and in it a full picture of each and a
/// strip. She sees one after the other, from one that chance has picked.
/// </summary>
internal sealed class PosterWall
{
    private const string Strip = "-strip";

    private readonly Picture[] _posters;
    private readonly Picture[] _strips;
    private int _next;

    public PosterWall(Stage stage)
    {
        string language = Localization.CurrentLocale == Locale.English ? "english" : "indonesia";
        string folder = Path.Combine(stage.Machine.ContentFolder, "posters", language);
        string[] files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.svg") : [];
        ILookup<bool, Picture> pictures = files.Order(StringComparer.Ordinal).Select(Path.GetFileNameWithoutExtension)
            .ToLookup(static name => name!.EndsWith(Strip), name => stage.Pictures.Get($"posters/{language}/{name}"));
        _posters = [.. pictures[false]];
        _strips = [.. pictures[true]];
        _next = stage.Chance.Range(0, files.Length);
    }

    /// <summary>Null when the villagers advertise nothing.</summary>
    public Picture? NextPoster() => Next(_posters);

    /// <inheritdoc cref="NextPoster"/>
    public Picture? NextStrip() => Next(_strips);

    private Picture? Next(Picture[] pictures) => pictures.Length == 0 ? null : pictures[_next++ % pictures.Length];
}
