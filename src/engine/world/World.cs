using System.Numerics;

namespace engine;

/// <summary>
/// Draws the objects of all scenes as the <see cref="Camera"/> sees them, with light and shadows. Read <see cref="WorldDrawable"/> next:
/// it defines which object is in front.
/// </summary>
public sealed class World(Stage stage)
{
    private readonly List<WorldDrawable> _drawables = [];
    private readonly List<Camera> _cameras = [];
    private long _createdCount;

    /// <summary>The current view. Without a camera it stays where it was.</summary>
    public View View { get; private set; } = View.Around(center: default, fixedPoint: default, height: 16, stage.Frame.Size);

    /// <summary>The main camera: the one that was enabled last.</summary>
    public Camera? Camera => _cameras.Count > 0 ? _cameras[^1] : null;

    /// <summary>
    /// Strength of the wind, from 0 for a breeze to 1 for a storm. Affects everything with a windy <see cref="PictureAnimation"/>.
    /// </summary>
    public float WindStrength { get; set; }

    /// <summary>Time on the clocks in the world, in minutes since midnight.</summary>
    public float ClockMinutes { get; set; }

    internal LightLayer Lights { get; } = new();

    /// <summary>Sun of the current place, or null indoors.</summary>
    internal Sun? Sun { get; set; }

    /// <summary>Converts a pixel of the window to a point in the world.</summary>
    public Vector2 PointAt(Vector2 pixels) => View.ToWorld(pixels);

    /// <summary>Adds everything touchable at a point of the world, from front to back.</summary>
    internal void FindTouchablesAt(Vector2 point, List<ITouchable> found)
    {
        for (int i = _drawables.Count - 1; i >= 0; i--)
        {
            if (!_drawables[i].IsTouchedAt(point)) continue;
            for (SceneObject? ancestor = _drawables[i].Object; ancestor is not null; ancestor = ancestor.Parent)
            {
                AddTouchables(ancestor, found);
            }
        }
    }

    internal void Add(WorldDrawable drawable) => _drawables.Add(drawable);
    internal void Add(Camera camera) => _cameras.Add(camera);
    internal void Remove(WorldDrawable drawable) => _drawables.Remove(drawable);
    internal void Remove(Camera camera) => _cameras.Remove(camera);
    internal long NextCreationIndex() => ++_createdCount;

    /// <summary>
    /// Moves the camera and sorts objects by depth. Called after everything else has moved, and before the canvases are laid out.
    /// </summary>
    internal void UpdateView(float seconds)
    {
        Vector2 windowSize = Vector2.Max(stage.Frame.Size, Vector2.One);
        if (Camera is { } camera) View = camera.UpdateView(windowSize, seconds);
        else if (windowSize != View.WindowSize) View = View.Around(View.Area.Center, fixedPoint: default, View.Area.Height, windowSize);
        Sort();
    }

    internal void Draw(Frame frame)
    {
        foreach (WorldDrawable drawable in _drawables)
        {
            if (drawable.Layer == Layer.Ground) drawable.Draw(drawable.IsLit ? frame.Ground : frame.AboveWorld, View);
        }
        if (ShadowCastingSun is { } sun)
        {
            frame.ShadowColor = sun.ShadowColor;
            frame.Shadows.Blend = Blend.Erase; // shadows are gaps in the sunlight
        }
        foreach (WorldDrawable drawable in _drawables)
        {
            if (drawable.Layer != Layer.Ground) DrawWithShadow(drawable, frame, ShadowCastingSun);
        }
        Lights.Draw(frame, View);
    }

    /// <summary>Tint of a person, darker in a shadow.</summary>
    internal Color TintOf(Figure person) => ShadowCastingSun?.TintOf(person, _drawables) ?? Color.White;

    private Sun? ShadowCastingSun => Sun is { ShadowColor.A: > 0 } ? Sun : null;

    private void DrawWithShadow(WorldDrawable drawable, Frame frame, Sun? sun)
    {
        DrawList list = drawable.IsLit ? frame.World : frame.AboveWorld;
        int firstQuad = list.QuadCount;
        drawable.Draw(list, View);
        if (sun is null || !drawable.HasShadow) return;

        Vector2 foot = View.ToPixels(new Vector2(drawable.Foot.X, drawable.Foot.Y));
        sun.AddShadow(list, firstQuad, foot, frame.Shadows);
    }

    /// <summary>Insertion sort: the fastest one here, since the order hardly changes between frames.</summary>
    private void Sort()
    {
        for (int i = 0; i < _drawables.Count; i++)
        {
            WorldDrawable drawable = _drawables[i];
            drawable.UpdateFoot();
            int index = i;
            while (index > 0 && _drawables[index - 1].IsInFrontOf(drawable))
            {
                _drawables[index] = _drawables[index - 1];
                index--;
            }
            _drawables[index] = drawable;
        }
    }

    private static void AddTouchables(SceneObject sceneObject, List<ITouchable> found)
    {
        for (int i = 0; i < sceneObject.Components.Count; i++)
        {
            Component component = sceneObject.Components[i];
            if (component is ITouchable touchable && component.IsRunning && !found.Contains(touchable)) found.Add(touchable);
        }
    }
}
