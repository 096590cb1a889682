namespace engine;

/// <summary>Collision layers. Two bodies block each other only if each collides with the layer of the other.</summary>
[Flags]
public enum BodyLayers
{
    None = 0,
    Walls = 1,
    Player = 2,
    People = 4,
    Objects = 8,
    All = Walls | Player | People | Objects,
}
