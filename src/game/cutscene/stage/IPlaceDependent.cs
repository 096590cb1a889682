namespace cutscene;

/// <summary>A step that needs something of the current place, such as a spot or a door.</summary>
public interface IPlaceDependent
{
    /// <summary>Explains to the author why the step can't play in this place, or returns null.</summary>
    string? Validate(CutscenePlace place);
}

/// <summary>A step that plays at one spot.</summary>
public interface IAtSpot : IPlaceDependent
{
    Spot Spot { get; }

    string? IPlaceDependent.Validate(CutscenePlace place) => Spot.Validate(place);
}
