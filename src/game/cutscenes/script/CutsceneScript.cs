using actor;
using dialog;
using environment;
using rules;

namespace cutscene;

/// <summary>How a scene is played: what its author wrote into the file that is called like it.</summary>
public sealed class CutsceneScript(string name)
{
    /// <summary>How the first part is called, which has no heading.</summary>
    public const string Beginning = "";

    public string Name => name;

    /// <summary>All must hold, or it does not begin when she arrives somewhere.</summary>
    public List<Rule> Rules { get; } = [];

    /// <summary>Where it can play. Without any it does not matter.</summary>
    public List<SceneData> Places { get; } = [];

    /// <summary>Where people and things are in this scene, by the place and the name of the spot.</summary>
    public Dictionary<(SceneData Place, string Name), PlaceSpot> Spots { get; } = [];

    /// <summary>It does not come by itself: a quest, a romance or another scene has to ask for it.</summary>
    public bool WaitsForCall { get; set; }

    /// <summary>It comes whenever all holds, also when she has seen it.</summary>
    public bool ComesEveryTime { get; set; }

    /// <summary>It lets all others go first that could play in its place, also those that have been called.</summary>
    public bool CanWait { get; set; }

    /// <summary>Who is in the village from then on.</summary>
    public List<ActorData> UnlockedActors { get; } = [];

    /// <summary>Where she can go from then on.</summary>
    public List<SceneData> UnlockedPlaces { get; } = [];

    /// <summary>What happens, by the headings. A step can lead from one part to another.</summary>
    public Dictionary<string, Sequence> Parts { get; } = [];

    /// <summary>The villagers who have something to say in it.</summary>
    public IReadOnlySet<ActorData> Speakers => field ??=
        Parts.Values.SelectMany(LinesIn).Select(static line => line.Person).OfType<ActorData>().ToHashSet();

    /// <summary>The highest of these that any answer in it asks of her.</summary>
    internal int GetDearest(Func<ChoicePrice, int> part) => Parts.Values.SelectMany(PricesIn).Max(part);

    private static IEnumerable<DialogEntry> LinesIn(CutsceneNode step) =>
        step is DialogEntry line ? [line] : step.Inner.SelectMany(LinesIn);

    private static IEnumerable<ChoicePrice> PricesIn(CutsceneNode step)
    {
        IEnumerable<SceneAnswer> answers = (step as DialogChoice)?.Answers ?? [];
        return answers.Select(static answer => answer.Entry.Price).Append(default).Concat(step.Inner.SelectMany(PricesIn));
    }
}
