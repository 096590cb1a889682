using System.Numerics;
using System.Runtime.InteropServices;

namespace engine;

/// <summary>
/// Particle system: small pictures that appear, fly and fade, such as hearts, leaves or the drops of <see cref="Rain"/>.
/// </summary>
public sealed class Particles(params Picture[] pictures) : WorldDrawable
{
    // World units. Particles that fill the view reappear on the opposite side when they are farther outside than this.
    private const float Margin = 2;

    private readonly List<Particle> _flying = [];

    // Separate random numbers, so that the number of particles can't change the course of the game.
    private readonly RandomSource _random = new(seed: 1);
    private float _due;

    /// <summary>Particles per second. For a single puff, leave it at 0 and call <see cref="Burst"/>.</summary>
    public float PerSecond { get; set; }
    public float LifeSeconds { get; set; } = 1;

    /// <summary>Largest distance from the object at which particles start.</summary>
    public float Radius { get; set; }

    /// <summary>
    /// Whether particles start anywhere in the view and stay in it, as for weather. A wide street then costs no more than a room.
    /// </summary>
    public bool FillsView { get; set; }

    /// <summary>World units per second, at the start.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Largest random deviation from <see cref="Velocity"/>.</summary>
    public float Spread { get; set; }

    /// <summary>Change of the velocity per second, such as gravity or wind.</summary>
    public Vector2 Pull { get; set; }

    /// <summary>Fastest random rotation to either side, in degrees per second.</summary>
    public float Turning { get; set; }
    public float StartSize { get; set; } = 1;
    public float EndSize { get; set; } = 1;

    public void Burst(int count)
    {
        for (; count > 0; count--) _flying.Add(Begin());
    }

    internal override bool HasShadow => false;

    protected override void OnDisable()
    {
        base.OnDisable();
        _flying.Clear();
    }

    protected override void OnUpdate()
    {
        float seconds = Stage.DeltaSeconds;
        for (int i = _flying.Count - 1; i >= 0; i--)
        {
            if (_flying[i].Age + seconds < LifeSeconds) continue;
            _flying[i] = _flying[^1];
            _flying.RemoveAt(_flying.Count - 1);
        }
        foreach (ref Particle particle in CollectionsMarshal.AsSpan(_flying)) Fly(ref particle, seconds);

        _due += PerSecond * seconds;
        Burst((int)_due);
        _due -= (int)_due;
    }

    internal override void Draw(DrawList list, in View view)
    {
        float pixelsPerUnit = view.PixelsPerUnit / DrawingUnits;
        for (int i = 0; i < pictures.Length; i++)
        {
            if (pictures[i].At(pixelsPerUnit * MathF.Max(StartSize, EndSize)) is not { } pixels) continue;
            foreach (ref Particle particle in CollectionsMarshal.AsSpan(_flying))
            {
                if (particle.Picture == i) Draw(particle, list, view, pixels.Region, pixels.Covers);
            }
        }
    }

    private Particle Begin()
    {
        Rect view = Stage.World.View.Area.Inset(-Margin);
        float angle = _random.Range(0, MathF.Tau), away = _random.Range(0f, 1);
        var aside = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
        return new Particle
        {
            Picture = _random.Range(0, pictures.Length),
            Position = FillsView
                ? new Vector2(_random.Range(view.X, view.Right), _random.Range(view.Y, view.Bottom))
                : Object.Foot + aside * (Radius * MathF.Sqrt(away)),
            Velocity = Velocity + aside * (Spread * away),
            Turning = _random.Range(-Turning, Turning),
        };
    }

    private void Fly(ref Particle particle, float seconds)
    {
        particle.Age += seconds;
        particle.Angle += particle.Turning * seconds;
        particle.Velocity += Pull * seconds;
        particle.Position += particle.Velocity * seconds;
    }

    private void Draw(in Particle particle, DrawList list, in View view, in Region region, Rect covers)
    {
        float age = particle.Age / LifeSeconds;
        float opacity = MathF.Min(1, MathF.Min(age * 8, (1 - age) * 3));
        float size = (StartSize + (EndSize - StartSize) * age) / DrawingUnits;
        Matrix3x2 toPixels = Matrix3x2.CreateScale(size, -size)
            * Matrix3x2.CreateRotation(particle.Angle * (MathF.PI / 180))
            * Matrix3x2.CreateTranslation(FillsView ? IntoView(particle.Position, view.Area.Inset(-Margin)) : particle.Position)
            * view.Matrix;
        list.Quad(region, toPixels, covers, Tint.Fade(opacity));
    }

    private static Vector2 IntoView(Vector2 at, Rect view)
    {
        Vector2 rounds = (at - view.Corner) / view.Size;
        return at - new Vector2(MathF.Floor(rounds.X), MathF.Floor(rounds.Y)) * view.Size;
    }

    private struct Particle
    {
        public int Picture;
        public float Age;
        public float Angle;
        public float Turning;
        public Vector2 Position;
        public Vector2 Velocity;
    }
}
