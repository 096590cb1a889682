using dialog;
using quest;

namespace chat;

/// <summary>She cannot come on this Sunday. He asks again for the next one.</summary>
public sealed class ExcuseNode : DialogNode
{
    public required AppointmentQuest Date { get; init; }

    internal override void Do(Action next)
    {
        Date.Excuse();
        next();
    }
}
