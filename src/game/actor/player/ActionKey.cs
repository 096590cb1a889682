using System.Numerics;
using core;
using pawn;
using userInterface;

namespace actor;

/// <summary>
/// Handles the action key, which accepts the nearest <see cref="IInteractionPrompt"/>. The target of a guide and the last one used have
/// priority. While the player walks by keys, a key hint shows which one the key would accept. Attached to the player character's
/// body.
/// </summary>
internal sealed class ActionKey : Component
{
    // How much nearer the guide's target and the last used one count, in world units. A villager close to the player character can
    // still win against a guide's target.
    private const float LeadOfMarked = 1.4f, LeadOfUsed = 1;

    // How much farther an object that only talks counts near a guide's target, in world units. It is less urgent than a villager.
    private const float HandicapOfObjects = 1.1f;

    // Largest distance between a guide's target and its prompt. A shopkeeper stands behind his counter, for example.
    private const float ReachFromMark = 2.1f;

    private readonly List<IInteractionPrompt> _near = [];
    private IInteractionPrompt? _marked;
    private IInteractionPrompt? _used;

    public void Notice(IInteractionPrompt invitation) => _near.Add(invitation);
    public void Remove(IInteractionPrompt invitation) => _near.Remove(invitation);

    /// <summary>Whether this area of the world overlaps an open speech bubble near the player character.</summary>
    public bool IsCalledFrom(Rect place)
    {
        for (int i = 0; i < _near.Count; i++)
        {
            if (_near[i] is EmoticonHandler { Area: var bubble } && _near[i].IsOpen && bubble.Overlaps(place)) return true;
        }
        return false;
    }

    /// <summary>Makes a floating text avoid the speech bubbles near the player character.</summary>
    public void KeepClearOfCalls(FreeSpaceFinder freeSpace)
    {
        for (int i = 0; i < _near.Count; i++)
        {
            if (_near[i] is EmoticonHandler { Area: var bubble } && _near[i].IsOpen) freeSpace.Avoid(bubble);
        }
    }

    protected override void OnEnable() => SystemLocator.InputService.AddActionListener(Accept);

    protected override void OnUpdate()
    {
        InputService input = SystemLocator.InputService;
        if (!input.IsWalkingByKeyboard || input.MoveDirection != Vector2.Zero) _used = null; // the player walks away
        Mark(input.IsWalkingByKeyboard && Stage.Input.IsWorldInputAllowed ? FindTarget() : null);
    }

    protected override void OnDisable()
    {
        SystemLocator.InputService.RemoveActionListener(Accept);
        Mark(null);
        _used = null;
        _near.Clear(); // destroyed bodies raise no exit event
    }

    private void Accept()
    {
        _used = FindTarget();
        _used?.Accept();
    }

    private void Mark(IInteractionPrompt? invitation)
    {
        if (invitation == _marked) return;

        _marked?.ShowsKey = false;
        _marked = invitation;
        invitation?.ShowsKey = true;
    }

    private IInteractionPrompt? FindTarget()
    {
        IInteractionPrompt? marked = DirectionGuidePool.Marked is { } mark ? FindNearest(mark, ReachFromMark) : null;
        return FindNearest(Object.Foot, float.PositiveInfinity, marked, _used);
    }

    private IInteractionPrompt? FindNearest(Vector2 point, float reach, IInteractionPrompt? marked = null, IInteractionPrompt? used = null)
    {
        IInteractionPrompt? nearest = null;
        float least = reach;
        foreach (IInteractionPrompt invitation in _near)
        {
            float distance = Vector2.Distance(point, invitation.Foot);
            if (invitation == marked) distance -= LeadOfMarked;
            if (invitation == used) distance -= LeadOfUsed;
            if (marked is not null && invitation is EmoticonHandler { IsOverThing: true }) distance += HandicapOfObjects;
            if (distance < least && invitation.IsOpen) (nearest, least) = (invitation, distance);
        }
        return nearest;
    }
}
