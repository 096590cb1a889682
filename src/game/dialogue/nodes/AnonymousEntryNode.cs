using actor;
using localization;

namespace dialog;

/// <summary>Somebody else speaks: a voice from the kitchen, or a villager who passes by.</summary>
public sealed class AnonymousEntryNode : TextNode
{
    public Wording SpeakerName { get; init; } = new("", "");

    /// <summary>The villager whose face is shown, if it is one.</summary>
    public ActorData? Person { get; init; }

    protected override SpeakerInfo GetSpeaker() =>
        Person?.GetDataSpeakerInfo(Expression) ?? SpeakerInfo.Empty with { Name = SpeakerName };
}
