using environment;

namespace cutscene;

/// <summary>A step that names a spot of the place where it is played.</summary>
public interface IStaged
{
    /// <summary>Why it cannot be played there, in words for its author, or null.</summary>
    string? FaultIn(Setting set);
}

/// <summary>A step that is played at one spot.</summary>
public interface IAtSpot : IStaged
{
    Spot Where { get; }

    string? IStaged.FaultIn(Setting set) => Where.FaultIn(set);
}

/// <summary>A step after which the scene goes on in another place.</summary>
public interface ILeadsElsewhere
{
    SceneData Target { get; }
}
