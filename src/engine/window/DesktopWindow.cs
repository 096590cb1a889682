using System.Numerics;
using Microsoft.Xna.Framework.Graphics;

namespace engine;

/// <summary>
/// The window in which a stage runs. It is the entry point of this folder, the only one that uses MonoGame's graphics. Next, read
/// <see cref="FrameLoop"/>, which runs the stage, and <see cref="Renderer"/>, which draws it.
/// </summary>
public sealed class DesktopWindow : IDisposable
{
    internal const float FrameSeconds = 1 / 60f;

    // Pictures that are still missing after this time can't be loaded.
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(20);

    // Frames without loading after which everything counts as sharp. An element that waits for a picture appears a frame later, and
    // may need other pictures.
    private const int CalmFrames = 3;

    private readonly Stage _stage;
    private readonly FrameLoop _loop;

    /// <param name="stage">Stage to run.</param>
    /// <param name="title">Title of the window.</param>
    /// <param name="size">Size in pixels; null for one that suits the display.</param>
    /// <exception cref="NoScreenException">There is no display.</exception>
    public DesktopWindow(Stage stage, string title, Vector2? size = null)
    {
        _stage = stage;
        SystemMemory.GiveLargeBlocksBack();
        Sdl.Prepare();
        try
        {
            _loop = new FrameLoop(stage, title, size);
        }
        catch (NoSuitableGraphicsDeviceException error)
        {
            throw new NoScreenException("There is no display that supports OpenGL.", error);
        }
    }

    /// <summary>
    /// Tells the player why the game can't start. Programs with a window have no console on Windows, so that a message box
    /// appears there, too.
    /// </summary>
    public static void Explain(string title, string text)
    {
        Console.Error.WriteLine(text);
        if (OperatingSystem.IsWindows()) Sdl.ShowError(title, text);
    }

    /// <summary>Runs the stage until the window is closed, the game quits, or the condition is true.</summary>
    public void Play(Func<bool>? until = null) => _loop.Play(until);

    /// <summary>Draws the current state of the stage and shows it. <see cref="Play"/> does this by itself.</summary>
    public void Draw() => _loop.Show();

    /// <summary>
    /// Saves the current picture as a PNG file, in the size of the window or another one, as soon as everything in it is sharp.
    /// False if the picture is empty, with just one colour.
    /// </summary>
    public bool Capture(string file, Vector2? size = null)
    {
        Vector2 windowSize = _stage.Frame.Size;
        _stage.Frame.Size = size ?? windowSize;
        StandStillUntilSharp();
        Snapshot seen = _loop.Renderer.Take(_stage.Frame);
        _stage.Frame.Size = windowSize;
        seen.Save(file);
        // Frees memory, which a long series of captures would fill otherwise.
        _stage.Pictures.Coming.Clear();
        _loop.GraphicsDevice.Present(); // lets the device release unused textures
        return !seen.IsEmpty;
    }

    public void Dispose() => _loop.Dispose();

    /// <summary>
    /// Runs frames without advancing time, until everything visible has been loaded in its full resolution.
    /// </summary>
    internal void StandStillUntilSharp()
    {
        TimeProvider clock = _stage.Platform.Clock;
        long start = clock.GetTimestamp();
        var rest = new SpinWait();
        _stage.Step(0); // text is sharp from its second frame on
        for (int calm = 0; calm < CalmFrames && clock.GetElapsedTime(start) < LongestWait; calm = _stage.Pictures.IsBusy ? 0 : calm + 1)
        {
            _stage.Step(0);
            rest.SpinOnce();
        }
    }
}

/// <summary>Thrown if there is no display, or none with the necessary graphics.</summary>
public sealed class NoScreenException(string message, Exception? cause = null) : Exception(message, cause);
