using actor;
using core;
using localization;
using quest;
using userInterface;

namespace dialog;

/// <summary>
/// The talks of one person. From its <see cref="Root"/> on, one <see cref="DialogNode"/> follows the other: a line, a
/// question, a present. Which of several comes next is for the <see cref="DialogNodePicker"/> to say. It remembers until
/// the end of the game what may not be said again.
/// </summary>
public class DialogGraph(string name) : DialogData(name)
{
    private readonly Dictionary<DialogMark, IReadOnlyList<DialogNode>> _events = [];
    private readonly Dictionary<(QuestData Quest, DialogMark Mark), IReadOnlyList<DialogNode>> _questEvents = [];
    private readonly HashSet<DialogNode> _forbidden = [];
    private readonly HashSet<DialogNode> _forbiddenElsewhere = [];
    private readonly HashSet<DialogNode> _forbiddenTomorrow = [];
    private readonly Turns _turns = new();
    private readonly Queue<Action> _waiting = new();
    private Action? _onComplete;
    private bool _isPart;

    /// <summary>With what an everyday talk can begin.</summary>
    public List<DialogNode> Root { get; } = [];

    /// <summary>All that can be said.</summary>
    public List<DialogNode> Nodes { get; } = [];

    /// <summary>What somebody without a life of his own is called, if not like his talks.</summary>
    public Wording? VoiceName { get; set; }

    /// <summary>Who shows the lines.</summary>
    public IDialogPresenter System { get; set; } = null!;

    /// <summary>What he has said of all that is left to chance. A saved game knows it by the ids of the steps.</summary>
    internal IEnumerable<int> Said => Nodes.OfType<RandomNode>().SelectMany(static choice => choice.Said);

    /// <summary>It is being said just now.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Who is talking with her.</summary>
    public IActor? Current { get; private set; }

    /// <summary>How he looks in this talk, if not as usual.</summary>
    public ActorRenderData? OverrideRenderData { get; private set; }

    /// <summary>A new life begins: everything may be said again.</summary>
    public virtual void Initialize()
    {
        SubstitutionTextProcessor = null;
        muteOnTalk = IsPlaying = _isPart = false;
        _onComplete = null;
        _waiting.Clear();
        _turns.Forget();
        _forbidden.Clear();
        _forbiddenElsewhere.Clear();
        _forbiddenTomorrow.Clear();
        foreach (DialogNode node in Nodes)
        {
            node.Graph = this;
            node.Forget();
        }
    }

    /// <summary>A saved game goes on, in which this had been <see cref="Said"/>.</summary>
    internal void Remember(IReadOnlyList<int> said)
    {
        foreach (RandomNode choice in Nodes.OfType<RandomNode>()) choice.Remember(said);
    }

    /// <summary>With what a talk can begin when there is a reason for it. False when that reason has its words already.</summary>
    public bool Add(DialogMark mark, IReadOnlyList<DialogNode> firsts) => _events.TryAdd(mark, firsts);

    /// <inheritdoc cref="Add(DialogMark, IReadOnlyList{DialogNode})"/>
    public bool Add(QuestData quest, DialogMark mark, IReadOnlyList<DialogNode> firsts) => _questEvents.TryAdd((quest, mark), firsts);

    public override bool HasPlayable() => FindFirst(DialogMark.NONE) is not null;

    public override bool HasWords(QuestData quest, DialogMark mark) => _questEvents.ContainsKey((quest, mark));

    public override void Play(SpeakerInfo speaker, Action? onComplete) => Play(speaker.Actor, DialogMark.NONE, onComplete);

    public override void Play(IActor? actor, DialogMark mark, Action? onComplete, ActorRenderData? look = null) =>
        Begin(actor, look, () => FindFirst(mark), onComplete);

    public override void PlayEventOrDefault(SpeakerInfo speaker, DialogMark mark, Action? onComplete) =>
        Begin(speaker.Actor, look: null, () => FindFirst(mark) ?? FindFirst(DialogMark.NONE), onComplete);

    public override void PlayQuestEvent(IActor? actor, QuestData quest, DialogMark mark, Action? onComplete) =>
        Begin(actor, look: null, () => DialogNodePicker.Pick(_questEvents.GetValueOrDefault((quest, mark), [])), onComplete);

    /// <summary>Goes on with one of these, or ends the talk when none can be said now.</summary>
    public void GoOn(IReadOnlyList<DialogNode> outputs) => GoOn(DialogNodePicker.Pick(outputs));

    /// <summary>Goes on with this, or ends the talk when there is nothing more to say.</summary>
    public void GoOn(DialogNode? next)
    {
        if (!IsPlaying) return; // she was taken away while she read

        if (next is null)
        {
            End();
            return;
        }
        try
        {
            next.Play();
        }
        catch
        {
            End(); // or the village would stand still for ever
            throw;
        }
    }

    /// <summary>Ends the talk, and the village lives on.</summary>
    public void End()
    {
        if (!IsPlaying) return;

        if (!_isPart) LetVillageGoOn();
        Finish();
    }

    /// <summary>She is in another place.</summary>
    public void RefreshScene()
    {
        _turns.Forget();
        Forbid(_forbiddenElsewhere);
    }

    /// <summary>It is another day.</summary>
    public void NextDay()
    {
        _turns.Forget();
        Forbid(_forbiddenTomorrow);
    }

    /// <summary>
    /// She is taken away in the middle of it. It does not count as a talk, but whoever waits for its end goes on. When the
    /// village lives again is for those to say who take her away.
    /// </summary>
    internal void BreakOff()
    {
        while (IsPlaying)
        {
            muteOnTalk = true;
            if (_isPart) _onComplete = null; // the talk around it ends as well
            else System.Hide();
            Finish();
        }
    }

    /// <summary>Says an everyday talk as a part of another one, which goes on after it.</summary>
    internal void PlayWithin(DialogGraph outer, Action goOn)
    {
        if (IsPlaying) goOn(); // it is itself what goes on around it
        else Begin(outer.Current, look: null, () => FindFirst(DialogMark.NONE), goOn, isPart: true);
    }

    /// <summary>The villager as he looks and feels in this talk. Who has no life of his own is called as they call him.</summary>
    internal SpeakerInfo Speaker(Expression expression) => OverrideRenderData is { } look
        ? SpeakerInfo.Of(look, Current?.Name ?? (VoiceName is { } called ? called : Name), isPlayer: false, expression, actor: null)
        : Current.GetSpeakerInfo(expression);

    internal bool Forbids(DialogNode node) => _forbidden.Contains(node);

    /// <summary>Whether this may be said now. If so, it counts as said.</summary>
    internal virtual bool OnNodeEnter(DialogNode node)
    {
        if (Forbids(node) || !_turns.Allow(node)) return false;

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

    /// <summary>Nothing else happens while they talk.</summary>
    protected virtual void HoldVillage() => GLOBAL.App.Pause();

    protected virtual void LetVillageGoOn()
    {
        if (!UISystem.HasOpenPanel) GLOBAL.App.Resume(); // a shop may have opened while he still spoke
    }

    /// <summary>The talk is over: whoever waits for that hears of it.</summary>
    protected virtual void OnEnd()
    {
        (Action? onComplete, _onComplete) = (_onComplete, null);
        SubstitutionTextProcessor = null;
        _turns.End();
        GameLog.Log($"-- <b>Dialog System</b> -- {Name} Complete");
        onComplete?.Invoke();
    }

    /// <summary>Begins with whatever can be said by then. When there is nothing, the end comes at once.</summary>
    protected void Begin(IActor? actor, ActorRenderData? look, Func<DialogNode?> findFirst, Action? onComplete, bool isPart = false)
    {
        if (IsPlaying)
        {
            // A quest that she is given in a talk has its own words: they come after it.
            ISubstitutionTextProcessor? processor = SubstitutionTextProcessor;
            _waiting.Enqueue(() =>
            {
                SubstitutionTextProcessor = processor;
                Begin(actor, look, findFirst, onComplete);
            });
            return;
        }

        DialogNode? first = findFirst();
        muteOnTalk = first is null;
        if (first is null)
        {
            SubstitutionTextProcessor = null;
            onComplete?.Invoke();
            return;
        }
        if (first != _turns.Next) _turns.Forget();
        (IsPlaying, _isPart, _onComplete, Current, OverrideRenderData) = (true, isPart, onComplete, actor, look);
        if (!isPart) HoldVillage();
        GoOn(first);
    }

    /// <summary>With what a talk begins now, or null when there is nothing to say.</summary>
    private DialogNode? FindFirst(DialogMark mark)
    {
        if (mark != DialogMark.NONE) return DialogNodePicker.Pick(_events.GetValueOrDefault(mark, []));
        return _turns.Next is { } next && next.CanPlay() ? next : DialogNodePicker.Pick(Root);
    }

    private void Finish()
    {
        IsPlaying = false;
        OnEnd();
        while (!IsPlaying && _waiting.TryDequeue(out Action? next)) next();
    }

    private void Forbid(HashSet<DialogNode> said)
    {
        _forbidden.UnionWith(said);
        said.Clear();
    }
}
