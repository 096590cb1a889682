using actor;
using quest;

namespace dialog;

/// <summary>Base class of all dialogues of one person, as authors have written them. See <see cref="DialogGraph"/>.</summary>
public abstract class DialogData(string name)
{
    public string Name => name;

    /// <summary>
    /// Whether the last dialogue doesn't count as one, because nothing was said, it was broken off, or its script says so.
    /// </summary>
    public bool muteOnTalk { get; protected internal set; }

    /// <summary>
    /// Fills in the tags that only the next dialogue knows. Set it before that begins. It is reset when the dialogue has ended.
    /// </summary>
    public ISubstitutionTextProcessor? SubstitutionTextProcessor { get; set; }

    /// <summary>Whether an everyday dialogue can begin now.</summary>
    public abstract bool HasPlayable();

    /// <summary>Whether there is a dialogue for this event of a quest, even if its conditions don't hold now.</summary>
    public abstract bool HasQuestEvent(QuestData quest, DialogMark mark);

    /// <summary>Starts an everyday dialogue.</summary>
    /// <param name="speaker">The person who talks with the player.</param>
    /// <param name="onComplete">Called when the dialogue has ended, or at once if there is none.</param>
    public abstract void Play(SpeakerInfo speaker, Action? onComplete);

    /// <summary>Starts the dialogue for an event.</summary>
    /// <param name="actor">The villager who talks with the player, or null for a speaker who is no villager.</param>
    /// <param name="mark">The event, or <see cref="DialogMark.NONE"/> for an everyday dialogue.</param>
    /// <param name="onComplete">Called when the dialogue has ended, or at once if there is none.</param>
    /// <param name="look">The speaker's look in this dialogue, or null for the usual one.</param>
    public abstract void Play(IActor? actor, DialogMark mark, Action? onComplete, ActorRenderData? look = null);

    /// <summary>Starts the dialogue for an event, or an everyday dialogue if there is none.</summary>
    public abstract void PlayEventOrDefault(SpeakerInfo speaker, DialogMark mark, Action? onComplete);

    /// <summary>
    /// Starts the dialogue for an event of a quest. If there is none, calls <paramref name="onComplete"/> at once.
    /// </summary>
    public abstract void PlayQuestEvent(IActor? actor, QuestData quest, DialogMark mark, Action? onComplete);

    public override string ToString() => name;
}
