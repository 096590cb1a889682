using System.Numerics;
using core;

namespace actor;

/// <summary>
/// One key for whatever there is to do: it accepts the nearest <see cref="IInvitation"/>, or what an arrow marks beside her. Once
/// she has walked by keys it is drawn there as long as it would be heard, until she takes the pointer again. It sits on her body.
/// </summary>
internal sealed class ActionKey : Component
{
    private const float Reach = 3;

    private readonly List<IInvitation> _near = [];
    private IInvitation? _marked;

    public void Notice(IInvitation invitation) => _near.Add(invitation);
    public void Forget(IInvitation invitation) => _near.Remove(invitation);

    protected override void OnEnable() => SystemLocator.InputService.AddActionListener(AcceptNearest);

    protected override void OnUpdate() => Mark(SystemLocator.InputService.IsLedByKeys && Stage.Input.IsCalm ? FindNearest() : null);

    protected override void OnDisable()
    {
        SystemLocator.InputService.RemoveActionListener(AcceptNearest);
        Mark(null);
        _near.Clear(); // nobody tells her of somebody who is gone for good
    }

    private void AcceptNearest() => FindNearest()?.Accept();

    private void Mark(IInvitation? invitation)
    {
        if (invitation == _marked) return;

        _marked?.ShowsKey = false;
        _marked = invitation;
        invitation?.ShowsKey = true;
    }

    private IInvitation? FindNearest()
    {
        Vector2 feet = Object.Foot;
        Vector2 meant = DirectionGuidePool.Marked is { } marked && Vector2.Distance(marked, feet) < Reach ? marked : feet;
        IInvitation? nearest = null;
        float least = float.MaxValue;
        foreach (IInvitation invitation in _near)
        {
            float distance = Vector2.DistanceSquared(meant, invitation.Foot);
            if (distance < least && invitation.IsOpen) (nearest, least) = (invitation, distance);
        }
        return nearest;
    }
}
