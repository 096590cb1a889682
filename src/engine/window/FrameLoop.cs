using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vector2 = System.Numerics.Vector2;

namespace engine;

/// <summary>
/// The main loop: runs the stage sixty times a second in a native window. In each frame, it handles events, advances the stage
/// and draws it.
/// </summary>
internal sealed class FrameLoop : Game
{
    // Halves the frame rate in the background.
    private static readonly TimeSpan BackgroundSleepTime = TimeSpan.FromMilliseconds(30);

    // After a pause, for example because the laptop was asleep, the game continues where it was, without catching up.
    private static readonly TimeSpan MaxFrameTime = TimeSpan.FromMilliseconds(100);

    // Part of the display that the window takes. The rest is for the system's own bars.
    private const float DisplayFraction = 0.8f;

    private readonly Stage _stage;
    private readonly GraphicsDeviceManager _graphics;
    private readonly WindowInput _input;
    private Func<bool>? _stopCondition;

    public FrameLoop(Stage stage, string title, Vector2? size)
    {
        _stage = stage;
        _graphics = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef, // textures larger than 2048
            PreferredDepthStencilFormat = DepthFormat.Depth24Stencil8,
            HardwareModeSwitch = false, // keeps the display's resolution
            IsFullScreen = stage.Frame.IsFullScreen,
        };
        Resize(size ?? SizeForDisplay());
        stage.Frame.Size = new Vector2(_graphics.PreferredBackBufferWidth, _graphics.PreferredBackBufferHeight);
        stage.Pictures.IsRendering = true;
        // Starts loading the first pictures on other threads, while this one opens the window.
        stage.Step(0);

        Window.Title = title;
        _graphics.ApplyChanges();
        Window.AllowUserResizing = true;
        IsMouseVisible = true;
        InactiveSleepTime = BackgroundSleepTime;
        MaxElapsedTime = MaxFrameTime;
        Renderer = new Renderer(GraphicsDevice);
        _input = new WindowInput(stage);
        stage.Platform.Clipboard = new WindowClipboard();
    }

    public Renderer Renderer { get; }

    private bool ShouldExit => _stage.Platform.IsQuitting || _stopCondition?.Invoke() == true;
    private bool IsMinimized => Sdl.GetWindowFlags(Window.Handle).HasFlag(Sdl.WindowFlags.Minimized);

    public void RunUntil(Func<bool>? until)
    {
        _stopCondition = until;
        RunSafely(static loop => loop.DrawFirstFrame());
        Run();
    }

    /// <summary>Draws a frame outside of the main loop.</summary>
    public void DrawAndPresent()
    {
        DrawFrame();
        GraphicsDevice.Present();
    }

    protected override void Update(GameTime gameTime)
    {
        Sdl.PumpEvents(); // includes the latest input
        SyncDisplay();
        RunSafely(static loop => loop._stage.Step(DesktopWindow.FrameSeconds));
        if (ShouldExit) Exit();
        if (IsMinimized) SuppressDraw();
    }

    protected override void Draw(GameTime gameTime) => RunSafely(static loop => loop.DrawFrame());

    protected override void OnActivated(object sender, EventArgs args) => _stage.IsSuspended = false;

    // A run with a stop condition, such as one for a screenshot, continues in the background.
    protected override void OnDeactivated(object sender, EventArgs args) => _stage.IsSuspended = _stopCondition is null;

    protected override void OnExiting(object sender, ExitingEventArgs args)
    {
        if (ShouldExit) return;

        args.Cancel = true;
        _stage.Platform.RequestQuit();
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
        {
            _input.Dispose();
            Renderer.Dispose();
        }
        base.Dispose(disposing);
    }

    private void DrawFrame()
    {
        Renderer.UploadAhead(_stage.Pictures.PagesToUpload);
        Renderer.Draw(_stage.Frame);
    }

    /// <summary>
    /// Draws a frame before the window is shown. The first one takes the graphics card longer, and the window would open black.
    /// </summary>
    private void DrawFirstFrame()
    {
        _stage.Step(0);
        DrawAndPresent();
    }

    /// <summary>Size of a window that suits the display, with an aspect ratio of 16 to 9.</summary>
    private static Vector2 SizeForDisplay()
    {
        DisplayMode display = GraphicsAdapter.DefaultAdapter.CurrentDisplayMode;
        return new Vector2(16, 9) * MathF.Min(display.Width / 16f, display.Height / 9f) * DisplayFraction;
    }

    private void Resize(Vector2 size)
    {
        _graphics.PreferredBackBufferWidth = (int)size.X;
        _graphics.PreferredBackBufferHeight = (int)size.Y;
    }

    /// <summary>
    /// Passes the size of the window to the stage, and switches to full screen and back when the stage requests it.
    /// </summary>
    private void SyncDisplay()
    {
        Frame frame = _stage.Frame;
        if (frame.IsFullScreen != _graphics.IsFullScreen) _graphics.ToggleFullScreen();

        PresentationParameters presentation = GraphicsDevice.PresentationParameters;
        frame.Size = new Vector2(Math.Max(1, presentation.BackBufferWidth), Math.Max(1, presentation.BackBufferHeight));
        if (!frame.IsFullScreen) Resize(frame.Size); // restored when leaving full screen
    }

    private void RunSafely(Action<FrameLoop> step)
    {
        try
        {
            step(this);
        }
        catch (Exception error)
        {
            _stage.Log.Exception(error, "the frame");
        }
    }
}
