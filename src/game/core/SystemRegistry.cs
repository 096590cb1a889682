using System.Collections;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace core;

/// <summary>
/// Initializes the game systems, and collects and distributes their data for saves. Only code that starts, loads or saves a game uses it
/// directly; all other code uses <see cref="SystemLocator"/>.
/// </summary>
public static class SystemRegistry
{
    private static IReadOnlyList<IGameSystem> s_systems = [];

    /// <summary>Id of the user to whom the saved games belong.</summary>
    public static string UserId { get; private set; } = "";

    /// <summary>Initializes the systems one after another, by priority.</summary>
    public static IEnumerator Initialize(IEnumerable<IGameSystem> systems)
    {
        UserId = "UserZero";
        s_systems = [.. systems.OrderBy(system => system.Priority)];
        CheckAliases();
        bool hasUser = false;
        for (int i = 0; i < s_systems.Count; i++)
        {
            IGameSystem system = s_systems[i];
            BootProgressEvent.Raise(LoadingTips.Random(), (float)i / s_systems.Count);
            GameLog.Log($"Initialize system alias : [{system.Priority}][{i}] {system.Alias}");
            yield return system.Initialize();
            if (hasUser || system is not IUserIdProvider provider) continue;

            hasUser = true;
            UserId = provider.UserId;
            GameLog.Log($"Found User ID : {UserId}");
        }
    }

    /// <inheritdoc cref="SystemLocator.Get{T}"/>
    public static T? Get<T>() where T : class
    {
        for (int i = 0; i < s_systems.Count; i++) // no LINQ, as this is called every frame
        {
            if (s_systems[i] is T system) return system;
        }
        return null;
    }

    public static void ClearAll()
    {
        foreach (IGameSystem system in s_systems) system.Clear();
    }

    public static SerializeData Snapshot() => Collect(static system => system.Save());

    /// <summary>Data shared by all games of the player.</summary>
    public static SerializeData SnapshotShared() => Collect(static system => (system as ISharedDataSystem)?.SaveShared());

    /// <summary>
    /// Resets all systems, then loads the saved data into them. Without any, they are ready for a new game. Returns the parts that
    /// couldn't be used.
    /// </summary>
    public static SkippedSaveData Load(SerializeData? saved = null)
    {
        var skipped = new SkippedSaveData();
        foreach (IGameSystem system in s_systems) system.NewGame();
        if (saved is null) return skipped;

        Dictionary<IGameSystem, object> parts = AssignToSystems(saved, skipped);
        foreach (IGameSystem system in s_systems)
        {
            if (parts.TryGetValue(system, out object? data)) Load(system, data, skipped);
        }
        return skipped;
    }

    /// <summary>
    /// Finds a system by its alias, or by a name from older saves: one that the system recognizes, or its class with the assembly.
    /// </summary>
    public static IGameSystem? Find(string name)
    {
        string className = name.Split(',')[0];
        return s_systems.FirstOrDefault(system => system.Alias == name)
            ?? s_systems.FirstOrDefault(system => system.Matches(name))
            ?? s_systems.FirstOrDefault(system => system.GetType().FullName == className);
    }

    private static SerializeData Collect(Func<IGameSystem, object?> save) =>
        new([.. from system in s_systems let data = save(system) where data is not null select new SystemData(system.Alias, data)]);

    /// <summary>Assigns saved data to the systems. Leaves out data of unknown systems, and duplicates.</summary>
    private static Dictionary<IGameSystem, object> AssignToSystems(SerializeData saved, SkippedSaveData skipped)
    {
        var parts = new Dictionary<IGameSystem, object>();
        foreach ((string name, object data) in saved.systemData)
        {
            if (Find(name) is not { } system)
            {
                GameLog.Log($"<color=red>System dg nama <b>{name}</b> tidak ada</color>");
                skipped.Add(LeftOutTexts.Others, $"there is no system called {name}");
            }
            else if (!parts.TryAdd(system, data)) skipped.Add(system.SavedPartName, $"the save contains {system.Alias} twice");
        }
        return parts;
    }

    /// <summary>Loads the data of one system. If it is damaged, the rest of the save is still loaded.</summary>
    private static void Load(IGameSystem system, object data, SkippedSaveData skipped)
    {
        try
        {
            if (ToJson(data) is { } part) system.Load(new SavedPart(part, system.SavedPartName, skipped));
        }
        catch (JsonException damage)
        {
            skipped.Add(system.SavedPartName, $"{system.Alias} cannot be read: {damage.Message}");
        }
    }

    private static void CheckAliases()
    {
        if (s_systems.GroupBy(system => system.Alias).FirstOrDefault(group => group.Count() > 1) is { } duplicates)
        {
            throw new InvalidOperationException($"Two systems have the alias '{duplicates.Key}'.");
        }
    }

    /// <summary>Parses data that is an object in some saves, JSON text in others, and null in a few.</summary>
    internal static JsonNode? ToJson(object? data)
    {
        JsonNode? node = data as JsonNode ?? JsonSerializer.SerializeToNode(data);
        return node is JsonValue value ? JsonNode.Parse(value.ToString()) : node;
    }
}
