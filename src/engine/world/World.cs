using System.Numerics;

namespace engine;

/// <summary>
/// Draws the things of all scenes as the <see cref="Camera"/> sees them, with light and shadows. Read <see cref="Thing"/> next:
/// it defines which thing is in front.
/// </summary>
public sealed class World(Stage stage)
{
    private readonly List<Thing> _things = [];
    private readonly List<Camera> _cameras = [];
    private long _arrivals;

    /// <summary>The current view. Without a camera it stays where it was.</summary>
    public View View { get; private set; } = View.Around(default, default, height: 16, stage.Frame.Size);

    /// <summary>The main camera: the one that was enabled last.</summary>
    public Camera? Camera => _cameras.Count > 0 ? _cameras[^1] : null;

    /// <summary>
    /// Strength of the wind, from 0 for a breeze to 1 for a storm. Affects everything with a windy <see cref="Motion"/>.
    /// </summary>
    public float Storm { get; set; }

    /// <summary>Time on the clocks in the world, in minutes since midnight.</summary>
    public float ClockMinutes { get; set; }

    internal LightLayer Lights { get; } = new();

    /// <summary>Sun of the current place, or null indoors.</summary>
    internal Sun? Sun { get; set; }

    /// <summary>Converts a pixel of the window to a point in the world.</summary>
    public Vector2 PointAt(Vector2 pixels) => View.ToWorld(pixels);

    /// <summary>Adds everything touchable at a point of the world, from front to back.</summary>
    internal void FindTouched(Vector2 point, List<ITouchable> found)
    {
        for (int i = _things.Count - 1; i >= 0; i--)
        {
            if (!_things[i].IsTouchedAt(point)) continue;
            for (SceneObject? owner = _things[i].Object; owner is not null; owner = owner.Parent) AddTouchables(owner, found);
        }
    }

    internal void Add(Thing thing) => _things.Add(thing);
    internal void Add(Camera camera) => _cameras.Add(camera);
    internal void Remove(Thing thing) => _things.Remove(thing);
    internal void Remove(Camera camera) => _cameras.Remove(camera);
    internal long CountArrival() => ++_arrivals;

    /// <summary>
    /// Moves the camera and sorts things by depth. Called after everything else has moved, and before the canvases are laid out.
    /// </summary>
    internal void Look(float seconds)
    {
        Vector2 window = Vector2.Max(stage.Frame.Size, Vector2.One);
        if (Camera is { } camera) View = camera.Look(window, seconds);
        else if (window != View.Window) View = View.Around(View.Area.Middle, default, View.Area.Height, window);
        Sort();
    }

    internal void Draw(Frame frame)
    {
        foreach (Thing thing in _things)
        {
            if (thing.Layer == Layer.Ground) thing.Draw(thing.IsLit ? frame.Ground : frame.AboveWorld, View);
        }
        Sun? sun = Sun is { Shade.A: > 0 } ? Sun : null;
        if (sun is not null) (frame.Shade, frame.Shadows.Blend) = (sun.Shade, Blend.Erase);
        foreach (Thing thing in _things)
        {
            if (thing.Layer != Layer.Ground) Stand(thing, frame, sun);
        }
        Lights.Draw(frame, View);
    }

    /// <summary>Tint of a person, darker in a shadow.</summary>
    internal Color TintOf(Figure person) => Sun is { Shade.A: > 0 } ? Sun.TintOf(person, _things) : Color.White;

    private void Stand(Thing thing, Frame frame, Sun? sun)
    {
        DrawList list = thing.IsLit ? frame.World : frame.AboveWorld;
        int firstQuad = list.QuadCount;
        thing.Draw(list, View);
        if (thing.HasShadow) sun?.Cast(list, firstQuad, View.ToPixels(new Vector2(thing.Foot.X, thing.Foot.Y)), frame.Shadows);
    }

    /// <summary>Insertion sort: the fastest one here, since the order hardly changes between frames.</summary>
    private void Sort()
    {
        for (int i = 0; i < _things.Count; i++)
        {
            Thing thing = _things[i];
            thing.FindFoot();
            int place = i;
            for (; place > 0 && _things[place - 1].IsInFrontOf(thing); place--) _things[place] = _things[place - 1];
            _things[place] = thing;
        }
    }

    private static void AddTouchables(SceneObject owner, List<ITouchable> found)
    {
        for (int i = 0; i < owner.Components.Count; i++)
        {
            if (owner.Components[i] is ITouchable touchable && owner.Components[i].IsRunning && !found.Contains(touchable))
            {
                found.Add(touchable);
            }
        }
    }
}
