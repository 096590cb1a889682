using rules;

namespace cutscene;

/// <summary>
/// Sentences for music and sounds. The clips are in <c>content/sound</c>.
/// Numbers and words in capitals stand for arguments.
/// </summary>
internal static class SoundNodeReader
{
    public static (string Example, Func<SentenceArguments, CutsceneNode> Read)[] Sentences { get; } =
    [
        // "sound CLIP" and "music CLIP" come last: CLIP stands for any text, and the first matching sentence is used.
        ("sound CLIP goes on", static args => new PlayLoop(args.Get<Sound>($"ambience/{args[0]}"))),
        ("sound CLIP stops", static args => new StopLoop(args.Get<Sound>($"ambience/{args[0]}"))),
        ("sound CLIP", static args => new PlaySFX(args.Get<Sound>($"sfx/{args[0]}"))),
        ("music stops", static _ => new StopMusic()),
        ("music of the place", static _ => new PlaySceneMusic()),
        ("music CLIP from second 14", static args => new PlaySoundFrom(args.Get<Sound>($"music/{args[0]}"), args.Get<float>(1))),
        ("music CLIP from the start", static args => new PlaySound(args.Get<Sound>($"music/{args[0]}"), ResetAudioTime: true)),
        ("music CLIP", static args => new PlaySound(args.Get<Sound>($"music/{args[0]}"))),
    ];
}
