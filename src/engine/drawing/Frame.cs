using System.Numerics;

namespace engine;

/// <summary>Everything that one frame shows, bottom to top. The renderer draws it; without a window nobody does.</summary>
public sealed class Frame
{
    private const float FocusSeconds = 0.15f;

    // Later she would think that nobody has heard her.
    private const int MostFramesToWait = 30;

    private DrawList _other = new();
    private Vector2 _sizeSeen;
    private bool _wasBlurred;
    private int _framesWaited;

    /// <summary>The size of the window in pixels. Whoever opens the window sets it.</summary>
    public Vector2 Size { get; set; } = new(1920, 1080);

    /// <summary>Whether the window is to fill the whole display. The window follows; without one nothing happens.</summary>
    public bool IsFullScreen { get; set; }

    public Color Background { get; set; } = Color.Hex("#3B2433");

    /// <summary>What lies flat: the ground, paths, rugs.</summary>
    public DrawList Ground { get; } = new();

    /// <summary>The shapes of the shadows on it, taken out of the light.</summary>
    public DrawList Shadows { get; } = new();

    /// <summary>The colour of all shadows.</summary>
    public Color Shade { get; set; }

    /// <summary>Things and people.</summary>
    public DrawList World { get; } = new();

    /// <summary>The light that falls on the world where no lamp stands. White leaves it as it is.</summary>
    public Color GlobalLight { get; set; } = Color.White;

    /// <summary>Lamps and the low sun, laid over the global light. All of it, half as bright as it is, relights the world.</summary>
    public DrawList Lights { get; } = new();

    /// <summary>What stands in the world but shines by itself: rain, bubbles, name tags.</summary>
    public DrawList AboveWorld { get; } = new();

    /// <summary>
    /// Whether all of the above is to be out of focus, so that a panel before it is easy to read. Who wants that says so in
    /// every frame.
    /// </summary>
    public bool IsWorldBlurred { get; set; }

    /// <summary>How far it is by now, from 0 to 1.</summary>
    public float Blur { get; private set; }

    /// <summary>
    /// The canvas: panels, fades, pop-ups. It shows no holes: while something on it has no pixels yet, all of it stays as it was.
    /// </summary>
    public DrawList Screen { get; private set; } = new();

    /// <summary>
    /// Whether she can see this pixel. A mouse that is held down is also heard beside
    /// the window, and must not do anything there.
    /// </summary>
    public bool Shows(Vector2 pixel) => new Rect(default, Size).Contains(pixel);

    internal void Focus(float seconds) => Blur = Math.Clamp(Blur + (IsWorldBlurred ? seconds : -seconds) / FocusSeconds, 0, 1);

    public void Clear()
    {
        IsWorldBlurred = false;
        Ground.Clear();
        Shadows.Clear();
        World.Clear();
        Lights.Clear();
        AboveWorld.Clear();
        (Screen, _other) = (_other, Screen);
        Screen.Clear();
    }

    /// <summary>The screen has been drawn. Answers whether it is seen, and not the one before it.</summary>
    internal bool ShowScreen(bool canWait)
    {
        _framesWaited = Screen.HasHole ? _framesWaited + 1 : 0;
        if (Screen.HasHole && canWait && Size == _sizeSeen && _framesWaited <= MostFramesToWait)
        {
            (Screen, _other) = (_other, Screen);
            IsWorldBlurred = _wasBlurred;
            return false;
        }
        (_wasBlurred, _sizeSeen) = (IsWorldBlurred, Size);
        return true;
    }
}
