using System.Numerics;
using core;
using pawn;

namespace actor;

/// <summary>
/// Handles the action key, which accepts the nearest <see cref="IInteractionPrompt"/>. The target of a guide and the prompt used
/// last have priority. While the player walks by keys, a key hint marks the prompt that it would accept.
/// </summary>
internal sealed class ActionKey(NearbyPrompts nearbyPrompts) : Component
{
    // Subtracted from the distance of the guide's target, and of the prompt used last, in world units. A villager close to the player
    // character can still win against the guide's target.
    private const float GuideTargetBonus = 1.4f, LastUsedBonus = 1;

    // Added to the distance of an object that only has lines, while a guide's target is near. In world units.
    private const float TalkableObjectPenalty = 1.1f;

    // Largest distance between a guide's target and its prompt. A shopkeeper stands behind his counter, for example.
    private const float MaxDistanceToGuideTarget = 2.1f;

    private IInteractionPrompt? _hintedPrompt;
    private IInteractionPrompt? _lastUsed;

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
        IInteractionPrompt? guideTarget =
            DirectionGuidePool.TargetPosition is { } guidePosition ? FindNearest(guidePosition, MaxDistanceToGuideTarget) : null;
        return FindNearest(Object.Position2D, float.PositiveInfinity, guideTarget, _lastUsed);
    }

    private IInteractionPrompt? FindNearest(
        Vector2 point, float maxDistance, IInteractionPrompt? guideTarget = null, IInteractionPrompt? lastUsed = null)
    {
        IInteractionPrompt? nearest = null;
        float nearestDistance = maxDistance;
        for (int i = 0; i < nearbyPrompts.All.Count; i++) // runs every frame: foreach would allocate an enumerator
        {
            IInteractionPrompt prompt = nearbyPrompts.All[i];
            float distance = Vector2.Distance(point, prompt.Position);
            if (prompt == guideTarget) distance -= GuideTargetBonus;
            if (prompt == lastUsed) distance -= LastUsedBonus;
            if (guideTarget is not null && prompt is EmoticonHandler { IsOverObject: true }) distance += TalkableObjectPenalty;
            if (distance < nearestDistance && prompt.IsOpen) (nearest, nearestDistance) = (prompt, distance);
        }
        return nearest;
    }
}
