namespace actor;

/// <summary>A figure that walks in the world: a person or a goose. It faces left by default.</summary>
public interface IFigure
{
    /// <summary>Walking speed in world units per second, or 0 while standing.</summary>
    float WalkSpeed { get; set; }
    bool LooksRight { get; set; }

    /// <summary>Whether the working animation plays.</summary>
    bool IsWorking { get; set; }

    /// <summary>Posture while the figure neither walks nor works.</summary>
    Posture Posture { get; set; }

    /// <summary>
    /// Distance from the feet to the top of the head of the standing figure, in world units. The same while it sits, but less while a
    /// person sleeps.
    /// </summary>
    float Height { get; }

    /// <summary>Raised at each footstep.</summary>
    event Action? Stepped;
}
