using pawn;

namespace actor;

/// <summary>Somebody whom she can tap to talk with him. How she gets there is told in <see cref="Approach"/>.</summary>
internal interface ITalker
{
    /// <summary>What she sees of him, if anything.</summary>
    ActorObject? Body { get; }
    ActorRenderData Look { get; }

    /// <summary>Why he would not talk now, for the log, or null when he would.</summary>
    string? Refusal { get; }

    /// <summary>They have turned to each other, and he stands still until <see cref="Approach.LetGo"/>.</summary>
    void Talk();
}
