using core;
using rules;

namespace relation.tests;

/// <summary>The facts on which cutscenes and dialogues about romances depend.</summary>
internal static class RomanceFacts
{
    /// <summary>Id of the player's boyfriend, fiancé or husband, or 0.</summary>
    public static Fact Partner => GLOBAL.AppBlackboard["Pacar"]!;

    /// <summary>1 if the player has announced a break-up to the partner.</summary>
    public static Fact WantsToBreakUp => GLOBAL.AppBlackboard["Minta Putus"]!;

    /// <summary>Id of the man who wasn't chosen at a last try, or 0.</summary>
    public static Fact Rival => GLOBAL.AppBlackboard["Yang Lain"]!;

    /// <summary>1 if the player owns a house.</summary>
    public static Fact OwnsHouse => GLOBAL.AppBlackboard["Rumah"]!;
}
