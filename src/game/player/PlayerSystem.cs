using System.Collections;
using core;
using time;

namespace player;

/// <summary>Keeps in a save what no other system owns: the time, the place where she stands, her home, her husband, and all facts.</summary>
public sealed class PlayerSystem : IGameSystem
{
    public string Alias => "PlayerSystem";

    /// <summary>What the last loaded game said; before that, what every game begins with.</summary>
    public SerializeData Record { get; private set; } = new();

    public IEnumerator Initialize()
    {
        yield break;
    }

    /// <summary>Its part of a save. The names stand in every saved game, the small y too.</summary>
    public sealed record SerializeData
    {
        public string? lastSave { get; init; }
        public Time time { get; init; }
        public Date date { get; init; }
        public bool perpusMember { get; init; }
        public string? playerHouse { get; init; }
        public string? lastScene { get; init; }
        public string? facts { get; init; }
        public bool haveHouse { get; init; }
        public int weddingCutsceneID { get; init; }
        public int husbandId { get; init; }
        public float playerPosX { get; init; }
        public float playerPosy { get; init; }
    }
}
