using environment;

namespace cutscene;

/// <summary>Finds steps that want somebody where there is no such spot. It follows the scene from place to place.</summary>
public static class StageCheck
{
    /// <summary>Each line that is wrong, and why.</summary>
    public static IEnumerable<(string Field, string Fault)> FaultsOf(CutsceneGraph scene) =>
        scene.Script is { } script ? new Walk(script).Faults.Distinct() : [];

    private sealed class Walk
    {
        private readonly CutsceneScript _script;
        private readonly HashSet<(string Part, SceneData? Place)> _seen = [];

        public Walk(CutsceneScript script)
        {
            _script = script;
            foreach (SceneData? place in script.Places.DefaultIfEmpty()) Follow(CutsceneScript.Beginning, place);
        }

        public List<(string Field, string Fault)> Faults { get; } = [];

        private void Follow(string part, SceneData? place)
        {
            if (_seen.Add((part, place)) && _script.Parts.TryGetValue(part, out Sequence? steps)) Go(steps, place);
        }

        /// <summary>Answers where the scene is afterwards. Without a place it may be anywhere.</summary>
        private SceneData? Go(CutsceneNode step, SceneData? place)
        {
            if (place is not null && step is IStaged staged && staged.FaultIn(place) is { } fault)
            {
                Faults.Add(($"{_script.Name}.scene, line {step.Line}", fault));
            }
            if (step is GoOnWith next) Follow(next.Part, place);
            if (step is ILeadsElsewhere change) return change.Target;
            if (step is Sequence) return step.Inner.Aggregate(place, (here, inner) => Go(inner, here));

            SceneData?[] ends = [.. step.Inner.Select(inner => Go(inner, place))]; // side by side, or one of them
            return ends.FirstOrDefault(end => end != place, place);
        }
    }
}
