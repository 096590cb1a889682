using dialog;

namespace cutscene;

/// <summary>
/// Parses the cutscene files in <c>content/cutscenes</c>, whose README describes the format. Entry point of this folder:
/// <see cref="SceneHeading"/> reads the settings, <see cref="SceneWriter"/> the steps, <see cref="StageDirections"/> the lines
/// that begin with a ~, and <see cref="SceneCheck"/> checks the result.
/// </summary>
public static class SceneReader
{
    public static void Read(CutsceneScript scene, ContentScript script)
    {
        script.Attempt(1, () => script.Names.Get<CutsceneGraph>(scene.Name).Script = scene);
        List<TalkLine> lines = TalkLine.ReadAll(script);
        int next = lines.TakeWhile(line => SceneHeading.Read(line, scene, script)).Count();
        var writer = new SceneWriter(script);
        TalkLine? heading = null;
        do
        {
            TalkLine[] steps = [.. lines.Skip(next).TakeWhile(static line => !TalkPart.IsHeading(line))];
            string part = heading?.Text.Trim('=', ' ') ?? CutsceneScript.Beginning;
            bool isNew = scene.Parts.TryAdd(part, writer.Write(steps) with { Line = heading?.Number ?? 1 });
            if (!isNew) script.AddFault(heading!.Number, "stands there twice");
            next += steps.Length;
            heading = next < lines.Count ? lines[next++] : null;
        }
        while (heading is not null);
        var check = new SceneCheck(scene, script);
        check.Ways();
        check.Tags();
    }
}
