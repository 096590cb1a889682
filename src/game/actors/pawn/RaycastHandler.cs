namespace pawn;

/// <summary>Notices who comes near the player and who leaves again. It sits on her body.</summary>
public sealed class RaycastHandler : Component
{
    // She also notices who stands behind a counter.
    private const float Radius = 2.5f;

    // Only then has somebody left: on the edge he would come and go while she walks past.
    private const float FarRadius = 2.8f;

    private readonly List<Body> _inside = [];
    private readonly List<Body> _found = [];

    public event Action<Body>? OnOtherColliderEnter;

    /// <summary>Not told of whoever is gone for good.</summary>
    public event Action<Body>? OnOtherColliderExit;

    protected override void OnFixedUpdate()
    {
        Stage.Bodies.FindNear(Object.Foot, FarRadius, BodyLayers.People, _found);
        for (int i = _inside.Count - 1; i >= 0; i--)
        {
            Body body = _inside[i];
            if (_found.Contains(body)) continue;
            _inside.RemoveAt(i);
            TellExit(body);
        }
        Stage.Bodies.FindNear(Object.Foot, Radius, BodyLayers.People, _found);
        foreach (Body body in _found)
        {
            if (_inside.Contains(body)) continue;
            _inside.Add(body);
            OnOtherColliderEnter.Tell(body, Stage.Log);
        }
    }

    protected override void OnDisable()
    {
        _inside.ForEach(TellExit);
        _inside.Clear();
    }

    private void TellExit(Body body)
    {
        if (!body.IsDestroyed) OnOtherColliderExit.Tell(body, Stage.Log);
    }
}
