using asset;
using rules;

namespace cutscene;

/// <summary>Sentences for what covers the village: black, pictures and texts. Numbers and words in capitals stand for arguments.</summary>
internal static class ScreenNodeReader
{
    // A soft fade-in without a noticeable wait.
    private const float PictureSeconds = 0.4f;

    // Maximum number of letters, few enough to read at a glance.
    private const int MaxNarrationLength = 90, MaxBannerLength = 64;

    public static (string Example, Func<SentenceArguments, CutsceneNode> Read)[] Sentences { get; } =
    [
        ("black", static _ => new BlackScreen(Click: false)),
        ("black for 1.5", static args => new Sequence([new BlackScreen(Click: false), new WaitNode(args.Get<float>(0))])),
        ("all PROP and then PROP fall for 9.5", static args =>
            new FallingPicturesScreen(args.Get<StageProp>(0), args.Get<StageProp>(1), args.Get<float>(2))),
        ("all PROP fall for 9.5", static args =>
            new FallingPicturesScreen(args.Get<StageProp>(0), args.Get<StageProp>(0), args.Get<float>(1))),
        ("clear", static _ => new ClearScreen()),
        ("picture PICTURE while they talk", static args => Show(args) with { Click = false }),
        ("picture PICTURE", Show),
        ("no banner", static _ => new SetBannerText()),
    ];

    /// <summary>Steps with a text behind a colon.</summary>
    public static (string Example, Func<SentenceArguments, StageDirection, CutsceneNode> Read)[] Blocks { get; } =
    [
        ("told", static (_, line) => new Narration(line.ReadText(MaxNarrationLength))),
        ("banner", static (_, line) => new SetBannerText(line.ReadText(MaxBannerLength))),
    ];

    private static ImageScreen Show(SentenceArguments args) => new(args.Get<CutsceneImageAsset>(0)) { Time = PictureSeconds };
}
