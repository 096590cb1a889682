/*
 * Reads the poster folder of one language and sorts its files by path, so the order on the sheet
 * is stable. Names ending in "-strip" go to the lower grid, the others to the upper one; both are
 * built by Sheet.
 */
namespace pictures;

/// <summary>All advertisements in one language: the posters, and below them the banners.</summary>
internal sealed class PosterSheet(string language) : Canvas
{
    protected override void OnCreate()
    {
        string folder = Path.Combine(Stage.Platform.ContentFolder, "posters", language);
        string[] names = [.. from file in Directory.GetFiles(folder) orderby file select Path.GetFileNameWithoutExtension(file)];
        Children =
        [
            Sheet(names.Where(static name => !name.EndsWith("-strip")), columns: 4, width: 444, height: 250),
            Sheet(names.Where(static name => name.EndsWith("-strip")), columns: 4, width: 460, height: 69, y: 800),
        ];
    }

    private Grid Sheet(IEnumerable<string> names, int columns, float width, float height, float y = 0) => new()
    {
        Y = y,
        Columns = columns,
        Spacing = 8,
        Children =
        [
            .. from name in names
               select new Image(Stage.Pictures.Get($"posters/{language}/{name}")) { Width = width, Height = height },
        ],
    };
}
