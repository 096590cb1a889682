using actor;
using tovarine.util;

namespace quest;

/// <summary>She knows that something waits for her there. Nothing has to be done for it but to go.</summary>
public sealed class InvitationInstance(Invitation invitation) : QuestInstance(invitation)
{
    protected override void Follow() => OfferGuide();

    protected override Loan<DirectionGuideInstance> Lead() => DirectionGuidePool.Set(invitation.Place, releaseOnArrival: true);
}
