using System.Numerics;
using core;
using pawn;
using userInterface;

namespace actor;

/// <summary>
/// One key for whatever there is to do: it accepts the nearest <see cref="IInvitation"/>, and rather than that what an arrow marks or
/// what she has just used. Once she has walked by keys it is drawn there as long as it would be heard, until she takes the pointer
/// again. It sits on her body.
/// </summary>
internal sealed class ActionKey : Component
{
    // By how much these count as nearer: still she can talk with her mother, who sits before the marked bed, or stands at the door.
    private const float LeadOfMarked = 1.4f, LeadOfUsed = 1;

    // Near what an arrow marks, a thing that only has a word to say counts as this much farther: it can wait longer than a neighbour.
    private const float PatienceOfThings = 1.1f;

    // From what an arrow marks to whoever or whatever invites her there: a keeper stands behind his counter.
    private const float BesideMark = 2.1f;

    private readonly List<IInvitation> _near = [];
    private IInvitation? _marked;
    private IInvitation? _used;

    public void Notice(IInvitation invitation) => _near.Add(invitation);
    public void Forget(IInvitation invitation) => _near.Remove(invitation);

    /// <summary>Whether a bubble calls her there, in the world.</summary>
    public bool IsCalledFrom(Rect place)
    {
        for (int i = 0; i < _near.Count; i++)
        {
            if (_near[i] is EmoticonHandler { Area: var bubble } && _near[i].IsOpen && bubble.Overlaps(place)) return true;
        }
        return false;
    }

    /// <summary>Keeps what she reads over her head off the bubbles that call her.</summary>
    public void KeepClearOfCalls(Clearing clearing)
    {
        for (int i = 0; i < _near.Count; i++)
        {
            if (_near[i] is EmoticonHandler { Area: var bubble } && _near[i].IsOpen) clearing.KeepClearOf(bubble);
        }
    }

    protected override void OnEnable() => SystemLocator.InputService.AddActionListener(Accept);

    protected override void OnUpdate()
    {
        InputService input = SystemLocator.InputService;
        if (!input.IsLedByKeys || input.MoveDirection != Vector2.Zero) _used = null; // she goes on
        Mark(input.IsLedByKeys && Stage.Input.IsCalm ? FindMeant() : null);
    }

    protected override void OnDisable()
    {
        SystemLocator.InputService.RemoveActionListener(Accept);
        Mark(null);
        _used = null;
        _near.Clear(); // nobody tells her of somebody who is gone for good
    }

    private void Accept()
    {
        _used = FindMeant();
        _used?.Accept();
    }

    private void Mark(IInvitation? invitation)
    {
        if (invitation == _marked) return;

        _marked?.ShowsKey = false;
        _marked = invitation;
        invitation?.ShowsKey = true;
    }

    private IInvitation? FindMeant()
    {
        IInvitation? marked = DirectionGuidePool.Marked is { } mark ? FindNearest(mark, BesideMark) : null;
        return FindNearest(Object.Foot, float.PositiveInfinity, marked, _used);
    }

    private IInvitation? FindNearest(Vector2 point, float reach, IInvitation? marked = null, IInvitation? used = null)
    {
        IInvitation? nearest = null;
        float least = reach;
        foreach (IInvitation invitation in _near)
        {
            float distance = Vector2.Distance(point, invitation.Foot);
            if (invitation == marked) distance -= LeadOfMarked;
            if (invitation == used) distance -= LeadOfUsed;
            if (marked is not null && invitation is EmoticonHandler { IsOverThing: true }) distance += PatienceOfThings;
            if (distance < least && invitation.IsOpen) (nearest, least) = (invitation, distance);
        }
        return nearest;
    }
}
