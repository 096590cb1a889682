using System.Collections;
using actor;
using core;
using dialog;
using environment;
using localization;
using quest;
using time;

namespace cutscene;

/// <summary>A scene while it plays: what its steps find on the stage. With it ends all that goes on in it.</summary>
public sealed class Performance(CutsceneGraph scene, CutscenePawnRegistry pawns, CutsceneScreenImage screen) : Component
{
    private readonly DialogTextSubstitution _tags = new();
    private readonly List<(CutscenePawn Who, Face Face)> _passingFaces = [];
    private readonly HashSet<CutsceneNode> _ends = new(ReferenceEqualityComparer.Instance);
    private (Time Time, Date Date)? _begun;

    public CutsceneGraph Scene => scene;

    /// <summary>Where it plays just now.</summary>
    public Setting Setting => new(GLOBAL.CurrentScene, scene.Script!);

    /// <summary>Who plays in it.</summary>
    public CutscenePawnRegistry Pawns => pawns;

    /// <summary>What is seen in place of the village.</summary>
    public CutsceneScreenImage Screen => screen;

    /// <summary>What is heard all the time, and how dark it is.</summary>
    public Atmosphere Atmosphere { get; private set; } = null!;

    /// <summary>What she has forgotten, if the scene is about that: it fills in [itemquest], also when it has been paid for.</summary>
    public ISubstitutionTextProcessor? Demand { get; internal set; } = SystemLocator.QuestSystem.ActiveQuests
        .OfType<AntagonistQuestInstance>().FirstOrDefault(demand => demand.IsAbout(scene));

    /// <summary>The line of the script that is played now.</summary>
    public int Line { get; internal set; }

    /// <summary>
    /// The part that a step has led to, with "-> part". What would follow that step is not played: a <see cref="Sequence"/> ends
    /// as soon as this is set.
    /// </summary>
    public string? Next { get; set; }

    /// <summary>In how many days it comes again. She has not seen its end then; 0 when she has.</summary>
    public int ComesAgainIn { get; private set; }

    /// <summary>The latest hour that she has seen before the scene showed another one.</summary>
    internal Time Latest { get; private set; }

    /// <summary>
    /// What she is asked to do herself counts as done, until she is asked the next time: for whoever plays a scene without her.
    /// </summary>
    public bool IsDoneForHer { get; set; }

    /// <summary>Plays all of it, from the first part on.</summary>
    public IEnumerator Play(IReadOnlyDictionary<string, Sequence> parts)
    {
        Next = CutsceneScript.Beginning;
        while (Next is { } part && ComesAgainIn == 0)
        {
            Next = null;
            yield return parts[part].Play(this);
        }
    }

    /// <summary>Nothing follows this step. What plays beside it goes on.</summary>
    internal void EndBranch(CutsceneNode step) => _ends.Add(step);

    /// <summary>Whether nothing follows this step, or the last one that it has led to.</summary>
    internal bool IsBranchOver(CutsceneNode step) =>
        _ends.Count > 0 && (_ends.Contains(step) || (step is not (AsyncNode or LoopNode) && step.Inner.Any(IsBranchOver)));

    /// <summary>It shows other hours from now on. Those that she has seen by then are gone.</summary>
    internal void LeaveHour()
    {
        _begun ??= (Time.Now, Date.Now);
        if (Time.Now.IsAfter(Latest)) Latest = Time.Now;
    }

    /// <summary>
    /// What she has seen has happened: it is as late as it was in the scene at the latest. Another morning does not count, and
    /// neither does what was broken off.
    /// </summary>
    internal void SetClock(bool isOver)
    {
        if (_begun is not { } begun) return;

        LeaveHour();
        bool isLater = isOver && begun.Time.IsAtOrAfter(Time._6AM) && begun.Time.IsBefore(Latest);
        SystemLocator.GameClock.Set(isLater ? Latest : begun.Time, begun.Date);
    }

    /// <summary>Surprise and joy are over when somebody has said something. What else one feels stays.</summary>
    internal void Feel(CutscenePawn who, Face face)
    {
        _passingFaces.RemoveAll(one => one.Who == who);
        if (face is Face.Kaget or Face.Senang) _passingFaces.Add((who, face));
    }

    /// <summary>A line begins. Answers what to do when it has been read.</summary>
    internal Action Hear()
    {
        (CutscenePawn Who, Face Face)[] before = [.. _passingFaces];
        return () =>
        {
            foreach ((CutscenePawn who, Face face) in before)
            {
                if (!_passingFaces.Remove((who, face))) continue; // she has felt something else since
                if (who.HasBody && who.Transform.Get<PersonFigure>() is { } figure && figure.Face == face) figure.Face = Face.Normal;
            }
        };
    }

    /// <summary>Fills in the tags of what is read anywhere but in the talk box, which does so itself. Voices speak only there.</summary>
    public Wording FillIn(Wording words) => new(FillIn(words.Indonesia), FillIn(words.English));

    /// <summary>It ends here, and comes again in some days.</summary>
    public void Postpone(int days) => (ComesAgainIn, Next) = (days, CutsceneScript.Beginning);

    protected override void OnCreate() => Atmosphere = Object.Add(new Atmosphere());

    protected override void OnUpdate() => IsPaused = GLOBAL.App.IsOnHold;

    /// <summary>Plays a step beside the one that calls this, and that has to stop it.</summary>
    public Routine Run(CutsceneNode step) => Run(step.Play(this), $"line {step.Line} of {scene}");

    private string FillIn(string words) => _tags.FillIn(DialogTextSubstitution.WithoutVoices(words), Demand);
}
