using localization;

namespace cutscene;

/// <summary>Texts for a task that the player has in the middle of a cutscene.</summary>
public sealed record TutorialLines
{
    /// <summary>States the task.</summary>
    public BilingualText? Banner { get; init; }

    /// <summary>Replaces the banner when the player may go on, but doesn't have to.</summary>
    public BilingualText? ContinueBanner { get; init; }

    /// <summary>The player character's thought at a locked door. If null, doors show the banner's text.</summary>
    public BilingualText? LockedDoorText { get; init; }

    /// <summary>
    /// Texts that appear over actors' heads, each at a moment such as "far off". The tutorials define these moments.
    /// </summary>
    public IReadOnlyList<(string Moment, Role Speaker, BilingualText Text)> Calls { get; init; } = [];

    /// <summary>Returns a copy in which tags, such as the player's name, are replaced by their values.</summary>
    public TutorialLines FillIn(CutscenePlayback playback) => new()
    {
        Banner = Banner is { } banner ? playback.FillIn(banner) : null,
        ContinueBanner = ContinueBanner is { } continueBanner ? playback.FillIn(continueBanner) : null,
        LockedDoorText = LockedDoorText is { } lockedDoorText ? playback.FillIn(lockedDoorText) : null,
        Calls = [.. Calls.Select(call => (call.Moment, call.Speaker, playback.FillIn(call.Text)))],
    };

    /// <summary>The text for this moment, or null.</summary>
    public string? Find(string moment) =>
        Calls.Where(call => call.Moment == moment).Select(static call => (string)call.Text).FirstOrDefault();

    /// <summary>Shows the texts for this moment over the heads of their speakers.</summary>
    /// <param name="playback">The cutscene in which the speakers are.</param>
    /// <param name="moment">The moment, as the script names it.</param>
    /// <param name="lift">Additional height of the text, in world units.</param>
    public void ShowCalls(CutscenePlayback playback, string moment, float lift = 0)
    {
        foreach ((string callMoment, Role speaker, BilingualText text) in Calls)
        {
            if (callMoment != moment) continue;

            foreach (CutscenePawn pawn in speaker.FindPawns(playback)) pawn.ShowText(text, lift);
        }
    }
}
