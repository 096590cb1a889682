using localization;

namespace actor;

/// <summary>Somebody of the village as authors wrote her down. It never changes in play.</summary>
public class ActorData
{
    public required string name { get; init; }
    public required int id { get; init; }
    public required LocalizeString localizeName { get; init; }
}
