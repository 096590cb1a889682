using System.Numerics;

namespace engine;

/// <summary>
/// One picture of a gallery: its file name, who puts into the empty scene what is
/// to be seen, and how long that plays first.
/// </summary>
public sealed record GalleryPage(string Name, Action<Scene> Build, float Seconds = 1);

/// <summary>
/// Draws pages into picture files, faster than they play. So we see what we build, and the build notices a screen that
/// stays empty.
/// </summary>
public sealed class Gallery(Stage stage, string folder, Vector2 size)
{
    /// <summary>Returns how the program is to end: 0, or 1 when a page stayed empty.</summary>
    /// <exception cref="NoScreenException">There is no display.</exception>
    public int Draw(IEnumerable<GalleryPage> pages)
    {
        using var window = new GameWindow(stage, "Gallery");
        int empty = 0;
        foreach (GalleryPage page in pages)
        {
            if (Draw(page, window)) continue;
            stage.Log.Error($"The page '{page.Name}' stayed empty.");
            empty++;
        }
        return empty == 0 ? 0 : 1;
    }

    private bool Draw(GalleryPage page, GameWindow window)
    {
        Scene scene = stage.AddScene(page.Name);
        stage.Activate(scene);
        stage.Frame.Size = size;
        page.Build(scene);
        window.StandStillUntilSharp();
        for (float played = 0; played < page.Seconds; played += GameWindow.FrameSeconds) stage.Step(GameWindow.FrameSeconds);
        bool isSeen = window.Capture(Path.Combine(folder, page.Name + ".png"), size);
        scene.Unload();
        return isSeen;
    }
}
