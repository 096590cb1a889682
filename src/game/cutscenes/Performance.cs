using System.Collections;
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

    public CutsceneGraph Scene => scene;

    /// <summary>Where it plays just now.</summary>
    public Setting Setting => new(core.GLOBAL.CurrentScene, scene.Script!);

    /// <summary>Who plays in it.</summary>
    public CutscenePawnRegistry Pawns => pawns;

    /// <summary>What is seen in place of the village.</summary>
    public CutsceneScreenImage Screen => screen;

    /// <summary>What is heard all the time, and how dark it is.</summary>
    public Atmosphere Atmosphere { get; private set; } = null!;

    /// <summary>What she has forgotten, if the scene is about that: it fills in [itemquest], also when it has been paid for.</summary>
    public ISubstitutionTextProcessor? Demand { get; } = core.SystemLocator.QuestSystem.ActiveQuests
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

    /// <summary>How late it really is, while the scene shows another hour.</summary>
    internal (Time Time, Date Date)? ClockBefore { get; set; }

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

    /// <summary>Fills in the tags of what is read anywhere but in the talk box, which does so itself. Voices speak only there.</summary>
    public Wording FillIn(Wording words) => new(FillIn(words.Indonesia), FillIn(words.English));

    /// <summary>It ends here, and comes again in some days.</summary>
    public void Postpone(int days) => (ComesAgainIn, Next) = (days, CutsceneScript.Beginning);

    protected override void OnCreate() => Atmosphere = Object.Add(new Atmosphere());

    /// <summary>Plays a step beside the one that calls this, and that has to stop it.</summary>
    public Routine Run(CutsceneNode step) => Run(step.Play(this), $"line {step.Line} of {scene}");

    private string FillIn(string words) => _tags.FillIn(DialogTextSubstitution.VoiceMarker.Replace(words, ""), Demand);
}
