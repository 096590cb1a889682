namespace vscript;

/// <summary>
/// Reads and writes visual scripts. Only the start node is written, and reading returns an empty script. Not used by the game.
/// </summary>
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
