using environment;
using localization;
using rules;

namespace tutorial;

/// <summary>A place where she is led, and what she is told to do there.</summary>
public sealed class FirstStep
{
    public required string name { get; init; }

    /// <summary>As long as all of this holds.</summary>
    public required Rule[] when { get; init; } = [];
    public required SceneData place { get; init; }

    /// <summary>A mark of that place; without one she is led to its door.</summary>
    public string spot { get; init; } = "";
    public Wording banner { get; init; }

    public static IEnumerable<(string Field, string Fault)> FaultsOf(FirstStep step)
    {
        if (step.spot.Length > 0 && step.place.layout?.FindMark(step.spot) is null) yield return ("spot", $"{step.place} has no such mark");
    }

    public override string ToString() => name;

    internal bool IsNext => when.AllHold();
}
