namespace actor;

/// <summary>What can be seen walking about in the world. It looks to the left unless it is told otherwise.</summary>
public interface IFigure
{
    /// <summary>How fast it walks, in world units a second; 0 lets it stand.</summary>
    float Pace { get; set; }
    bool LooksRight { get; set; }

    /// <summary>Whether it is busy with something in front of it.</summary>
    bool IsActing { get; set; }

    /// <summary>What it does while it neither walks nor is busy.</summary>
    Posture Posture { get; set; }

    /// <summary>World units from its feet to the top of its head.</summary>
    float Height { get; }

    /// <summary>A foot has come down.</summary>
    event Action? Stepped;
}
