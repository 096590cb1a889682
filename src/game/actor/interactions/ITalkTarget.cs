using pawn;

namespace actor;

/// <summary>A character that the player can tap to talk to. See <see cref="TalkInteraction"/>.</summary>
internal interface ITalkTarget
{
    /// <summary>The visible body, or null if there is none at the moment.</summary>
    ActorObject? Body { get; }
    ActorRenderData Look { get; }

    /// <summary>Why the character can't talk now, for the log; null if it can.</summary>
    string? RefusalReason { get; }

    /// <summary>
    /// Starts the conversation. Both have turned to each other, and the character stands still until
    /// <see cref="TalkInteraction.Release"/>.
    /// </summary>
    void Talk();
}
