namespace pawn;

/// <summary>
/// Proximity sensor of the player character: detects the characters near her, and the objects near her that can be tapped. Attached
/// to her body.
/// </summary>
public sealed class RaycastHandler : Component
{
    // Distance at which a body is noticed, in world units. Large enough to include a villager behind a counter.
    private const float EnterRadius = 2.5f;

    // Hysteresis: a body leaves only at this distance. At the edge of the inner radius it would come and go all the time.
    private const float ExitRadius = 2.8f;

    private readonly List<Body> _inside = [];
    private readonly List<Body> _found = [];

    /// <summary>Raised when a body comes near.</summary>
    public event Action<Body>? OnOtherColliderEnter;

    /// <summary>
    /// Raised when a body is no longer near, and for all bodies when this component is disabled. Not raised for destroyed bodies.
    /// </summary>
    public event Action<Body>? OnOtherColliderExit;

    protected override void OnFixedUpdate()
    {
        Stage.Physics.FindInCircle(Object.Position2D, ExitRadius, BodyLayers.People, _found);
        for (int i = _inside.Count - 1; i >= 0; i--)
        {
            Body body = _inside[i];
            if (_found.Contains(body)) continue;
            _inside.RemoveAt(i);
            RaiseExit(body);
        }
        Stage.Physics.FindInCircle(Object.Position2D, EnterRadius, BodyLayers.People, _found);
        foreach (Body body in _found)
        {
            if (_inside.Contains(body)) continue;
            _inside.Add(body);
            OnOtherColliderEnter.RaiseSafely(body, Stage.Log);
        }
    }

    protected override void OnDisable()
    {
        _inside.ForEach(RaiseExit);
        _inside.Clear();
    }

    private void RaiseExit(Body body)
    {
        if (!body.IsDestroyed) OnOtherColliderExit.RaiseSafely(body, Stage.Log);
    }
}
