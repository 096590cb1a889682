using actor;
using localization;

namespace dialog;

/// <summary>
/// Base class of spoken lines: see <see cref="Entry"/>, <see cref="Response"/> and <see cref="AnonymousEntryNode"/>.
/// </summary>
public abstract class TextNode : DialogNode
{
    /// <summary>The text in each language. An empty line begins a new page.</summary>
    public required BilingualText Texts { get; init; }
    public Expression Expression { get; init; }

    protected abstract SpeakerInfo GetSpeaker();

    protected override void Execute() => Graph.System.ShowText(Texts, GetSpeaker(), Next, Graph.SubstitutionTextProcessor);
}

/// <summary>A line of the villager whose dialogue this is.</summary>
public sealed class Entry : TextNode
{
    protected override SpeakerInfo GetSpeaker() => Graph.GetSpeaker(Expression);
}

/// <summary>A line of the player character.</summary>
public sealed class Response : TextNode
{
    protected override SpeakerInfo GetSpeaker() => SpeakerInfo.OfPlayer(Expression);
}

/// <summary>A line of another speaker, such as a voice from the kitchen or a villager who passes by.</summary>
public sealed class AnonymousEntryNode : TextNode
{
    public BilingualText SpeakerName { get; init; } = new("", "");

    /// <summary>The villager whose portrait is shown, or null for a voice.</summary>
    public ActorData? Person { get; init; }

    protected override SpeakerInfo GetSpeaker() =>
        Person?.GetDataSpeakerInfo(Expression) ?? SpeakerInfo.Empty with { Name = SpeakerName };
}
