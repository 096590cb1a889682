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
