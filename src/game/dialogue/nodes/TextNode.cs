using actor;
using localization;

namespace dialog;

/// <summary>Somebody says something: see <see cref="Entry"/>, <see cref="Response"/> and <see cref="AnonymousEntryNode"/>.</summary>
public abstract class TextNode : DialogNode
{
    /// <summary>What is said, in each language. An empty line begins a new page.</summary>
    public required Wording Texts { get; init; }
    public Expression Expression { get; init; }

    protected abstract SpeakerInfo GetSpeaker();

    protected override void Execute() => Graph.System.ShowText(Texts, GetSpeaker(), Next, Graph.SubstitutionTextProcessor);
}

/// <summary>The villager speaks.</summary>
public sealed class Entry : TextNode
{
    protected override SpeakerInfo GetSpeaker() => Graph.Speaker(Expression);
}

/// <summary>The player speaks.</summary>
public sealed class Response : TextNode
{
    protected override SpeakerInfo GetSpeaker() => SpeakerInfo.OfPlayer(Expression);
}

/// <summary>Somebody else speaks: a voice from the kitchen, or a villager who passes by.</summary>
public sealed class AnonymousEntryNode : TextNode
{
    public Wording SpeakerName { get; init; } = new("", "");

    /// <summary>The villager whose face is shown, if it is one.</summary>
    public ActorData? Person { get; init; }

    protected override SpeakerInfo GetSpeaker() =>
        Person?.GetDataSpeakerInfo(Expression) ?? SpeakerInfo.Empty with { Name = SpeakerName };
}
