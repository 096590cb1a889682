using actor;
using core;
using dialog;

namespace chat;

/// <summary>
/// A dialogue on the phone: a villager's messages about one subject, and the player's answers. It doesn't pause the game, and can
/// last for days. See <see cref="ChatSystem"/>.
/// </summary>
/// <param name="name">Its heading in the content, which is part of the save format.</param>
/// <param name="senderData">The villager who writes.</param>
public sealed class ChatGraph(string name, ActorData senderData) : DialogGraph(name)
{
    private DialogNode? _currentNode;
    private bool _isMarkRaised;

    /// <summary>
    /// Raised once each time the chat is sent, with the player's decision about the villager's request:
    /// <see cref="DialogMark.QUEST_START"/> or <see cref="DialogMark.QUEST_FAIL"/>. A chat without a way to refuse counts as accepted.
    /// All listeners are removed at the end of the chat.
    /// </summary>
    public event Action<DialogMark>? MarkReached;

    public ActorData SenderData => senderData;

    /// <summary>The villager who writes, in the running game.</summary>
    public IActor? Actor { get; set; }

    /// <summary>
    /// The last node that was visible to the player or had an effect, or null if the chat hasn't started. A saved game continues after
    /// it, or shows its answers again.
    /// </summary>
    public DialogNode? LastNode { get; private set; }

    /// <summary>
    /// Whether the text of the current node is visible already. This is so if the game was saved while the player could answer.
    /// </summary>
    internal bool IsCurrentNodeShown => LastNode == _currentNode;

    /// <summary>Whether one of the answers refuses the request.</summary>
    private bool CanBeRefused => Nodes.Exists(static node => node is MarkNode { Mark: DialogMark.QUEST_FAIL });

    /// <summary>Finds a chat by its heading.</summary>
    /// <exception cref="FormatException">There is no such chat.</exception>
    public static ChatGraph Parse(string name, ContentNames names) =>
        names.All<ChatScript>().SelectMany(static script => script.Chats).FirstOrDefault(chat => chat.Name == name)
        ?? throw new FormatException($"there is no chat \"{name}\"");

    public override void Initialize()
    {
        base.Initialize();
        Actor = null;
        LastNode = null;
        _currentNode = null;
        _isMarkRaised = false;
        MarkReached = null;
    }

    /// <summary>Sends the chat as soon as possible.</summary>
    public void RegisterToPlay() => SystemLocator.ChatSystem.RegisterChat(this);

    /// <summary>
    /// Restores the progress of a saved chat. Node ids are derived from their texts. Returns false if the chat hadn't started, or
    /// if its texts have changed: it is then sent again, since an old answer may not fit.
    /// </summary>
    internal bool Restore(int nodeId)
    {
        LastNode = nodeId == 0 ? null : Nodes.Find(node => node.Id == nodeId);
        return LastNode is not null;
    }

    /// <summary>Starts the chat, or continues it from its saved node.</summary>
    internal void StartOrContinue(Action onComplete)
    {
        _isMarkRaised = false;
        Begin(Actor, look: null, FindNext, () =>
        {
            RaiseMark(DialogMark.QUEST_START);
            // Must be reset before the callback, which may send the chat again.
            LastNode = null;
            MarkReached = null;
            onComplete();
        });
    }

    /// <summary>Marks the text of the current node as visible.</summary>
    internal void SetCurrentNodeShown() => LastNode = _currentNode;

    /// <summary>
    /// Call when the player sees the answers to a question. If no answer of the chat refuses the request, it counts as accepted now.
    /// </summary>
    internal void OnChoicesShown()
    {
        SetCurrentNodeShown();
        if (!CanBeRefused) RaiseMark(DialogMark.QUEST_START);
    }

    /// <summary>Ends the chat without waiting for an answer. If one of the answers refuses the request, it counts as refused.</summary>
    internal void EndUnanswered()
    {
        if (LastNode is ChoiceNode question && question.Choices.Exists(ChatReader.IsRefusal)) RaiseMark(DialogMark.QUEST_FAIL);
        End();
    }

    internal void RaiseMark(DialogMark mark)
    {
        if (_isMarkRaised) return;

        _isMarkRaised = true;
        MarkReached.RaiseSafely(mark, Stage.Current.Log);
    }

    internal override bool OnNodeEnter(DialogNode node)
    {
        _currentNode = node;
        if (node is not (TextNode or ChoiceNode)) SetCurrentNodeShown(); // these nodes need no time to write
        return base.OnNodeEnter(node);
    }

    // A chat doesn't pause the game, since the player may read it much later.
    protected override void PauseVillage() { }
    protected override void ResumeVillage() { }

    private DialogNode? FindNext() => LastNode switch
    {
        null => DialogNodePicker.Pick(Root),
        ChoiceNode question => question, // shows its answers again
        var lastNode => DialogNodePicker.Pick(lastNode.Outputs),
    };
}
