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
    private static readonly TimeSpan MaxWaitTime = TimeSpan.FromSeconds(20);

    // Frames without loading after which everything counts as sharp. An element that waits for a picture appears a frame later, and
    // may need other pictures.
    private const int IdleFramesUntilSharp = 3;

    private readonly Stage _stage;
    private readonly FrameLoop _loop;

    /// <param name="stage">Stage to run.</param>
    /// <param name="title">Title of the window.</param>
    /// <param name="size">Size in pixels; null for one that suits the display.</param>
    /// <exception cref="NoScreenException">There is no display.</exception>
    public DesktopWindow(Stage stage, string title, Vector2? size = null)
    {
        _stage = stage;
        SystemMemory.ReturnLargeBlocksToSystem();
        Sdl.SetHints();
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
    /// Tells the player why the game can't start. Programs with a window have no console on Windows, so a message box
    /// appears there, too.
    /// </summary>
    public static void ShowError(string title, string text)
    {
        Console.Error.WriteLine(text);
        if (OperatingSystem.IsWindows()) Sdl.ShowError(title, text);
    }

    /// <summary>Runs the stage until the window is closed, the game quits, or the condition is true.</summary>
    public void Run(Func<bool>? until = null) => _loop.RunUntil(until);

    /// <summary>Draws the current state of the stage and shows it. <see cref="Run"/> does this by itself.</summary>
    public void Draw() => _loop.DrawAndPresent();

    /// <summary>
    /// Saves the current picture as a PNG file, in the size of the window or another one, as soon as everything in it is sharp.
    /// False if the picture is empty, with just one colour.
    /// </summary>
    public bool Capture(string file, Vector2? size = null)
    {
        Vector2 windowSize = _stage.Frame.Size;
        _stage.Frame.Size = size ?? windowSize;
        WaitUntilSharp();
        Snapshot snapshot = _loop.Renderer.Capture(_stage.Frame);
        _stage.Frame.Size = windowSize;
        snapshot.Save(file);
        // Frees memory, which a long series of captures would fill otherwise.
        _stage.Pictures.PagesToUpload.Clear();
        _loop.GraphicsDevice.Present(); // lets the device release unused textures
        return !snapshot.IsEmpty;
    }

    public void Dispose() => _loop.Dispose();

    /// <summary>
    /// Runs frames without advancing time, until everything visible has been loaded in its full resolution, or <see cref="MaxWaitTime"/>
    /// has passed.
    /// </summary>
    internal void WaitUntilSharp()
    {
        TimeProvider clock = _stage.Platform.Clock;
        long start = clock.GetTimestamp();
        var spinWait = new SpinWait();
        _stage.Step(0); // text is sharp from its second frame on
        int idleFrames = 0;
        while (idleFrames < IdleFramesUntilSharp && clock.GetElapsedTime(start) < MaxWaitTime)
        {
            _stage.Step(0);
            spinWait.SpinOnce();
            idleFrames = _stage.Pictures.IsBusy ? 0 : idleFrames + 1;
        }
    }
}

/// <summary>Thrown if there is no display, or none with the necessary graphics.</summary>
public sealed class NoScreenException(string message, Exception? cause = null) : Exception(message, cause);
