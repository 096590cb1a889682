namespace dialog;

/// <summary>This talk does not count as one: she has not really talked with him today.</summary>
public sealed class MuteOnTalk : DialogNode
{
    protected override void Execute()
    {
        Graph.muteOnTalk = true;
        Next();
    }
}
