using dialog;
using rules;

namespace cutscene;

/// <summary>The condition of a step: <c>when</c> something holds, or <c>else</c>, if the step above was not played.</summary>
internal sealed class CutsceneCondition
{
    private const string Otherwise = "else";

    private readonly List<Rule> _rules = [];
    private readonly ContentScript _script;
    private readonly bool _isOtherwise;

    public CutsceneCondition(IReadOnlyList<ScriptLine> lines, ContentScript script)
    {
        _script = script;
        foreach (ScriptLine line in lines)
        {
            bool isOtherwise = line.Text.StartsWith(Otherwise, StringComparison.Ordinal);
            _isOtherwise |= isOtherwise;
            if (line.Text != Otherwise) DialogPart.ReadRules(isOtherwise ? line with { Text = line.Text[5..] } : line, _rules, script);
        }
    }

    public static bool IsIn(ScriptLine line) => line.Text == Otherwise || line.Text.StartsWith("when ", StringComparison.Ordinal)
        || line.Text.StartsWith("else when ", StringComparison.Ordinal);

    public void AddTo(List<CutsceneNode> steps, CutsceneNode step, int line)
    {
        var way = new AllRule(_rules, step) { Line = line };
        if (!_isOtherwise) steps.Add(_rules.Count == 0 ? step : new BranchNode([way]) { Line = line });
        else if (steps is [.., BranchNode branch]) steps[^1] = branch with { Outputs = [.. branch.Outputs, way] };
        else _script.AddFault(line, "has an \"else\", but no step with a \"when\" directly above it");
    }
}
