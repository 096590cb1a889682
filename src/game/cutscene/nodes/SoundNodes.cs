using audio;
using core;

namespace cutscene;

/// <summary>Plays this music until the player comes to another place.</summary>
public sealed record PlaySound(Sound Target, bool ResetAudioTime = false) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => SystemLocator.AudioSystem.PlayMusic(Target, ResetAudioTime);
}

/// <summary>Plays this music, starting at the given second.</summary>
public sealed record PlaySoundFrom(Sound Target, float Start) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => SystemLocator.AudioSystem.Theme.Play(Target, Start);
}

/// <summary>Returns to the music that suits the place and the time of day.</summary>
public sealed record PlaySceneMusic : PromptNode
{
    protected override void Do(CutscenePlayback scene) => SystemLocator.AudioSystem.PlaySceneMusic();
}

public sealed record StopMusic : PromptNode
{
    protected override void Do(CutscenePlayback scene) => SystemLocator.AudioSystem.PauseMusic();
}

/// <summary>Plays a sound once, while the cutscene goes on.</summary>
public sealed record PlaySFX(Sound Target) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => Target.PlaySound();
}

/// <summary>Plays a background sound, such as rain, until <see cref="StopLoop"/> or the end of the cutscene.</summary>
public sealed record PlayLoop(Sound Target) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => scene.Atmosphere.Begin(Target);
}

public sealed record StopLoop(Sound Target) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => scene.Atmosphere.End(Target);
}
