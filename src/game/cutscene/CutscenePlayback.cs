using System.Collections;
using actor;
using core;
using dialog;
using environment;
using localization;
using quest;
using time;

namespace cutscene;

/// <summary>
/// A running cutscene. Gives its steps access to actors, screen and control flow, and runs their coroutines, which end with it.
/// </summary>
public sealed class CutscenePlayback(CutsceneGraph cutscene, CutscenePawnRegistry pawns, CutsceneScreenImage screen) : Component
{
    private readonly DialogTextSubstitution _substitution = new();
    private readonly List<(CutscenePawn Pawn, Face Face)> _temporaryFaces = [];

    // Steps that have ended their branch. Compared by reference, since equal steps can occur several times.
    private readonly HashSet<CutsceneNode> _branchEnds = new(ReferenceEqualityComparer.Instance);

    // Time and date before the cutscene has set the clock, or null if it hasn't.
    private (Time Time, Date Date)? _originalTime;

    public CutsceneGraph Cutscene => cutscene;

    /// <summary>The current place, with the spots that the cutscene defines there.</summary>
    public CutscenePlace Place => new(GLOBAL.CurrentScene, cutscene.Script!);

    /// <summary>Actors and props of the cutscene.</summary>
    public CutscenePawnRegistry Pawns => pawns;

    /// <summary>Full-screen layer that covers the village.</summary>
    public CutsceneScreenImage Screen => screen;

    /// <summary>Background sounds, darkness and time of day.</summary>
    public Atmosphere Atmosphere { get; private set; } = null!;

    /// <summary>
    /// Fills in [itemquest]: the antagonist's demand that this cutscene is about, even after the player has paid for it. Null if there is
    /// none. A <see cref="PlayDialogAntagonist"/> sets another one.
    /// </summary>
    public ISubstitutionTextProcessor? Demand { get; internal set; } = SystemLocator.QuestSystem.ActiveQuests
        .OfType<AntagonistQuestInstance>().FirstOrDefault(demand => demand.IsFailureCutscene(cutscene));

    /// <summary>Line number of the step that is playing.</summary>
    public int Line { get; internal set; }

    /// <summary>Name of the part to go on with, set by "-> part". Null while the current part goes on.</summary>
    public string? NextPart { get; set; }

    /// <summary>Days until the cutscene repeats if it has ended early, or 0.</summary>
    public int PostponedDays { get; private set; }

    /// <summary>Whether the running steps must end, since another part follows, or the cutscene repeats some days later.</summary>
    internal bool IsPartOver => NextPart is not null || PostponedDays > 0;

    /// <summary>Latest time of day that was shown so far. Updated by <see cref="StoreTime"/>.</summary>
    internal Time LatestShownTime { get; private set; }

    /// <summary>
    /// Set to complete the player's current task in a cutscene, so that tests can play it without input. Each new task resets it.
    /// </summary>
    public bool IsTaskSkipped { get; set; }

    /// <summary>Plays the script from its first part on.</summary>
    public IEnumerator Play(IReadOnlyDictionary<string, Sequence> parts)
    {
        NextPart = CutsceneScript.FirstPart;
        while (NextPart is { } part && PostponedDays == 0)
        {
            NextPart = null;
            yield return parts[part].Play(this);
        }
    }

    /// <summary>Ends the current branch after this step. Parallel branches go on.</summary>
    internal void EndBranch(CutsceneNode step) => _branchEnds.Add(step);

    /// <summary>Whether the branch ends with this step, or with one nested in it.</summary>
    internal bool IsBranchOver(CutsceneNode step)
    {
        if (_branchEnds.Count == 0) return false;
        if (_branchEnds.Contains(step)) return true;

        bool hasOwnBranches = step is AsyncNode or LoopNode;
        return !hasOwnBranches && step.ChildNodes.Any(IsBranchOver);
    }

    /// <summary>Stores the time of day. Call before the cutscene sets another one.</summary>
    internal void StoreTime()
    {
        _originalTime ??= (Time.Now, Date.Now);
        if (Time.Now.IsAfter(LatestShownTime)) LatestShownTime = Time.Now;
    }

    /// <summary>
    /// Sets the game clock after the cutscene: to the latest time of day that it has shown, on the date on which it began. If it
    /// was cancelled, the clock returns to the time before it.
    /// </summary>
    internal void UpdateClock(bool isFinished)
    {
        if (_originalTime is not { } original) return;

        StoreTime(); // the time shown last may be the latest
        // After midnight the clock shows the next date already, and an evening on that date would skip the whole day.
        bool isAfterMidnight = original.Time.IsBefore(Time._6AM);
        bool isLater = isFinished && !isAfterMidnight && original.Time.IsBefore(LatestShownTime);
        SystemLocator.GameClock.Set(isLater ? LatestShownTime : original.Time, original.Date);
    }

    /// <summary>Registers a new facial expression. Surprise and joy end when the next line has been read, others stay.</summary>
    internal void RegisterFace(CutscenePawn pawn, Face face)
    {
        _temporaryFaces.RemoveAll(entry => entry.Pawn == pawn);
        if (face is Face.Kaget or Face.Senang) _temporaryFaces.Add((pawn, face));
    }

    /// <summary>
    /// Call when a line begins. The returned action, for when it has been read, ends surprise and joy that began before the line.
    /// </summary>
    internal Action BeginLine()
    {
        (CutscenePawn Pawn, Face Face)[] earlierFaces = [.. _temporaryFaces];
        return () =>
        {
            foreach ((CutscenePawn pawn, Face face) in earlierFaces)
            {
                if (!_temporaryFaces.Remove((pawn, face))) continue; // the expression has changed since
                if (pawn.HasBody && pawn.Transform.Get<PersonFigure>() is { } figure && figure.Face == face) figure.Face = Face.Normal;
            }
        };
    }

    /// <summary>
    /// Fills in the tags of a text that is shown outside the dialogue box, and removes its voice markers. The dialogue box does
    /// both itself.
    /// </summary>
    public BilingualText FillIn(BilingualText text) => new(FillIn(text.Indonesia), FillIn(text.English));

    /// <summary>Ends the cutscene early, to repeat it after this many days.</summary>
    public void Postpone(int days) => PostponedDays = days;

    /// <summary>Starts a step in parallel. The caller has to stop the returned coroutine.</summary>
    public Coroutine Run(CutsceneNode step) => Run(step.Play(this), $"line {step.Line} of {cutscene}");

    protected override void OnCreate() => Atmosphere = Object.Add(new Atmosphere());

    /// <summary>Pauses the coroutines of the steps while the player has opened the settings. Updates go on meanwhile.</summary>
    protected override void OnUpdate() => IsPaused = GLOBAL.App.IsFlowSuspended;

    private string FillIn(string text) => _substitution.FillIn(DialogTextSubstitution.RemoveVoiceMarkers(text), Demand);
}
