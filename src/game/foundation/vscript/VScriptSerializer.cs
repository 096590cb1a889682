namespace vscript;

/// <summary>The stored form of a visual script. Only its start is played so far, so nothing is read back from it yet.</summary>
public static class VScriptSerializer
{
    public static string Write(VScriptProgram program) =>
        $"""
        ====================================
        Version:{program.Version}
        Serialize Nodes
        {program.Start.GetType().Name} {program.Start.Id} {program.Start.Position}
        """;

    public static VScriptProgram Read(string _) => new();
}
