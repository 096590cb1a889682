using core;
using environment;
using pawn;
using tovarine.util;

namespace actor;

/// <summary>
/// Makes a villager wait for the player at a spot, whatever his schedule says. A tap on him begins a conversation, as usual. He
/// waits until this is disposed. <paramref name="onTalk"/> is called when the player talks to him, and must end with
/// <see cref="ResumeWaiting"/> or <see cref="Dispose"/>.
/// </summary>
internal sealed class WaitingVillager(IActor villager, PlaceSpot spot, Action onTalk) : ITalkTarget, IDisposable
{
    private readonly Loan<ActorObject> _body = BorrowBody(villager, spot);
    private bool _hasTalked;

    public ActorObject? Body => _body.Item;
    public ActorRenderData Look => villager.Data.RenderData;
    public string? RefusalReason => _hasTalked ? "has already talked" : null;

    private TalkInteraction Interaction => field ??= new TalkInteraction(this);

    public WaitingVillager Begin()
    {
        if (Body is not { } body) return this;

        Interaction.Begin(body);
        if (villager is not WorldNpcActor npc) return this;

        npc.WaitingPlace = GLOBAL.CurrentScene;
        body.Events.OnDrop += npc.HandleDrop; // he may also wait for an item
        return this;
    }

    public void Talk()
    {
        _hasTalked = true;
        onTalk();
    }

    /// <summary>Ends the conversation, and lets the player talk to him again.</summary>
    public void ResumeWaiting()
    {
        _hasTalked = false;
        Interaction.Release();
    }

    public void Dispose()
    {
        (villager as WorldNpcActor)?.WaitingPlace = null;
        _body.Release();
    }

    private static Loan<ActorObject> BorrowBody(IActor villager, PlaceSpot spot)
    {
        Loan<ActorObject> loan = SystemLocator.ActorSystem.Borrow(villager);
        ActorObject body = loan.Item!;
        body.Locomotion.Position = spot.Foot;
        body.Locomotion.FaceDirection = spot.looks;
        body.Animation.Posture = spot.posture;
        return loan;
    }
}
