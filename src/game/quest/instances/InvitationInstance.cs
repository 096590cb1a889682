using actor;
using relation;
using tovarine.util;

namespace quest;

/// <summary>
/// A running invitation: shows the player where a cutscene is ready to play. <see cref="Invitations"/> ends it when the cutscene has
/// played.
/// </summary>
public sealed class InvitationInstance(Invitation invitation) : QuestInstance(invitation)
{
    protected override bool IsAvailableNow =>
        invitation.scene.MeetsConditions && invitation.Place.IsOpenNow && !Romance.IsDelayed(invitation.scene);

    public override void Begin()
    {
        base.Begin();
        EnqueueGuide();
    }

    protected override void StartTracking() => ScheduleGuide();

    protected override Loan<DirectionGuideInstance> CreateGuide() => DirectionGuidePool.Set(invitation.Place, releaseOnArrival: true);
}
