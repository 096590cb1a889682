using pawn;
using userInterface;

namespace actor;

/// <summary>
/// The <see cref="IInteractionPrompt"/>s near the player character, for the <see cref="ActionKey"/> and for texts that must not cover
/// speech bubbles. Attached to her body.
/// </summary>
internal sealed class NearbyPrompts : Component
{
    private readonly List<IInteractionPrompt> _prompts = [];

    public IReadOnlyList<IInteractionPrompt> All => _prompts;

    public void Add(IInteractionPrompt prompt) => _prompts.Add(prompt);
    public void Remove(IInteractionPrompt prompt) => _prompts.Remove(prompt);

    /// <summary>Whether this area of the world overlaps an open speech bubble.</summary>
    public bool HasBubbleIn(Rect area)
    {
        foreach (IInteractionPrompt prompt in _prompts)
        {
            if (prompt is EmoticonHandler { Area: var bubble } && prompt.IsOpen && bubble.Overlaps(area)) return true;
        }
        return false;
    }

    /// <summary>Makes a floating text avoid the open speech bubbles.</summary>
    public void AvoidBubbles(FreeSpaceFinder freeSpace)
    {
        foreach (IInteractionPrompt prompt in _prompts)
        {
            if (prompt is EmoticonHandler { Area: var bubble } && prompt.IsOpen) freeSpace.Avoid(bubble);
        }
    }

    // Destroyed bodies raise no exit event, and would stay in the list.
    protected override void OnDisable() => _prompts.Clear();
}
