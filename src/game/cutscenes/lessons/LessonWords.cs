using localization;

namespace cutscene;

/// <summary>What she reads while she has her hands free in the middle of a scene.</summary>
public sealed record LessonWords
{
    /// <summary>What she is to do.</summary>
    public Wording? Banner { get; init; }

    /// <summary>What takes the place of the banner when she may go on, if that is for her to decide.</summary>
    public Wording? Enough { get; init; }

    /// <summary>What she thinks at a door that stays shut. Without it, doors repeat the banner.</summary>
    public Wording? Doors { get; init; }

    /// <summary>What is called over somebody's head, and when: "far off", say. The lesson knows these moments.</summary>
    public IReadOnlyList<(string Moment, Role Speaker, Wording Words)> Calls { get; init; } = [];

    /// <summary>The same with the names that its author left open.</summary>
    public LessonWords FillIn(Performance scene) => new()
    {
        Banner = Banner is { } banner ? scene.FillIn(banner) : null,
        Enough = Enough is { } enough ? scene.FillIn(enough) : null,
        Doors = Doors is { } doors ? scene.FillIn(doors) : null,
        Calls = [.. Calls.Select(call => (call.Moment, call.Speaker, scene.FillIn(call.Words)))],
    };

    /// <summary>What is called at this moment, or null.</summary>
    public string? Find(string moment) =>
        Calls.Where(call => call.Moment == moment).Select(static call => (string)call.Words).FirstOrDefault();

    /// <summary>Lets somebody call what he has to say at this moment, if anything.</summary>
    /// <param name="scene">Where he is on stage.</param>
    /// <param name="moment">What has happened.</param>
    /// <param name="lift">How much higher than usual it is read.</param>
    public void Call(Performance scene, string moment, float lift = 0)
    {
        foreach ((string when, Role speaker, Wording words) in Calls)
        {
            if (when != moment) continue;
            foreach (CutscenePawn pawn in speaker.OnStage(scene)) pawn.Call(words, lift);
        }
    }
}
