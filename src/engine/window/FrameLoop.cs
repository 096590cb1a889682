using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vector2 = System.Numerics.Vector2;

namespace engine;

/// <summary>Plays the stage sixty times a second in a native window: events, step, picture.</summary>
internal sealed class FrameLoop : Game
{
    // In the background half the pictures do.
    private static readonly TimeSpan BackgroundRest = TimeSpan.FromMilliseconds(30);

    // After a hitch (the laptop slept) the game goes on where it was; it does not catch up.
    private static readonly TimeSpan LongestFrame = TimeSpan.FromMilliseconds(100);

    private readonly Stage _stage;
    private readonly GraphicsDeviceManager _graphics;
    private readonly WindowInput _input;
    private Func<bool>? _until;

    public FrameLoop(Stage stage, string title, Vector2? size)
    {
        _stage = stage;
        _graphics = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef, // textures larger than 2048
            PreferredDepthStencilFormat = DepthFormat.Depth24Stencil8,
            HardwareModeSwitch = false, // a full screen keeps the display's own size: switching takes no time and all stays sharp
            IsFullScreen = stage.Frame.IsFullScreen,
        };
        Resize(size ?? SizeForDisplay());
        stage.Frame.Size = new Vector2(_graphics.PreferredBackBufferWidth, _graphics.PreferredBackBufferHeight);
        stage.Pictures.HasViewer = true;
        stage.Step(0); // so the other cores make the first pictures while this one opens the window

        Window.Title = title;
        _graphics.ApplyChanges();
        Window.AllowUserResizing = true;
        IsMouseVisible = true;
        InactiveSleepTime = BackgroundRest;
        MaxElapsedTime = LongestFrame;
        Renderer = new Renderer(GraphicsDevice);
        _input = new WindowInput(stage);
        stage.Machine.Clipboard = new WindowClipboard();
    }

    public Renderer Renderer { get; }

    private bool IsOver => _stage.Machine.IsQuitting || _until?.Invoke() == true;
    private bool IsMinimized => Sdl.FlagsOf(Window.Handle).HasFlag(Sdl.WindowFlags.Minimized);

    public void Play(Func<bool>? until)
    {
        _until = until;
        Guard(static loop => loop.Rehearse());
        Run();
    }

    /// <summary>Draws at once, outside of the loop.</summary>
    public void Show()
    {
        Draw();
        GraphicsDevice.Present();
    }

    protected override void Update(GameTime gameTime)
    {
        Sdl.PumpEvents(); // what the player did while the loop rested counts in this frame
        FollowDisplay();
        Guard(static loop => loop._stage.Step(GameWindow.FrameSeconds));
        if (IsOver) Exit();
        if (IsMinimized) SuppressDraw();
    }

    protected override void Draw(GameTime gameTime) => Guard(static loop => loop.Draw());

    protected override void OnActivated(object sender, EventArgs args) => _stage.IsResting = false;
    protected override void OnDeactivated(object sender, EventArgs args) => _stage.IsResting = _until is null;

    protected override void OnExiting(object sender, ExitingEventArgs args)
    {
        if (IsOver) return;

        args.Cancel = true;
        _stage.Machine.AskToQuit();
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

    private void Draw()
    {
        Renderer.FillAhead(_stage.Pictures.Coming);
        Renderer.Draw(_stage.Frame);
    }

    /// <summary>The graphics card learns its part before the window is there: it would open black.</summary>
    private void Rehearse()
    {
        _stage.Step(0);
        Show();
    }

    // The largest that leaves room for the system's own bars.
    private static Vector2 SizeForDisplay()
    {
        DisplayMode display = GraphicsAdapter.DefaultAdapter.CurrentDisplayMode;
        float scale = MathF.Min(display.Width / 16f, display.Height / 9f) * 0.8f;
        return new Vector2(16 * scale, 9 * scale);
    }

    private void Resize(Vector2 size)
    {
        _graphics.PreferredBackBufferWidth = (int)size.X;
        _graphics.PreferredBackBufferHeight = (int)size.Y;
    }

    /// <summary>The stage learns how large the window is; the window fills the display when the stage wants it.</summary>
    private void FollowDisplay()
    {
        Frame frame = _stage.Frame;
        if (frame.IsFullScreen != _graphics.IsFullScreen) _graphics.ToggleFullScreen();

        PresentationParameters shown = GraphicsDevice.PresentationParameters;
        frame.Size = new Vector2(Math.Max(1, shown.BackBufferWidth), Math.Max(1, shown.BackBufferHeight));
        if (!frame.IsFullScreen) Resize(frame.Size); // to come back to it from the full screen
    }

    private void Guard(Action<FrameLoop> part)
    {
        try
        {
            part(this);
        }
        catch (Exception error)
        {
            _stage.Log.Exception(error, "the frame");
        }
    }
}
