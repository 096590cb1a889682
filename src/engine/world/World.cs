using System.Numerics;

namespace engine;

/// <summary>
/// Draws what stands in the scenes as the <see cref="Camera"/> sees it, with its light and its weather. Read
/// <see cref="Thing"/> next: it says who is in front of whom.
/// </summary>
public sealed class World(Stage stage)
{
    private readonly List<Thing> _things = [];
    private readonly List<Camera> _cameras = [];
    private long _arrivals;

    /// <summary>The part of the world that the window shows. Without a camera it stays where it was.</summary>
    public View View { get; private set; } = View.Around(default, default, height: 16, stage.Frame.Size);

    /// <summary>The main camera: of those that run, the one that was switched on last.</summary>
    public Camera? Camera => _cameras.Count > 0 ? _cameras[^1] : null;

    /// <summary>How much harder than a breeze the wind blows, up to 1. All that has a windy <see cref="Motion"/> shows it.</summary>
    public float Storm { get; set; }

    /// <summary>What the clocks show that hang in it, in minutes since midnight.</summary>
    public float ClockMinutes { get; set; }

    internal LightLayer Lights { get; } = new();

    /// <summary>What shines on the place where she is. Null under a roof.</summary>
    internal Sun? Sun { get; set; }

    /// <summary>The point of the world that is seen at this pixel of the window.</summary>
    public Vector2 PointAt(Vector2 pixels) => View.ToWorld(pixels);

    /// <summary>Adds all that the pointer can touch at a point of the world, topmost first.</summary>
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
    /// Moves the camera, and finds out who is in front of whom. Comes when everything else has moved, and before anything is placed on
    /// the window.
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

    /// <summary>What the shade makes of somebody's colours.</summary>
    internal Color TintOf(Figure person) => Sun is { Shade.A: > 0 } ? Sun.TintOf(person, _things) : Color.White;

    private void Stand(Thing thing, Frame frame, Sun? sun)
    {
        DrawList list = thing.IsLit ? frame.World : frame.AboveWorld;
        int firstQuad = list.QuadCount;
        thing.Draw(list, View);
        if (thing.HasShadow) sun?.Cast(list, firstQuad, View.ToPixels(new Vector2(thing.Foot.X, thing.Foot.Y)), frame.Shadows);
    }

    /// <summary>Hardly anybody changes places from one frame to the next, and for that this way of sorting is the quickest.</summary>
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
