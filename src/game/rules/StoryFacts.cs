using core;

namespace rules;

/// <summary>
/// Facts that code reads or sets in several places. They last for the whole game. Content uses them, too, by the names that stand here
/// as strings.
/// </summary>
public static class StoryFacts
{
    /// <summary>Id of the player's boyfriend, fiancé or husband, or 0.</summary>
    public static Fact Partner => Find("Pacar");

    /// <summary>1 if the player has announced a break-up to the partner.</summary>
    public static Fact WantsToBreakUp => Find("Minta Putus");

    /// <summary>Id of the man who wasn't chosen at the last try, or 0. He attends the wedding.</summary>
    public static Fact Rival => Find("Yang Lain");

    /// <summary>1 if the player owns a house.</summary>
    public static Fact OwnsHouse => Find("Rumah");

    /// <summary>1 if the player character has slept in her bed.</summary>
    public static Fact HasSleptInBed => Find("Kasur");

    /// <summary>Number of gifts that villagers have refused.</summary>
    public static Fact RefusedGifts => Find("Kado Ditolak");

    /// <summary>Number of shifts that the player has started in the list of jobs.</summary>
    public static Fact StartedShifts => Find("Masuk Kerja");

    private static Fact Find(string name) =>
        GLOBAL.AppBlackboard[name] ?? throw new InvalidOperationException($"The game needs the fact \"{name}\".");
}
