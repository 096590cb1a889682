using System.Numerics;
using flows;
using item;
using localization;
using pictures;

// Draws all pages, or the named ones, in a small and in a large window. With the arguments "scene" and the name of a cutscene, it
// draws sheets with a picture of each line instead. Facts can follow, such as "Rumah=1".
string folder = Path.Combine("artifacts", "pictures");
string data = Path.Combine(folder, "data");
bool isFine = true;
foreach (Vector2 size in (Vector2[])[new(1280, 720), new(2560, 1440)])
{
    if (Directory.Exists(data)) Directory.Delete(data, recursive: true); // begin without saves
    using var stage = new Stage(new Platform
    {
        DataFolder = data,
        Seed = 7,
        Setting = static name => name.EndsWith("_PAGE") ? "https://pelundi.example" : name == "PELUNDI_STORY" ? "off" : null,
    });
    stage.Log.Written += line =>
    {
        Console.Error.WriteLine(line);
        isFine &= line.Kind is LogKind.Message or LogKind.Warning;
    };
    Task reading = stage.Content.AddKinds().Load();
    while (!reading.IsCompleted) stage.Step(0);
    Localization.Init();
    ItemDatabase.Initialize(ItemClasses.CreateFactories());
    if (args is ["scene", var name, .. var facts])
    {
        new CutsceneContactSheets(stage, Path.Combine(folder, "scenes"), facts).Draw(name);
        break;
    }
    IEnumerable<ScreenshotPage> pages = new ScreenshotPages(stage).All.Where(page => args.Length == 0 || args.Contains(page.Name));
    isFine &= new ScreenshotWriter(stage, Path.Combine(folder, $"{size.Y}"), size).Draw(pages) == 0;
}
return isFine ? 0 : 1;
