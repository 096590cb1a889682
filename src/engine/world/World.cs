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
    private readonly List<Light> _lights = [];
    private long _arrivals;

    /// <summary>A round spot that fades towards its rim, for lamps.</summary>
    internal Region LightSpot { get; } = MakeLightSpot(side: 128);

    /// <summary>The part of the world that the window shows. Without a camera it stays where it was.</summary>
    public View View { get; private set; } = View.Around(default, default, height: 16, stage.Frame.Size);

    /// <summary>The main camera: of those that run, the one that was switched on last.</summary>
    public Camera? Camera => _cameras.Count > 0 ? _cameras[^1] : null;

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
    internal void Add(Light light) => _lights.Add(light);
    internal void Remove(Thing thing) => _things.Remove(thing);
    internal void Remove(Camera camera) => _cameras.Remove(camera);
    internal void Remove(Light light) => _lights.Remove(light);
    internal long CountArrival() => ++_arrivals;

    /// <summary>Moves the camera. Comes when everything else has moved, and before anything is placed on the window.</summary>
    internal void Look(float seconds)
    {
        Vector2 window = Vector2.Max(stage.Frame.Size, Vector2.One);
        if (Camera is { } camera) View = camera.Look(window, seconds);
        else if (window != View.Window) View = View.Around(View.Area.Middle, default, View.Area.Height, window);
    }

    internal void Draw(Frame frame)
    {
        Sort();
        foreach (Thing thing in _things) thing.Draw(thing.IsLit ? frame.World : frame.AboveWorld, View);
        Shine(frame);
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
            if (owner.Components[i] is ITouchable touchable && owner.Components[i].IsRunning && !found.Contains(touchable)) found.Add(touchable);
        }
    }

    private void Shine(Frame frame)
    {
        frame.GlobalLight = Sky();
        bool isDark = frame.GlobalLight != Color.White;
        foreach (Light light in _lights)
        {
            if (light is FreeformLight { IsShadow: true }) light.Draw(frame.Lights, View);
        }
        isDark |= frame.Lights.Batches.Length > 0;
        if (!isDark) return; // nobody sees a lamp in bright daylight

        // After the shadows: a lamp lights up the shade, too.
        foreach (Light light in _lights)
        {
            if (light is not FreeformLight { IsShadow: true }) light.Draw(frame.Lights, View);
        }
    }

    private static Region MakeLightSpot(int side)
    {
        byte[] pixels = new byte[side * side * 4];
        for (int i = 0; i < side * side; i++)
        {
            Vector2 away = new Vector2(i % side + 0.5f, i / side + 0.5f) / (side / 2) - Vector2.One;
            float rest = MathF.Max(0, 1 - away.LengthSquared());
            pixels.AsSpan(i * 4, 4).Fill((byte)(255 * rest * rest));
        }
        var page = new Page(side, side);
        page.Write(new PagePatch(0, 0, side, side, pixels));
        return new Region(page, new Rect(0, 0, side, side));
    }

    private Color Sky()
    {
        Color sum = Color.Black;
        bool hasSky = false;
        foreach (Light light in _lights)
        {
            if (light is not GlobalLight) continue;
            hasSky = true;
            sum = new Color(MathF.Min(1, sum.R + light.Glow.R), MathF.Min(1, sum.G + light.Glow.G), MathF.Min(1, sum.B + light.Glow.B));
        }
        return hasSky ? sum : Color.White;
    }
}
