using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using System.Text.Json.Nodes;
using localization;

namespace core;

/// <summary>
/// Reads the data of one system from a save, member by member. A missing member gets its default value, since older saves don't
/// have it. A damaged or impossible one gets it, too, and is reported to <see cref="SkippedSaveData"/>.
/// </summary>
/// <exception cref="JsonException">The data isn't a JSON object.</exception>
public sealed class SavedPart(JsonNode data, LocalizeString name, SkippedSaveData skipped)
{
    // Limit for amounts. A larger one could overflow with the next gain.
    private const int MaxAmount = 1_000_000_000;

    private static readonly JsonSerializerOptions s_options = new() { RespectNullableAnnotations = true };

    // Unlike JsonNode, JsonElement accepts duplicate members.
    private readonly JsonElement _members = data is JsonObject
        ? data.Deserialize<JsonElement>()
        : throw new JsonException("It is not a JSON object.");

    /// <param name="member">Name of the member in the save.</param>
    /// <param name="defaultValue">Returned if the member is missing or damaged.</param>
    /// <param name="isValid">Whether a value is possible in the game.</param>
    public T Read<T>(string member, T defaultValue, Predicate<T>? isValid = null)
    {
        if (!TryFind(member, out JsonElement saved)) return defaultValue;
        if (TryRead(saved, out T? value) && isValid?.Invoke(value) != false) return value;

        Skip($"{member} cannot be {Describe(saved)}");
        return defaultValue;
    }

    /// <summary>An amount that the player collects, such as coins.</summary>
    public int ReadAmount(string member, int min = -MaxAmount) =>
        Read(member, 0, amount => amount >= min && amount <= MaxAmount);

    /// <summary>The entries of a list. A damaged one is skipped or replaced.</summary>
    /// <param name="member">Name of the member in the save.</param>
    /// <param name="replacement">Replacement for a damaged entry, if positions in the list matter.</param>
    public IReadOnlyList<T> ReadList<T>(string member, params ReadOnlySpan<T> replacement)
    {
        List<T> entries = [];
        foreach (JsonElement saved in Read<JsonElement[]>(member, []))
        {
            if (TryRead(saved, out T? entry))
            {
                entries.Add(entry);
                continue;
            }
            Skip($"{member} cannot hold {Describe(saved)}");
            entries.AddRange(replacement);
        }
        return entries;
    }

    /// <summary>A nested part, stored as an object or as JSON text. Null if it is missing, empty or damaged.</summary>
    public SavedPart? ReadPart(string member) => TryFind(member, out JsonElement saved) ? Parse(member, saved) : null;

    /// <summary>Like <see cref="ReadPart"/>, for each entry of a list.</summary>
    public IReadOnlyList<SavedPart?> ReadParts(string member) => [.. Read<JsonElement[]>(member, []).Select(saved => Parse(member, saved))];

    /// <summary>
    /// Format version of the data, or 0 if it has none. A newer one than <paramref name="current"/> is reported, since this build
    /// may not understand all of it.
    /// </summary>
    public int ReadVersion(string member, int current)
    {
        int version = Read(member, 0);
        if (version > current) Skip($"it has the format version {version}, but the newest known one is {current}");
        return version;
    }

    /// <summary>Reports that some of the data was left out.</summary>
    /// <param name="detail">What exactly and why, for the log.</param>
    public void Skip(string detail) => skipped.Add(name, detail);

    private SavedPart? Parse(string member, JsonElement saved)
    {
        string text = saved.ValueKind == JsonValueKind.String ? saved.GetString()! : saved.GetRawText();
        if (text.Length == 0) return null;
        try
        {
            return new SavedPart(JsonNode.Parse(text)!, name, skipped);
        }
        catch (JsonException damage)
        {
            Skip($"{member} cannot be read: {damage.Message}");
            return null;
        }
    }

    private bool TryFind(string member, out JsonElement saved) =>
        _members.TryGetProperty(member, out saved) && saved.ValueKind != JsonValueKind.Null;

    private static bool TryRead<T>(JsonElement saved, [NotNullWhen(true)] out T? value)
    {
        try
        {
            value = saved.Deserialize<T>(s_options);
            return value is not null;
        }
        catch (JsonException)
        {
            value = default;
            return false;
        }
    }

    // Only numbers are logged as they are. Texts may be private.
    private static string Describe(JsonElement saved) =>
        saved.ValueKind == JsonValueKind.Number ? saved.GetRawText() : $"this {saved.ValueKind}";
}
