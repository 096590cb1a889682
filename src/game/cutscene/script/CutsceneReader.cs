using dialog;

namespace cutscene;

/// <summary>
/// Parses the cutscene files in <c>content/cutscenes</c>, whose README describes the format. Entry point of this folder:
/// <see cref="CutsceneHeaderReader"/> reads the settings, <see cref="CutsceneCompiler"/> the steps,
/// <see cref="CutsceneNodeReader"/> the lines that begin with a ~, and <see cref="CutsceneValidator"/> checks the result.
/// </summary>
public static class CutsceneReader
{
    public static void Read(CutsceneScript cutscene, ContentScript script)
    {
        script.Attempt(1, () => script.Names.Get<CutsceneGraph>(cutscene.Name).Script = cutscene);
        List<ScriptLine> lines = ScriptLine.ReadAll(script);
        int next = lines.TakeWhile(line => CutsceneHeaderReader.Read(line, cutscene, script)).Count();
        var compiler = new CutsceneCompiler(script);
        ScriptLine? heading = null;
        do
        {
            heading?.RejectLinesBelow(script);
            ScriptLine[] steps = [.. lines.Skip(next).TakeWhile(static line => !DialogPart.IsHeading(line))];
            string part = heading?.Text.Trim('=', ' ') ?? CutsceneScript.FirstPart;
            bool isNew = cutscene.Parts.TryAdd(part, compiler.Compile(steps) with { Line = heading?.Number ?? 1 });
            if (!isNew) script.AddFault(heading!.Number, "has the same heading as another part");
            next += steps.Length;
            heading = next < lines.Count ? lines[next++] : null;
        }
        while (heading is not null);
        var validator = new CutsceneValidator(cutscene, script);
        validator.CheckPaths();
        validator.CheckTags();
    }
}
