using dialog;
using quest;

namespace chat;

/// <summary>Tells a villager that the player can't come this Sunday. He asks again for the next one.</summary>
public sealed class ExcuseNode : DialogNode
{
    /// <summary>The date that the player cancels.</summary>
    public required AppointmentQuest Date { get; init; }

    internal override void Run(Action next)
    {
        Date.Excuse();
        next();
    }
}
