using core;
using environment;
using pawn;
using tovarine.util;

namespace actor;

/// <summary>
/// A villager who waits for her at a spot, whatever the plan of his day. She walks up to him as to anybody else. He goes when
/// whoever made him wait disposes of him.
/// </summary>
/// <param name="villager">Who waits.</param>
/// <param name="spot">Where he is, in the place where she is now.</param>
/// <param name="meet">They have turned to each other. Whoever has nothing more to say then lets him go on waiting.</param>
internal sealed class WaitingVillager(IActor villager, PlaceSpot spot, Action meet) : ITalker, IDisposable
{
    private readonly Loan<ActorObject> _body = Place(villager, spot);
    private bool _hasMetHer;

    public ActorObject? Body => _body.Item;
    public ActorRenderData Look => villager.Data.RenderData;
    public string? Refusal => _hasMetHer ? "has met her" : null;

    private Approach Approach => field ??= new Approach(this);

    public WaitingVillager Begin()
    {
        if (Body is not { } body) return this;

        Approach.Begin(body);
        if (villager is not WorldNpcActor he) return this;

        he.WaitsAt = GLOBAL.CurrentScene;
        body.Events.OnDrop += he.Take; // he may have asked for something, too
        return this;
    }

    public void Talk()
    {
        _hasMetHer = true;
        meet();
    }

    /// <inheritdoc cref="Approach.LetGo"/>
    public void GoOnWaiting()
    {
        _hasMetHer = false;
        Approach.LetGo();
    }

    public void Dispose()
    {
        (villager as WorldNpcActor)?.WaitsAt = null;
        _body.Release();
    }

    private static Loan<ActorObject> Place(IActor villager, PlaceSpot spot)
    {
        Loan<ActorObject> loan = SystemLocator.ActorSystem.Borrow(villager);
        ActorObject body = loan.Item!;
        body.Locomotion.Position = spot.Foot;
        body.Locomotion.FaceDirection = spot.looks;
        body.Animation.Posture = spot.posture;
        return loan;
    }
}
