using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using System.Text.Json.Nodes;
using localization;

namespace core;

/// <summary>
/// Reads one system's part of a save, member by member. What is missing there is as usual: an older save did not know it.
/// So is what is damaged or cannot be, and <see cref="LeftOut"/> hears of it.
/// </summary>
/// <exception cref="JsonException">There are no members at all.</exception>
public sealed class SavedPart(JsonNode data, LocalizeString name, LeftOut leftOut)
{
    // Whoever had more would lose it all to the next gain.
    private const int MostOfAnything = 1_000_000_000;

    private static readonly JsonSerializerOptions s_options = new() { RespectNullableAnnotations = true };

    // Unlike a node it does not mind a member that stands there twice.
    private readonly JsonElement _members = data is JsonObject
        ? data.Deserialize<JsonElement>()
        : throw new JsonException("It has no members.");

    /// <param name="member">What the save calls it.</param>
    /// <param name="usual">What it is as long as nobody has changed it.</param>
    /// <param name="canBe">The limits of what play can make of it.</param>
    public T Read<T>(string member, T usual, Predicate<T>? canBe = null)
    {
        if (!TryFind(member, out JsonElement saved)) return usual;
        if (TryRead(saved, out T? value) && canBe?.Invoke(value) != false) return value;

        LeaveOut($"{member} cannot be {Describe(saved)}");
        return usual;
    }

    /// <summary>What she gathers in the course of her life: coins, say.</summary>
    public int ReadAmount(string member, int least = -MostOfAnything) =>
        Read(member, 0, amount => amount >= least && amount <= MostOfAnything);

    /// <summary>The entries of a list.</summary>
    /// <param name="member">What the save calls it.</param>
    /// <param name="instead">Takes the place of an entry that is damaged, where places matter.</param>
    public IReadOnlyList<T> ReadList<T>(string member, params ReadOnlySpan<T> instead)
    {
        List<T> entries = [];
        foreach (JsonElement saved in Read<JsonElement[]>(member, []))
        {
            if (TryRead(saved, out T? entry))
            {
                entries.Add(entry);
                continue;
            }
            LeaveOut($"{member} cannot hold {Describe(saved)}");
            entries.AddRange(instead);
        }
        return entries;
    }

    /// <summary>A part within this one, written as it is or as a text of its own. Null when it is missing, empty or damaged.</summary>
    public SavedPart? ReadPart(string member) => TryFind(member, out JsonElement saved) ? Open(member, saved) : null;

    /// <summary>The same for each entry of a list.</summary>
    public IReadOnlyList<SavedPart?> ReadParts(string member) => [.. Read<JsonElement[]>(member, []).Select(saved => Open(member, saved))];

    /// <summary>The form in which it was written, 0 if it does not say. A newer one may hold more than this build can see.</summary>
    public int ReadVersion(string member, int current)
    {
        int version = Read(member, 0);
        if (version > current) LeaveOut($"it has the form {version}, and the newest known is {current}");
        return version;
    }

    public void LeaveOut(string detail) => leftOut.Add(name, detail);

    private SavedPart? Open(string member, JsonElement saved)
    {
        string text = saved.ValueKind == JsonValueKind.String ? saved.GetString()! : saved.GetRawText();
        if (text.Length == 0) return null;
        try
        {
            return new SavedPart(JsonNode.Parse(text)!, name, leftOut);
        }
        catch (JsonException damage)
        {
            LeaveOut($"{member} cannot be read: {damage.Message}");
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

    // What she has written or called somebody is nobody else's business.
    private static string Describe(JsonElement saved) =>
        saved.ValueKind == JsonValueKind.Number ? saved.GetRawText() : $"this {saved.ValueKind}";
}
