using System.Numerics;
using core;
using pawn;
using userInterface;

namespace actor;

/// <summary>
/// Handles the action key, which accepts the nearest <see cref="IInteractionPrompt"/>. The target of a guide and the prompt used
/// last have priority. While the player walks by keys, a key hint marks the prompt that it would accept.
/// </summary>
internal sealed class ActionKey : Component
{
    // How much nearer the guide's target and the last used one count, in world units. A villager close to the player character can
    // still win against a guide's target.
    private const float GuideTargetBonus = 1.4f, LastUsedBonus = 1;

    // How much farther an object that only talks counts near a guide's target, in world units. It is less urgent than a villager.
    private const float TalkableObjectPenalty = 1.1f;

    // Largest distance between a guide's target and its prompt. A shopkeeper stands behind his counter, for example.
    private const float MaxDistanceToGuideTarget = 2.1f;

    private readonly List<IInteractionPrompt> _nearPrompts = [];
    private IInteractionPrompt? _hintedPrompt;
    private IInteractionPrompt? _lastUsed;

    public void Add(IInteractionPrompt prompt) => _nearPrompts.Add(prompt);
    public void Remove(IInteractionPrompt prompt) => _nearPrompts.Remove(prompt);

    /// <summary>Whether this area of the world overlaps an open speech bubble near the player character.</summary>
    public bool HasBubbleIn(Rect area)
    {
        for (int i = 0; i < _nearPrompts.Count; i++)
        {
            if (_nearPrompts[i] is EmoticonHandler { Area: var bubble } && _nearPrompts[i].IsOpen && bubble.Overlaps(area)) return true;
        }
        return false;
    }

    /// <summary>Makes a floating text avoid the speech bubbles near the player character.</summary>
    public void AvoidBubbles(FreeSpaceFinder freeSpace)
    {
        for (int i = 0; i < _nearPrompts.Count; i++)
        {
            if (_nearPrompts[i] is EmoticonHandler { Area: var bubble } && _nearPrompts[i].IsOpen) freeSpace.Avoid(bubble);
        }
    }

    protected override void OnEnable() => SystemLocator.InputService.AddActionListener(Accept);

    protected override void OnUpdate()
    {
        InputService input = SystemLocator.InputService;
        if (!input.IsWalkingByKeyboard || input.MoveDirection != Vector2.Zero) _lastUsed = null; // the player walks away
        ShowKeyHint(input.IsWalkingByKeyboard && Stage.Input.IsWorldInputAllowed ? FindTarget() : null);
    }

    protected override void OnDisable()
    {
        SystemLocator.InputService.RemoveActionListener(Accept);
        ShowKeyHint(null);
        _lastUsed = null;
        _nearPrompts.Clear(); // destroyed bodies raise no exit event
    }

    private void Accept()
    {
        _lastUsed = FindTarget();
        _lastUsed?.Accept();
    }

    private void ShowKeyHint(IInteractionPrompt? prompt)
    {
        if (prompt == _hintedPrompt) return;

        _hintedPrompt?.ShowsKey = false;
        _hintedPrompt = prompt;
        prompt?.ShowsKey = true;
    }

    private IInteractionPrompt? FindTarget()
    {
        IInteractionPrompt? guideTarget = DirectionGuidePool.TargetPosition is { } guidePosition
            ? FindNearest(guidePosition, MaxDistanceToGuideTarget)
            : null;
        return FindNearest(Object.Position2D, float.PositiveInfinity, guideTarget, _lastUsed);
    }

    private IInteractionPrompt? FindNearest(
        Vector2 point, float maxDistance, IInteractionPrompt? guideTarget = null, IInteractionPrompt? lastUsed = null)
    {
        IInteractionPrompt? nearest = null;
        float nearestDistance = maxDistance;
        foreach (IInteractionPrompt prompt in _nearPrompts)
        {
            float distance = Vector2.Distance(point, prompt.Position);
            if (prompt == guideTarget) distance -= GuideTargetBonus;
            if (prompt == lastUsed) distance -= LastUsedBonus;
            if (guideTarget is not null && prompt is EmoticonHandler { IsOverObject: true }) distance += TalkableObjectPenalty;
            if (distance < nearestDistance && prompt.IsOpen) (nearest, nearestDistance) = (prompt, distance);
        }
        return nearest;
    }
}
