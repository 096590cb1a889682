using pawn;

namespace actor;

/// <summary>A character that the player can tap to talk to. See <see cref="TalkInteraction"/>.</summary>
internal interface ITalkTarget
{
    /// <summary>The visible body, or null if the character has none at the moment.</summary>
    ActorObject? Body { get; }
    ActorRenderData Look { get; }

    /// <summary>Why the character can't talk now, for the log. Null if the character can talk.</summary>
    string? RefusalReason { get; }

    /// <summary>
    /// Starts the conversation. The two have turned to each other, unless the character sits or sleeps. He doesn't move until
    /// <see cref="TalkInteraction.Release"/>.
    /// </summary>
    void Talk();
}
