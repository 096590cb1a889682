using System.Collections;
using System.Text.Json;
using localization;

namespace core;

/// <summary>
/// A long-lived part of the game: one for the whole run, listed in <c>flows/GameSystems.cs</c>. It starts with the program,
/// hears of every new game, and gives and takes its part of a save.
/// </summary>
public interface IGameSystem
{
    /// <summary>Its name in saves and in the log.</summary>
    string Alias { get; }

    /// <summary>Lower ones start first.</summary>
    int Priority => 99;

    /// <summary>Whether an older save means this one by a name that is no alias.</summary>
    bool Matches(string key) => key.Contains(Alias);

    /// <summary>What it has to do before the game can begin. The next system starts when this has ended.</summary>
    IEnumerator Initialize();

    /// <summary>Another game begins, a new one or a loaded one: forget the last one. Comes before <see cref="Load"/>.</summary>
    void NewGame() { }

    /// <summary>The player goes back to the main menu.</summary>
    void Clear() { }

    /// <summary>
    /// Its part of a save, or null when it keeps nothing. It is written while play goes on, so it must not change any more.
    /// </summary>
    object? Save() => null;

    /// <summary>What she calls that part. She reads it when some of it is lost.</summary>
    LocalizeString Keeps => LeftOutTexts.Others;

    /// <summary>
    /// Takes its part of a save. What it cannot use it leaves out, and does without. It reads everything before it changes anything.
    /// </summary>
    /// <exception cref="JsonException">Nothing of it can be used; the system is as in a new game.</exception>
    void Load(SavedPart saved) { }
}

/// <summary>A system that also keeps what belongs to the player and not to one of her games.</summary>
public interface ISharedDataSystem
{
    object? SaveShared() => null;
    void LoadShared(string data) { }
}

/// <summary>A system that knows who plays. The first one that starts is believed.</summary>
public interface IUserIdProvider
{
    string UserId { get; }
}
