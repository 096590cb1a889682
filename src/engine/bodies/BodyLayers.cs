namespace engine;

/// <summary>The kinds of things that have a body. Two bodies stop each other only when each meets the other's layer.</summary>
[Flags]
public enum BodyLayers
{
    None = 0,
    Walls = 1,
    Player = 2,
    People = 4,
    Things = 8,
    All = Walls | Player | People | Things,
}
