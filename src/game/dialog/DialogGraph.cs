using actor;
using core;
using localization;
using quest;
using userInterface;

namespace dialog;

/// <summary>
/// All dialogues of one person, as a graph. It begins at <see cref="Root"/>, and each <see cref="DialogNode"/> is a step such as
/// a line, a question or a present. The <see cref="DialogNodePicker"/> picks among several next nodes. Nodes that may not repeat
/// are remembered until the player starts or loads a game.
/// </summary>
public class DialogGraph(string name) : DialogData(name)
{
    private readonly Dictionary<DialogMark, IReadOnlyList<DialogNode>> _events = [];
    private readonly Dictionary<(QuestData Quest, DialogMark Mark), IReadOnlyList<DialogNode>> _questEvents = [];
    private readonly HashSet<DialogNode> _forbidden = [];
    private readonly HashSet<DialogNode> _forbiddenAfterSceneChange = [];
    private readonly HashSet<DialogNode> _forbiddenTomorrow = [];
    private readonly DialogRotation _rotation = new();

    // Dialogues that wait for the end of the running one. Each action begins one.
    private readonly Queue<Action> _queue = new();
    private Action? _onComplete;

    // Whether the dialogue plays within one of another graph, which has paused the village.
    private bool _isNested;

    /// <summary>The nodes with which an everyday dialogue can begin.</summary>
    public List<DialogNode> Root { get; } = [];

    /// <summary>All nodes of the graph.</summary>
    public List<DialogNode> Nodes { get; } = [];

    /// <summary>Name of a speaker who is no villager, or null if it is the name of the graph.</summary>
    public BilingualText? VoiceName { get; set; }

    /// <summary>The presenter, which shows the lines and questions.</summary>
    public IDialogPresenter System { get; set; } = null!;

    /// <summary>Ids of the nodes that were picked at random so far. They are part of a saved game.</summary>
    internal IEnumerable<int> PickedIds => Nodes.OfType<RandomNode>().SelectMany(static choice => choice.PickedIds);

    /// <summary>Whether a dialogue of this graph is running.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>The villager of the running or the last dialogue, or null for a speaker who is no villager.</summary>
    public IActor? Current { get; private set; }

    /// <summary>The villager's look in this dialogue, or null for the usual one.</summary>
    public ActorRenderData? OverrideRenderData { get; private set; }

    /// <summary>Resets the graph for a new game.</summary>
    public virtual void Initialize()
    {
        SubstitutionTextProcessor = null;
        muteOnTalk = false;
        IsPlaying = false;
        _isNested = false;
        _onComplete = null;
        _queue.Clear();
        _rotation.Clear();
        _forbidden.Clear();
        _forbiddenAfterSceneChange.Clear();
        _forbiddenTomorrow.Clear();
        foreach (DialogNode node in Nodes)
        {
            node.Graph = this;
            node.Reset();
        }
    }

    /// <summary>Restores <see cref="PickedIds"/> from a saved game.</summary>
    internal void Restore(IReadOnlyList<int> pickedIds)
    {
        foreach (RandomNode choice in Nodes.OfType<RandomNode>()) choice.Restore(pickedIds);
    }

    /// <summary>
    /// Sets the nodes with which the dialogue for an event can begin. Returns false if the event already has a dialogue.
    /// </summary>
    public bool Add(DialogMark mark, IReadOnlyList<DialogNode> firstNodes) => _events.TryAdd(mark, firstNodes);

    /// <inheritdoc cref="Add(DialogMark, IReadOnlyList{DialogNode})"/>
    public bool Add(QuestData quest, DialogMark mark, IReadOnlyList<DialogNode> firstNodes) =>
        _questEvents.TryAdd((quest, mark), firstNodes);

    public override bool HasPlayable() => FindFirst(DialogMark.NONE) is not null;

    public override bool HasQuestEvent(QuestData quest, DialogMark mark) => _questEvents.ContainsKey((quest, mark));

    public override void Play(SpeakerInfo speaker, Action? onComplete) => Play(speaker.Actor, DialogMark.NONE, onComplete);

    public override void Play(IActor? actor, DialogMark mark, Action? onComplete, ActorRenderData? look = null) =>
        Begin(actor, look, () => FindFirst(mark), onComplete);

    public override void PlayEventOrDefault(SpeakerInfo speaker, DialogMark mark, Action? onComplete) =>
        Begin(speaker.Actor, look: null, () => FindFirst(mark) ?? FindFirst(DialogMark.NONE), onComplete);

    public override void PlayQuestEvent(IActor? actor, QuestData quest, DialogMark mark, Action? onComplete) =>
        Begin(actor, look: null, () => DialogNodePicker.Pick(_questEvents.GetValueOrDefault((quest, mark), [])), onComplete);

    /// <summary>Goes on with one of these nodes, or ends the dialogue if none of them can play now.</summary>
    public void Continue(IReadOnlyList<DialogNode> outputs) => Continue(DialogNodePicker.Pick(outputs));

    /// <summary>Goes on with this node, or ends the dialogue if it is null.</summary>
    public void Continue(DialogNode? next)
    {
        if (!IsPlaying) return; // broken off while the player was reading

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
            End(); // or the village would stay paused
            throw;
        }
    }

    /// <summary>Ends the dialogue, and resumes the village. If it plays within another one, that one goes on instead.</summary>
    public void End()
    {
        if (!IsPlaying) return;

        if (!_isNested) ResumeVillage();
        Finish();
    }

    /// <summary>Call when the player has come to another place.</summary>
    public void RefreshScene()
    {
        _rotation.Clear();
        Forbid(_forbiddenAfterSceneChange);
    }

    /// <summary>Call when a new day has begun.</summary>
    public void NextDay()
    {
        _rotation.Clear();
        Forbid(_forbiddenTomorrow);
    }

    /// <summary>
    /// Breaks off the dialogue, and those that wait for its end. They don't count as dialogues, but their callbacks are called, except
    /// for a dialogue within another one. The caller has to resume the village.
    /// </summary>
    internal void Abort()
    {
        while (IsPlaying)
        {
            muteOnTalk = true;
            if (_isNested) _onComplete = null; // the outer dialogue ends as well
            else System.Hide();
            Finish();
        }
    }

    /// <summary>Plays an everyday dialogue within one of another graph, which goes on afterwards.</summary>
    internal void PlayWithin(DialogGraph outer, Action onComplete)
    {
        if (IsPlaying) onComplete(); // the outer dialogue itself plays within this one
        else Begin(outer.Current, look: null, () => FindFirst(DialogMark.NONE), onComplete, isNested: true);
    }

    /// <summary>The villager with this expression, and with his look and name in this dialogue.</summary>
    internal SpeakerInfo GetSpeaker(Expression expression)
    {
        if (OverrideRenderData is not { } look) return Current.GetSpeakerInfo(expression);

        string voiceName = VoiceName is { } name ? name : Name;
        return SpeakerInfo.Of(look, Current?.Name ?? voiceName, isPlayer: false, expression, actor: null);
    }

    internal bool Forbids(DialogNode node) => _forbidden.Contains(node);

    /// <summary>Returns whether the node may play now. If so, it counts as played.</summary>
    internal virtual bool OnNodeEnter(DialogNode node)
    {
        if (Forbids(node) || !_rotation.TryEnter(node)) return false;

        HashSet<DialogNode>? forbiddenNodes = node.PlayType switch
        {
            DialogPlayType.Once => _forbidden,
            DialogPlayType.UntilSceneRefresh => _forbiddenAfterSceneChange,
            DialogPlayType.UntilNextDay => _forbiddenTomorrow,
            _ => null,
        };
        forbiddenNodes?.Add(node);
        return true;
    }

    /// <summary>Pauses the village during a dialogue.</summary>
    protected virtual void PauseVillage() => GLOBAL.App.Pause();

    protected virtual void ResumeVillage()
    {
        if (!UISystem.HasOpenPanel) GLOBAL.App.Resume(); // the dialogue may have opened a shop
    }

    /// <summary>Resets the state of the dialogue that has ended, and calls its callback.</summary>
    protected virtual void OnEnd()
    {
        Action? onComplete = _onComplete;
        _onComplete = null; // the callback may begin another dialogue
        SubstitutionTextProcessor = null;
        _rotation.End();
        GameLog.Log($"-- <b>Dialog System</b> -- {Name} Complete");
        onComplete?.Invoke();
    }

    /// <summary>
    /// Starts a dialogue, or queues it if another one of this graph is running. <paramref name="findFirst"/> is called only when it
    /// begins. If it returns null, there is nothing to say, and <paramref name="onComplete"/> is called at once.
    /// </summary>
    protected void Begin(IActor? actor, ActorRenderData? look, Func<DialogNode?> findFirst, Action? onComplete, bool isNested = false)
    {
        if (IsPlaying)
        {
            // A quest that starts in this dialogue may have a dialogue of its own, which follows afterwards.
            ISubstitutionTextProcessor? processor = SubstitutionTextProcessor;
            _queue.Enqueue(() =>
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
        if (first != _rotation.Next) _rotation.Clear();
        IsPlaying = true;
        _isNested = isNested;
        _onComplete = onComplete;
        Current = actor;
        OverrideRenderData = look;
        if (!isNested) PauseVillage();
        Continue(first);
    }

    /// <summary>Picks the node with which a dialogue begins now, or null if there is nothing to say.</summary>
    private DialogNode? FindFirst(DialogMark mark)
    {
        if (mark != DialogMark.NONE) return DialogNodePicker.Pick(_events.GetValueOrDefault(mark, []));
        return _rotation.Next is { } next && next.CanPlay() ? next : DialogNodePicker.Pick(Root);
    }

    private void Finish()
    {
        IsPlaying = false;
        OnEnd();
        while (!IsPlaying && _queue.TryDequeue(out Action? next)) next();
    }

    private void Forbid(HashSet<DialogNode> nodes)
    {
        _forbidden.UnionWith(nodes);
        nodes.Clear();
    }
}
