using System.Collections;
using System.Text.Json;
using localization;

namespace core;

/// <summary>
/// A service of the game that lives as long as the program. <c>flows/GameSystems.cs</c> lists all of them. A system is
/// initialized once, reset for each game, and saves and loads its own data.
/// </summary>
public interface IGameSystem
{
    /// <summary>Name in saves and in the log.</summary>
    string Alias { get; }

    /// <summary>Systems with a lower number are initialized first.</summary>
    int Priority => 99;

    /// <summary>Whether this key from an older save, which isn't an alias, means this system.</summary>
    bool Matches(string key) => key.Contains(Alias);

    /// <summary>Initializes the system. The next one follows when this coroutine has ended.</summary>
    IEnumerator Initialize();

    /// <summary>Resets the system for a new or a loaded game. Called before <see cref="Load"/>.</summary>
    void NewGame() { }

    /// <summary>Called when the player returns to the main menu.</summary>
    void Clear() { }

    /// <summary>
    /// Data for the save, or null if there is none. It is written in the background, so it must not change afterwards.
    /// </summary>
    object? Save() => null;

    /// <summary>Name of this data for the player, who is told if some of it couldn't be loaded.</summary>
    LocalizeString SavedPartName => LeftOutTexts.Others;

    /// <summary>Loads saved data. Reads everything before it changes any state, and leaves out what it can't use.</summary>
    /// <exception cref="JsonException">None of the data can be used. The system keeps the state of a new game.</exception>
    void Load(SavedPart saved) { }
}

/// <summary>A system that also has data shared by all games of the player.</summary>
public interface ISharedDataSystem
{
    object? SaveShared() => null;

    /// <summary>Not used by the game.</summary>
    void LoadShared(string data) { }
}

/// <summary>A system that knows the user's id. The first one to be initialized is used.</summary>
public interface IUserIdProvider
{
    string UserId { get; }
}
