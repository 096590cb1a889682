using localization;

namespace cutscene;

/// <summary>Texts for a task that the player has in the middle of a cutscene.</summary>
public sealed record TutorialLines
{
    /// <summary>States the task.</summary>
    public BilingualText? Banner { get; init; }

    /// <summary>Replaces the banner when the player may go on, but doesn't have to.</summary>
    public BilingualText? Enough { get; init; }

    /// <summary>The player character's thought at a locked door. If null, doors show the banner's text.</summary>
    public BilingualText? Doors { get; init; }

    /// <summary>
    /// Texts that appear over actors' heads, each at a moment such as "far off". The tutorials define these moments.
    /// </summary>
    public IReadOnlyList<(string Moment, Role Speaker, BilingualText Words)> Calls { get; init; } = [];

    /// <summary>Returns a copy with all tags filled in.</summary>
    public TutorialLines FillIn(CutscenePlayback scene) => new()
    {
        Banner = Banner is { } banner ? scene.FillIn(banner) : null,
        Enough = Enough is { } enough ? scene.FillIn(enough) : null,
        Doors = Doors is { } doors ? scene.FillIn(doors) : null,
        Calls = [.. Calls.Select(call => (call.Moment, call.Speaker, scene.FillIn(call.Words)))],
    };

    /// <summary>The text for this moment, or null.</summary>
    public string? Find(string moment) =>
        Calls.Where(call => call.Moment == moment).Select(static call => (string)call.Words).FirstOrDefault();

    /// <summary>Shows the texts for this moment over the heads of their speakers.</summary>
    /// <param name="scene">The running cutscene.</param>
    /// <param name="moment">The moment, as the script names it.</param>
    /// <param name="lift">Additional height of the text, in world units.</param>
    public void Call(CutscenePlayback scene, string moment, float lift = 0)
    {
        foreach ((string when, Role speaker, BilingualText words) in Calls)
        {
            if (when != moment) continue;
            foreach (CutscenePawn pawn in speaker.OnStage(scene)) pawn.Call(words, lift);
        }
    }
}
