using System.Text.Json;
using core;

namespace rules;

/// <summary>Saved form of all facts of a game: id, value and name of each.</summary>
public sealed record FactsRecord(
    int version,
    IReadOnlyList<TupleValue<int, int, string?>> AppFacts,
    IReadOnlyList<TupleValue<int, int, string?>> SceneFacts,
    IReadOnlyList<TupleValue<int, int, string?>> DayFacts)
{
    public static string Write(Blackboard app, Blackboard scene, Blackboard day) =>
        JsonSerializer.Serialize(new FactsRecord(1, CreateEntries(app), CreateEntries(scene), CreateEntries(day)));

    /// <summary>Restores the saved values. Facts that the save doesn't contain keep theirs.</summary>
    /// <exception cref="JsonException">The text is damaged; no fact has changed.</exception>
    public static void Read(string? text, Blackboard app, Blackboard scene, Blackboard day)
    {
        if (string.IsNullOrWhiteSpace(text)) return;
        if (JsonSerializer.Deserialize<FactsRecord>(text) is not { } saved) throw new JsonException("It contains no facts.");

        Restore(app, saved.AppFacts);
        Restore(day, saved.DayFacts);
        Restore(scene, saved.SceneFacts);
    }

    private static TupleValue<int, int, string?>[] CreateEntries(Blackboard board) =>
        [.. from fact in board.Facts select new TupleValue<int, int, string?>(fact.ID, fact.Encounter, fact.Name)];

    private static void Restore(Blackboard board, IReadOnlyList<TupleValue<int, int, string?>>? entries)
    {
        foreach ((int id, int value, string? name) in entries ?? [])
        {
            if ((board[id] ?? board[name ?? ""]) is { } fact) fact.Encounter = value;
        }
    }
}
