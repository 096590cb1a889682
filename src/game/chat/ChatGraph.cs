using actor;
using core;
using dialog;

namespace chat;

/// <summary>
/// What somebody writes to her about one thing, and what she can answer. It goes on while the village lives, also over days:
/// see <see cref="ChatSystem"/>.
/// </summary>
/// <param name="name">Its heading, which saved games know.</param>
/// <param name="person">Who writes.</param>
public sealed class ChatGraph(string name, ActorData person) : DialogGraph(name)
{
    private DialogNode? _step;
    private bool _isMarked;

    /// <summary>
    /// Tells once for each time that he writes it whether she will do what he asks:
    /// <see cref="DialogMark.QUEST_START"/> or <see cref="DialogMark.QUEST_FAIL"/>. Whoever listens is dropped at its end.
    /// </summary>
    public event Action<DialogMark>? MarkReached;

    public ActorData Person => person;

    /// <summary>Who writes, in the running game.</summary>
    public IActor? Actor { get; set; }

    /// <summary>The last step that she can see, or that has changed something. A saved game goes on after it.</summary>
    public DialogNode? LastNode { get; private set; }

    /// <summary>One of the answers says that she will not do it.</summary>
    private bool CanBeRefused => Nodes.Exists(static step => step is MarkNode { Mark: DialogMark.QUEST_FAIL });

    /// <summary>Finds one by its heading.</summary>
    /// <exception cref="FormatException">Nobody writes that.</exception>
    public static ChatGraph Parse(string name, ContentNames names) =>
        names.All<ChatScript>().SelectMany(static script => script.Chats).FirstOrDefault(chat => chat.Name == name)
        ?? throw new FormatException($"nobody has a chat \"{name}\" to send");

    public override void Initialize()
    {
        base.Initialize();
        (Actor, LastNode, _step, _isMarked, MarkReached) = (null, null, null, false, null);
    }

    /// <summary>He writes it as soon as he can.</summary>
    public void RegisterToPlay() => SystemLocator.ChatSystem.RegisterChat(this);

    /// <summary>
    /// In a saved game he had come to this step. Its id comes from its words. False when he had not begun, or when they are others by
    /// now: then he writes it anew, since no answer to these may fit those.
    /// </summary>
    internal bool Restore(int stepId)
    {
        LastNode = stepId == 0 ? null : Nodes.Find(step => step.Id == stepId);
        return LastNode is not null;
    }

    /// <summary>He begins to write, or goes on where a saved game has stopped.</summary>
    internal void Write(Action onComplete)
    {
        _isMarked = false;
        Begin(Actor, look: null, FindNext, () =>
        {
            Reach(DialogMark.QUEST_START);
            (LastNode, MarkReached) = (null, null); // first: whoever hears of the end may send it again
            onComplete();
        });
    }

    /// <summary>The words of this step stand there already: it was saved while she thought about her answer.</summary>
    internal bool IsSaid => LastNode == _step;

    /// <summary>The words of this step stand there now.</summary>
    internal void SetSaid() => LastNode = _step;

    /// <summary>She sees what she could answer. Nobody gets round a demand by not answering it.</summary>
    internal void Ask()
    {
        SetSaid();
        if (!CanBeRefused) Reach(DialogMark.QUEST_START);
    }

    /// <summary>He does not wait for her answer any longer. Where she could refuse, she has.</summary>
    internal void GiveUp()
    {
        if (LastNode is ChoiceNode question && question.Choices.Exists(ChatReader.IsRefusal)) Reach(DialogMark.QUEST_FAIL);
        End();
    }

    internal void Reach(DialogMark mark)
    {
        if (_isMarked) return;

        _isMarked = true;
        MarkReached.Tell(mark, Stage.Current.Log);
    }

    internal override bool OnNodeEnter(DialogNode node)
    {
        _step = node;
        if (node is not (TextNode or ChoiceNode)) SetSaid(); // it says nothing that would take him time
        return base.OnNodeEnter(node);
    }

    // She may read it next week.
    protected override void HoldVillage() { }
    protected override void LetVillageGoOn() { }

    private DialogNode? FindNext() => LastNode switch
    {
        null => DialogNodePicker.Pick(Root),
        ChoiceNode question => question, // she sees her answers again
        var said => DialogNodePicker.Pick(said.Outputs),
    };
}
