using actor;
using tovarine.util;

namespace quest;

/// <summary>She knows that something waits for her there. Nothing has to be done for it but to go.</summary>
public sealed class InvitationInstance(Invitation invitation) : QuestInstance(invitation)
{
    /// <summary>An arrow leads her there, unless she follows another one.</summary>
    protected override void Follow()
    {
        if (!Quests.ActiveQuests.OfType<QuestInstance>().Any(static other => other.GuideShown)) ShowGuide(true);
    }

    protected override Loan<DirectionGuideInstance> Lead() => DirectionGuidePool.Set(invitation.Place, releaseOnArrival: true);
}
