using environment;

namespace cutscene;

/// <summary>A step that needs something of the current place, such as a spot or a door.</summary>
public interface IStaged
{
    /// <summary>Explains to the author why the step can't play in this place, or returns null.</summary>
    string? Validate(Setting set);
}

/// <summary>A step that plays at one spot.</summary>
public interface IAtSpot : IStaged
{
    Spot Where { get; }

    string? IStaged.Validate(Setting set) => Where.Validate(set);
}

/// <summary>A step after which the cutscene is in another place.</summary>
public interface ILeadsElsewhere
{
    SceneData Target { get; }
}
