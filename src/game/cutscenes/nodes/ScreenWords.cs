using rules;

namespace cutscene;

/// <summary>How authors write what is seen in place of the village.</summary>
internal static class ScreenWords
{
    // As much as she can read in one go.
    private const int LongestNarration = 90, LongestBanner = 64;

    public static (string Example, Func<Said, CutsceneNode> Read)[] Sentences { get; } =
    [
        ("black", static _ => new BlackScreen(Click: false)),
        ("black for 1.5", static said => new Sequence([new BlackScreen(Click: false), new WaitNode(said.Get<float>(0))])),
        ("clear", static _ => new ClearScreen()),
        ("no banner", static _ => new SetBannerText()),
    ];

    /// <summary>Those with words behind a colon.</summary>
    public static (string Example, Func<Said, SceneLine, CutsceneNode> Read)[] Blocks { get; } =
    [
        ("told", static (_, line) => new Narration(line.ReadWords(LongestNarration))),
        ("banner", static (_, line) => new SetBannerText(line.ReadWords(LongestBanner))),
    ];
}
