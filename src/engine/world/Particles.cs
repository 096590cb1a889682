using System.Numerics;
using System.Runtime.InteropServices;

namespace engine;

/// <summary>
/// Particle system: small pictures that appear, fly and fade, such as hearts, leaves or the drops of <see cref="Rain"/>.
/// </summary>
public sealed class Particles(params Picture[] pictures) : WorldDrawable
{
    // Particles that fill the view reappear on the opposite side when they are this far outside, in world units.
    private const float Margin = 2;

    private readonly List<Particle> _particles = [];

    // Separate random numbers, so that the number of particles can't change the course of the game.
    private readonly RandomSource _random = new(seed: 1);

    // Particles that are due, including the fraction of the next one.
    private float _pendingCount;

    /// <summary>Particles per second. For a single puff, leave it at 0 and call <see cref="Burst"/>.</summary>
    public float PerSecond { get; set; }
    public float LifeSeconds { get; set; } = 1;

    /// <summary>Largest distance from the object at which particles start.</summary>
    public float Radius { get; set; }

    /// <summary>
    /// Whether particles start anywhere in the view and stay in it, as for weather. A wide street then costs no more than a room.
    /// </summary>
    public bool FillsView { get; set; }

    /// <summary>World units per second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Largest random deviation from <see cref="Velocity"/>.</summary>
    public float Spread { get; set; }

    /// <summary>Fastest random rotation to either side, in degrees per second.</summary>
    public float MaxRotationSpeed { get; set; }
    public float StartSize { get; set; } = 1;
    public float EndSize { get; set; } = 1;

    public void Burst(int count)
    {
        for (int i = 0; i < count; i++) _particles.Add(CreateParticle());
    }

    internal override bool HasShadow => false;

    protected override void OnDisable()
    {
        base.OnDisable();
        _particles.Clear();
    }

    protected override void OnUpdate()
    {
        float seconds = Stage.DeltaSeconds;
        for (int i = _particles.Count - 1; i >= 0; i--)
        {
            if (_particles[i].AgeSeconds + seconds < LifeSeconds) continue;
            // The last particle takes its place, since their order doesn't matter.
            _particles[i] = _particles[^1];
            _particles.RemoveAt(_particles.Count - 1);
        }
        foreach (ref Particle particle in CollectionsMarshal.AsSpan(_particles)) Move(ref particle, seconds);

        _pendingCount += PerSecond * seconds;
        Burst((int)_pendingCount);
        _pendingCount -= (int)_pendingCount;
    }

    internal override void Draw(DrawList list, in View view)
    {
        float pixelsPerUnit = view.PixelsPerUnit / DrawingUnits;
        for (int i = 0; i < pictures.Length; i++)
        {
            if (pictures[i].PixelsAt(pixelsPerUnit * MathF.Max(StartSize, EndSize)) is not { } pixels) continue;
            foreach (ref Particle particle in CollectionsMarshal.AsSpan(_particles))
            {
                if (particle.Picture == i) DrawParticle(particle, list, view, pixels);
            }
        }
    }

    private Particle CreateParticle()
    {
        Rect view = Stage.World.View.Area.Inset(-Margin);
        float angle = _random.Range(0, MathF.Tau), randomFraction = _random.Range(0f, 1);
        var direction = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
        return new Particle
        {
            Picture = _random.Range(0, pictures.Length),
            Position = FillsView
                ? new Vector2(_random.Range(view.X, view.Right), _random.Range(view.Y, view.Bottom))
                : Object.Position2D + direction * (Radius * MathF.Sqrt(randomFraction)), // the root fills the circle evenly
            Velocity = Velocity + direction * (Spread * randomFraction),
            RotationSpeed = _random.Range(-MaxRotationSpeed, MaxRotationSpeed),
        };
    }

    private static void Move(ref Particle particle, float seconds)
    {
        particle.AgeSeconds += seconds;
        particle.Angle += particle.RotationSpeed * seconds;
        particle.Position += particle.Velocity * seconds;
    }

    private void DrawParticle(in Particle particle, DrawList list, in View view, in PicturePixels pixels)
    {
        float progress = particle.AgeSeconds / LifeSeconds;
        // Fades in during the first eighth of its life, and out during the last third.
        float opacity = MathF.Min(1, MathF.Min(progress * 8, (1 - progress) * 3));
        float size = (StartSize + (EndSize - StartSize) * progress) / DrawingUnits;
        Matrix3x2 toPixels = Matrix3x2.CreateScale(size, -size)
            * Matrix3x2.CreateRotation(particle.Angle * (MathF.PI / 180))
            * Matrix3x2.CreateTranslation(FillsView ? WrapIntoView(particle.Position, view.Area.Inset(-Margin)) : particle.Position)
            * view.Matrix;
        list.AddQuad(pixels.Region, toPixels, pixels.Bounds, Tint.Fade(opacity));
    }

    private static Vector2 WrapIntoView(Vector2 position, Rect view)
    {
        Vector2 offsetInViews = (position - view.Corner) / view.Size;
        return position - new Vector2(MathF.Floor(offsetInViews.X), MathF.Floor(offsetInViews.Y)) * view.Size;
    }

    private struct Particle
    {
        public int Picture;
        public float AgeSeconds;
        public float Angle;
        public float RotationSpeed;
        public Vector2 Position;
        public Vector2 Velocity;
    }
}
