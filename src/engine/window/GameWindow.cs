using System.Numerics;
using Microsoft.Xna.Framework.Graphics;

namespace engine;

/// <summary>
/// The window that a stage is seen and played in: the front door of this folder, the only one that knows of
/// MonoGame's graphics. Read on in <see cref="FrameLoop"/>, which plays, and in <see cref="Renderer"/>, which draws.
/// </summary>
public sealed class GameWindow : IDisposable
{
    internal const float FrameSeconds = 1 / 60f;

    // A picture that is still not there has no hope.
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(20);

    // Whoever waits for a picture shows himself a frame after it is there.
    private const int CalmFrames = 3;

    private readonly Stage _stage;
    private readonly FrameLoop _loop;

    /// <param name="stage">What is played.</param>
    /// <param name="title">Stands on the window's frame.</param>
    /// <param name="size">In pixels. Without it the window suits the display.</param>
    /// <exception cref="NoScreenException">There is no display.</exception>
    public GameWindow(Stage stage, string title, Vector2? size = null)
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
            throw new NoScreenException("There is no screen that can show OpenGL graphics.", error);
        }
    }

    /// <summary>
    /// Says why there is no game to see. On Windows a program that opens windows has no console, so it gets a small one there.
    /// </summary>
    public static void Explain(string title, string text)
    {
        Console.Error.WriteLine(text);
        if (OperatingSystem.IsWindows()) Sdl.ShowError(title, text);
    }

    /// <summary>Plays until the window is closed, the game quits, or this holds.</summary>
    public void Play(Func<bool>? until = null) => _loop.Play(until);

    /// <summary>Draws what the last step left, and shows it. <see cref="Play"/> does so by itself.</summary>
    public void Draw() => _loop.Show();

    /// <summary>
    /// Writes what is seen now as a PNG file, in the size of the window or in another, as soon as all of it is sharp.
    /// False when nothing is seen: the whole picture has one colour.
    /// </summary>
    public bool Capture(string file, Vector2? size = null)
    {
        Vector2 windowSize = _stage.Frame.Size;
        _stage.Frame.Size = size ?? windowSize;
        StandStillUntilSharp();
        Snapshot seen = _loop.Renderer.Take(_stage.Frame);
        _stage.Frame.Size = windowSize;
        seen.Save(file);
        // Without this, one page after another would fill the whole memory.
        _stage.Pictures.Coming.Clear();
        _loop.GraphicsDevice.Present(); // only then does the device let go of what nobody uses any more
        return !seen.IsEmpty;
    }

    public void Dispose() => _loop.Dispose();

    /// <summary>Lets no time pass until all that is seen has its own pixels, also what has only waited for others to be there.</summary>
    internal void StandStillUntilSharp()
    {
        TimeProvider clock = _stage.Machine.Clock;
        long start = clock.GetTimestamp();
        var rest = new SpinWait();
        _stage.Step(0); // letters take their own pixels once their size has stayed for a frame
        for (int calm = 0; calm < CalmFrames && clock.GetElapsedTime(start) < LongestWait; calm = _stage.Pictures.IsBusy ? 0 : calm + 1)
        {
            _stage.Step(0);
            rest.SpinOnce();
        }
    }
}

/// <summary>There is no display, or it cannot draw.</summary>
public sealed class NoScreenException(string message, Exception? cause = null) : Exception(message, cause);
