/*
 * Holds the world state of a save as an immutable value. SaveFileCodec gets it through Create when
 * it reads an envelope, then replaces playerPos with the position it reads from the JSON itself.
 */
using System.Numerics;
using time;

namespace save;

/// <summary>
/// Like <see cref="OldGlobalSerialize"/>, but with time, date and position in the types of the game. Not used by the game.
/// </summary>
public readonly record struct GlobalSerialize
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
    public Vector2 playerPos { get; init; }

    /// <summary>
    /// Time takes the hour first, while TempTime in SaveFileCodec takes the minutes first. The cast
    /// to Month accepts undefined numbers without an exception.
    /// </summary>
    public static GlobalSerialize Create(OldGlobalSerialize old) => new()
    {
        lastSave = old.lastSave,
        time = new Time(old.time.hour, old.time.minutes),
        date = new Date(old.date.date, (Month)old.date.month, old.date.year),
        perpusMember = old.perpusMember,
        playerHouse = old.playerHouse,
        lastScene = old.lastScene,
        facts = old.facts,
        haveHouse = old.haveHouse,
        weddingCutsceneID = old.weddingCutsceneID,
        husbandId = old.husbandId,
        playerPos = new Vector2(old.playerPosX, old.playerPosY),
    };
}
