using dialog;
using rules;

namespace cutscene;

/// <summary>The condition of a step: <c>when</c> something holds, or <c>else</c>, if the step above was not played.</summary>
internal sealed class CutsceneCondition
{
    private const string Else = "else";

    private readonly List<Rule> _rules = [];
    private readonly ContentScript _script;
    private readonly bool _isElse;

    public CutsceneCondition(IReadOnlyList<ScriptLine> lines, ContentScript script)
    {
        _script = script;
        foreach (ScriptLine line in lines)
        {
            bool isElse = line.Text.StartsWith(Else, StringComparison.Ordinal);
            _isElse |= isElse;
            ScriptLine condition = isElse ? line with { Text = line.Text[Else.Length..].Trim() } : line;
            if (condition.Text != "") DialogPart.ReadRules(condition, _rules, script);
        }
    }

    public static bool IsCondition(ScriptLine line) =>
        line.Text == Else
        || line.Text.StartsWith("when ", StringComparison.Ordinal)
        || line.Text.StartsWith("else when ", StringComparison.Ordinal);

    /// <summary>Adds a step with this condition. After an <c>else</c>, it becomes another branch of the last step.</summary>
    public void AddTo(List<CutsceneNode> steps, CutsceneNode step, int line)
    {
        var newBranch = new AllRule(_rules, step) { Line = line };
        if (!_isElse) steps.Add(_rules.Count == 0 ? step : new BranchNode([newBranch]) { Line = line });
        else if (steps is [.., BranchNode branch]) steps[^1] = branch with { Outputs = [.. branch.Outputs, newBranch] };
        else _script.AddFault(line, "has an \"else\", but no step with a \"when\" directly above it");
    }
}
