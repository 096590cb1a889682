using actor;
using dialog;
using environment;
using rules;

namespace cutscene;

/// <summary>The parsed file of a cutscene, which has the same name.</summary>
public sealed class CutsceneScript(string name)
{
    /// <summary>Name of the first part, which has no heading.</summary>
    public const string FirstPart = "";

    public string Name => name;

    /// <summary>Conditions that must all hold for the cutscene to begin when the player arrives somewhere.</summary>
    public List<Rule> Rules { get; } = [];

    /// <summary>Places where the cutscene can play. Empty if it can play anywhere.</summary>
    public List<SceneData> Places { get; } = [];

    /// <summary>Spots that the cutscene defines, by place and name.</summary>
    public Dictionary<(SceneData Place, string Name), PlaceSpot> Spots { get; } = [];

    /// <summary>Whether the cutscene plays only after a quest, a romance or another cutscene has registered it.</summary>
    public bool NeedsRegistration { get; set; }

    /// <summary>Whether the cutscene repeats whenever its conditions hold.</summary>
    public bool IsRepeatable { get; set; }

    /// <summary>Whether all other cutscenes that could play now go first, including registered ones.</summary>
    public bool HasLowPriority { get; set; }

    /// <summary>Villagers who live in the village after this cutscene.</summary>
    public List<ActorData> UnlockedActors { get; } = [];

    /// <summary>Places that the player can enter after this cutscene.</summary>
    public List<SceneData> UnlockedPlaces { get; } = [];

    /// <summary>The steps, by the headings of the parts. A step can lead from one part to another.</summary>
    public Dictionary<string, Sequence> Parts { get; } = [];

    /// <summary>The villagers who have lines in the cutscene.</summary>
    public IReadOnlySet<ActorData> Speakers => field ??=
        Parts.Values.SelectMany(GetLines).Select(static line => line.Person).OfType<ActorData>().ToHashSet();

    /// <summary>The highest value of one component among the prices of all answers, or 0 if there are no answers.</summary>
    internal int GetHighestPrice(Func<ChoicePrice, int> getComponent) =>
        Parts.Values.SelectMany(GetPrices).Select(getComponent).DefaultIfEmpty().Max();

    private static IEnumerable<DialogEntry> GetLines(CutsceneNode step) =>
        step is DialogEntry line ? [line] : step.ChildNodes.SelectMany(GetLines);

    private static IEnumerable<ChoicePrice> GetPrices(CutsceneNode step)
    {
        IEnumerable<CutsceneAnswer> answers = (step as DialogChoice)?.Answers ?? [];
        return answers.Select(static answer => answer.Entry.Price).Concat(step.ChildNodes.SelectMany(GetPrices));
    }
}
