using System.Numerics;

namespace engine;

/// <summary>Everything that one frame shows, in layers from back to front. The stage fills it, and the renderer draws it.</summary>
public sealed class Frame
{
    private const float BlurFadeSeconds = 0.15f;

    // How long the previous screen may stay while pictures are missing. After that, the game would seem not to react.
    private const int MaxFramesToWait = 30;

    private DrawList _previousScreen = new();
    private Vector2 _lastShownSize;
    private bool _wasBlurred;
    private int _framesWaited;

    /// <summary>Size of the window in pixels, set by the window.</summary>
    public Vector2 Size { get; set; } = new(1920, 1080);

    /// <summary>Whether the window should fill the whole display. Has no effect without a window.</summary>
    public bool IsFullScreen { get; set; }

    public Color Background { get; set; } = Color.Hex("#3B2433");

    /// <summary>What lies flat on the ground, such as paths and rugs, and the ground itself.</summary>
    public DrawList Ground { get; } = new();

    /// <summary>Shapes of the shadows on the ground.</summary>
    public DrawList Shadows { get; } = new();

    /// <summary>The colour of all shadows.</summary>
    public Color ShadowColor { get; set; }

    /// <summary>Upright objects and people.</summary>
    public DrawList World { get; } = new();

    /// <summary>Light on the world where no lamp shines. White leaves it as it is.</summary>
    public Color GlobalLight { get; set; } = Color.White;

    /// <summary>
    /// Lamps and low sun. Drawn over the global light, they form the light map, which is applied by <see cref="Blend.Relight"/>.
    /// </summary>
    public DrawList Lights { get; } = new();

    /// <summary>Objects in the world that are not affected by light: rain, bubbles, name tags.</summary>
    public DrawList AboveWorld { get; } = new();

    /// <summary>Whether to blur the world, so that a panel in front of it is easy to read. Must be set anew in each frame.</summary>
    public bool IsWorldBlurred { get; set; }

    /// <summary>Current strength of the blur, from 0 to 1.</summary>
    public float Blur { get; private set; }

    /// <summary>
    /// The canvases: panels, fades and pop-ups. While any picture on them has no pixels yet, the previous screen stays visible, for
    /// half a second at most.
    /// </summary>
    public DrawList Screen { get; private set; } = new();

    /// <summary>
    /// Whether a pixel is inside the window. While a mouse button is held, the pointer is also reported outside, and must not do
    /// anything there.
    /// </summary>
    public bool Contains(Vector2 pixel) => new Rect(default, Size).Contains(pixel);

    internal void UpdateBlur(float seconds) => Blur = Math.Clamp(Blur + (IsWorldBlurred ? seconds : -seconds) / BlurFadeSeconds, 0, 1);

    /// <summary>Empties the frame for new draw commands. Keeps the last screen for <see cref="TryShowScreen"/>.</summary>
    public void Clear()
    {
        IsWorldBlurred = false;
        Ground.Clear();
        Shadows.Clear();
        World.Clear();
        Lights.Clear();
        AboveWorld.Clear();
        (Screen, _previousScreen) = (_previousScreen, Screen);
        Screen.Clear();
    }

    /// <summary>
    /// Finishes the screen after the canvases were drawn. Returns false if the previous screen stays visible, since pictures are
    /// missing.
    /// </summary>
    /// <param name="canWait">Whether the previous screen can still be drawn.</param>
    internal bool TryShowScreen(bool canWait)
    {
        _framesWaited = Screen.HasMissingPicture ? _framesWaited + 1 : 0;
        if (Screen.HasMissingPicture && canWait && Size == _lastShownSize && _framesWaited <= MaxFramesToWait)
        {
            (Screen, _previousScreen) = (_previousScreen, Screen);
            IsWorldBlurred = _wasBlurred;
            return false;
        }
        _wasBlurred = IsWorldBlurred;
        _lastShownSize = Size;
        return true;
    }
}
