using actor;
using quest;

namespace dialog;

/// <summary>All that somebody can say, as authors wrote it down. A villager's talks are a <see cref="DialogGraph"/>.</summary>
public abstract class DialogData(string name)
{
    public string Name => name;

    /// <summary>The last talk does not count as one: nothing was said, or its author wanted it so.</summary>
    public bool muteOnTalk { get; protected internal set; }

    /// <summary>Fills in the tags of the talk that is going on. Whoever begins it may set one.</summary>
    public ISubstitutionTextProcessor? SubstitutionTextProcessor { get; set; }

    /// <summary>Whether there is anything to say just now.</summary>
    public abstract bool HasPlayable();

    /// <summary>Whether an author has written anything for this reason.</summary>
    public abstract bool HasWords(QuestData quest, DialogMark mark);

    /// <summary>Begins an everyday talk.</summary>
    /// <param name="speaker">Who talks with her.</param>
    /// <param name="onComplete">Runs when it has ended; at once when there is nothing to say.</param>
    public abstract void Play(SpeakerInfo speaker, Action? onComplete);

    /// <summary>Begins what is said for this reason.</summary>
    /// <param name="actor">Who talks with her; null for somebody who has no life of his own.</param>
    /// <param name="mark">The reason, or <see cref="DialogMark.NONE"/> for an everyday talk.</param>
    /// <param name="onComplete">Runs when it has ended; at once when there is nothing to say.</param>
    /// <param name="look">How the speaker looks this time, if not as usual.</param>
    public abstract void Play(IActor? actor, DialogMark mark, Action? onComplete, ActorRenderData? look = null);

    /// <summary>The same, but without a word for this reason it is an everyday talk.</summary>
    public abstract void PlayEventOrDefault(SpeakerInfo speaker, DialogMark mark, Action? onComplete);

    /// <summary>Says what belongs to a quest. Without a word for it the end comes at once.</summary>
    public abstract void PlayQuestEvent(IActor? actor, QuestData quest, DialogMark mark, Action? onComplete);

    public override string ToString() => name;
}
