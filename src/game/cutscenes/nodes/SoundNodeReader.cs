/*
 * Turns lines about music and sounds into nodes that start or stop a clip, looking up the written
 * name in the folder that belongs to the sentence.
 */
using rules;

namespace cutscene;

/// <summary>Sentences for music and sounds. The clips are in <c>content/sound</c>.</summary>
internal static class SoundWords
{
    /// <summary>
    /// The same name leads to different clips: "sound rain goes on" asks for ambience/rain, "sound
    /// rain" for sfx/rain. A loop is stopped through the same ambience path that began it.
    /// </summary>
    public static (string Example, Func<Said, CutsceneNode> Read)[] Sentences { get; } =
    [
        ("sound CLIP goes on", static said => new PlayLoop(said.Get<Sound>($"ambience/{said[0]}"))),
        ("sound CLIP stops", static said => new StopLoop(said.Get<Sound>($"ambience/{said[0]}"))),
        ("sound CLIP", static said => new PlaySFX(said.Get<Sound>($"sfx/{said[0]}"))),
        ("music stops", static _ => new StopMusic()),
        ("music of the place", static _ => new PlaySceneMusic()),
        ("music CLIP from second 14", static said => new PlaySoundFrom(said.Get<Sound>($"music/{said[0]}"), said.Get<float>(1))),
        ("music CLIP from the start", static said => new PlaySound(said.Get<Sound>($"music/{said[0]}"), ResetAudioTime: true)),
        ("music CLIP", static said => new PlaySound(said.Get<Sound>($"music/{said[0]}"))),
    ];
}
