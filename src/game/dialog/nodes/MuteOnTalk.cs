namespace dialog;

/// <summary>Marks the dialogue as one that doesn't count, as if the player hadn't talked with the villager today.</summary>
public sealed class MuteOnTalk : DialogNode
{
    protected override void Execute()
    {
        Graph.muteOnTalk = true;
        Next();
    }
}
