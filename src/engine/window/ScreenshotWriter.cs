using System.Numerics;

namespace engine;

/// <summary>
/// A page of a <see cref="ScreenshotWriter"/>: its file name, a callback that fills an empty scene, and the time for which the
/// scene plays before it is drawn.
/// </summary>
public sealed record ScreenshotPage(string Name, Action<Scene> Build, float Seconds = 1);

/// <summary>
/// Draws pages into picture files, faster than in real time. Used to look at the game's screens, and by the build to find screens
/// that stay empty.
/// </summary>
public sealed class ScreenshotWriter(Stage stage, string folder, Vector2 size)
{
    /// <summary>Draws all pages. Returns the exit code for the program: 0, or 1 if a page is empty.</summary>
    /// <exception cref="NoScreenException">There is no display.</exception>
    public int Draw(IEnumerable<ScreenshotPage> pages)
    {
        using var window = new DesktopWindow(stage, "Screenshots");
        int empty = 0;
        foreach (ScreenshotPage page in pages)
        {
            if (Draw(page, window)) continue;
            stage.Log.Error($"The page '{page.Name}' is empty.");
            empty++;
        }
        return empty == 0 ? 0 : 1;
    }

    private bool Draw(ScreenshotPage page, DesktopWindow window)
    {
        Scene scene = stage.AddScene(page.Name);
        stage.Activate(scene);
        stage.Frame.Size = size;
        page.Build(scene);
        window.WaitUntilSharp();
        for (float played = 0; played < page.Seconds; played += DesktopWindow.FrameSeconds)
        {
            stage.Step(DesktopWindow.FrameSeconds);
        }
        bool hasContent = window.Capture(Path.Combine(folder, page.Name + ".png"), size);
        scene.Unload();
        return hasContent;
    }
}
