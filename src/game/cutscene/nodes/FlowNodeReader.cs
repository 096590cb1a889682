using rules;

namespace cutscene;

/// <summary>
/// Sentences for waiting, and for steps in parallel, in order or in a loop.
/// Numbers and words in capitals stand for arguments.
/// </summary>
internal static class FlowNodeReader
{
    public static (string Example, Func<SentenceArguments, CutsceneNode> Read)[] Sentences { get; } =
    [
        ("wait 1.5", static args => new WaitNode(args.Get<float>(0))),
    ];

    public static (string Example, Func<SentenceArguments, StageDirection, CutsceneNode> Read)[] Blocks { get; } =
    [
        ("together", static (_, line) => new AsyncNode(line.ReadSteps().Steps)),
        ("in order", static (_, line) => line.ReadSteps()),
        ("again and again", static (_, line) => new LoopNode(line.ReadSteps())),
    ];
}
