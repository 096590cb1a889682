using actor;
using core;
using quest;

namespace dialog;

/// <summary>
/// The talks of one person. From its <see cref="Root"/> on, one <see cref="DialogNode"/> follows the other: a line, a
/// question, a present. Which of several comes next is for the <see cref="DialogNodePicker"/> to say. It remembers until
/// the end of the game what may not be said again.
/// </summary>
public class DialogGraph(string name) : DialogData(name)
{
    private readonly Dictionary<DialogMark, DialogNode> _events = [];
    private readonly Dictionary<(QuestData Quest, DialogMark Mark), DialogNode> _questEvents = [];
    private readonly HashSet<DialogNode> _forbidden = [];
    private readonly HashSet<DialogNode> _forbiddenElsewhere = [];
    private readonly HashSet<DialogNode> _forbiddenTomorrow = [];
    private Action? _onComplete;

    /// <summary>With what an everyday talk can begin.</summary>
    public List<DialogNode> Root { get; } = [];

    /// <summary>All that can be said, in the order of the file.</summary>
    public List<DialogNode> Nodes { get; } = [];

    /// <summary>Who shows the lines.</summary>
    public IDialogPresenter System { get; set; } = null!;

    /// <summary>Who is talking with her.</summary>
    public IActor? Current { get; private set; }

    /// <summary>How he looks in this talk, if not as usual.</summary>
    public ActorRenderData? OverrideRenderData { get; private set; }

    /// <summary>Everything may be said again. Comes when the game starts, and with every new life.</summary>
    public virtual void Initialize()
    {
        _onComplete = null;
        SubstitutionTextProcessor = null;
        muteOnTalk = false;
        _forbidden.Clear();
        _forbiddenElsewhere.Clear();
        _forbiddenTomorrow.Clear();
        foreach (DialogNode node in Nodes) node.Graph = this;
    }

    /// <summary>What is said when there is a reason for it. False when that reason has its words already.</summary>
    public bool Add(DialogMark mark, DialogNode first) => _events.TryAdd(mark, first);

    /// <inheritdoc cref="Add(DialogMark, DialogNode)"/>
    public bool Add(QuestData quest, DialogMark mark, DialogNode first) => _questEvents.TryAdd((quest, mark), first);

    public override bool HasPlayable() => DialogNodePicker.Pick(Root) is not null;

    public override void Play(SpeakerInfo speaker, Action? onComplete)
    {
        Begin(speaker.Actor, onComplete);
        PlayFromRoot();
    }

    public override void Play(IActor? actor, DialogMark mark, Action? onComplete, ActorRenderData? look = null)
    {
        Begin(actor, onComplete);
        OverrideRenderData = look;
        if (mark == DialogMark.NONE) PlayFromRoot();
        else if (_events.TryGetValue(mark, out DialogNode? first)) first.Play();
        else End();
    }

    public override void PlayEventOrDefault(SpeakerInfo speaker, DialogMark mark, Action? onComplete)
    {
        Begin(speaker.Actor, onComplete);
        if (_events.TryGetValue(mark, out DialogNode? first)) first.Play();
        else PlayFromRoot();
    }

    public override void PlayQuestEvent(IActor? actor, QuestData quest, DialogMark mark, Action? onComplete)
    {
        if (!_questEvents.TryGetValue((quest, mark), out DialogNode? first))
        {
            onComplete?.Invoke();
            return;
        }
        Begin(actor, onComplete);
        first.Play();
    }

    /// <summary>Goes on with one of these, or ends the talk when none can be said now.</summary>
    public void GoOn(IReadOnlyList<DialogNode> outputs)
    {
        if (DialogNodePicker.Pick(outputs) is { } next) next.Play();
        else End();
    }

    public virtual void End()
    {
        (Action? onComplete, _onComplete) = (_onComplete, null);
        OverrideRenderData = null;
        SubstitutionTextProcessor = null;
        GLOBAL.App.Resume();
        GameLog.Log($"-- <b>Dialog System</b> -- {Name} Complete");
        onComplete?.Invoke();
    }

    /// <summary>The villager as he looks and feels in this talk.</summary>
    internal SpeakerInfo Speaker(Expression expression) => OverrideRenderData is { } look
        ? GameExtensions.BuildSpeakerInfo(look, Current?.Name ?? "", isPlayer: false, expression, actor: null)
        : Current.GetSpeakerInfo(expression);

    /// <summary>She is in another place.</summary>
    public void RefreshScene() => Forbid(_forbiddenElsewhere);

    /// <summary>It is another day.</summary>
    public void NextDay() => Forbid(_forbiddenTomorrow);

    internal bool Forbids(DialogNode node) => _forbidden.Contains(node);

    /// <summary>Whether this may be said now. If so, it counts as said.</summary>
    internal virtual bool OnNodeEnter(DialogNode node)
    {
        if (Forbids(node)) return false;

        HashSet<DialogNode>? said = node.PlayType switch
        {
            DialogPlayType.Once => _forbidden,
            DialogPlayType.UntilSceneRefresh => _forbiddenElsewhere,
            DialogPlayType.UntilNextDay => _forbiddenTomorrow,
            _ => null,
        };
        said?.Add(node);
        return true;
    }

    private void Begin(IActor? actor, Action? onComplete)
    {
        GLOBAL.App.Pause();
        muteOnTalk = false;
        Current = actor;
        _onComplete = onComplete;
    }

    private void PlayFromRoot()
    {
        if (DialogNodePicker.Pick(Root) is { } first)
        {
            first.Play();
            return;
        }
        muteOnTalk = true;
        End();
    }

    private void Forbid(HashSet<DialogNode> said)
    {
        _forbidden.UnionWith(said);
        said.Clear();
    }
}
