using System.Numerics;
using item;

namespace environment;

/// <summary>
/// Animation above a plant while the player character works on it: a watering can that tilts and pours, or shears that snap.
/// </summary>
internal sealed class ToolAtWork(ToolData tool) : Component
{
    private const float Scale = 0.5f;
    private const float Height = 1.7f;

    // From the middle of the can to the end of its tilted spout, in world units.
    private static readonly Vector2 s_spout = new(-0.7f, -0.1f);

    private const float TiltDegrees = 28, TiltSeconds = 0.25f;
    private const float SnapDegrees = 14, SnapsPerSecond = 3;

    private SceneObject _tool = null!;
    private double _startTime;

    private bool IsWateringCan => tool.toolType == ToolType.WaterCan;

    protected override void OnCreate()
    {
        _startTime = Stage.Now;
        Picture icon = tool.icon;
        _tool = Object.AddChild(tool.name);
        if (IsWateringCan) _tool.LocalPosition = new Vector3(-s_spout.X, 0, 0);
        SceneObject drawing = _tool.AddChild("drawing");
        drawing.LocalScale = new Vector2(Scale);
        drawing.LocalPosition = new Vector3(-icon.Bounds.Center.X, icon.Bounds.Center.Y, 0) * Scale / WorldDrawable.DrawingUnits;
        drawing.Add(new Sprite { Picture = icon, Lift = Height });
        if (IsWateringCan) AddWaterDrops();
    }

    protected override void OnUpdate()
    {
        float seconds = (float)(Stage.Now - _startTime);
        _tool.LocalAngle = IsWateringCan
            ? TiltDegrees * Ease.Out(MathF.Min(1, seconds / TiltSeconds))
            : SnapDegrees * MathF.Sin(seconds * SnapsPerSecond * MathF.Tau);
    }

    private void AddWaterDrops()
    {
        SceneObject rain = Object.AddChild("rain");
        rain.LocalPosition = new Vector3(0, Height + s_spout.Y, 0);
        rain.Add(new Particles(Stage.Pictures.Get("weather/drop"))
        {
            Layer = Layer.Front,
            PerSecond = 70,
            LifeSeconds = 0.3f,
            Radius = 0.22f,
            Velocity = new Vector2(-0.4f, -4.5f),
            Spread = 0.7f,
            StartSize = 0.35f,
            EndSize = 0.35f,
        });
    }
}
