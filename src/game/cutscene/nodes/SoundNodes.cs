using audio;
using core;

namespace cutscene;

/// <summary>Plays this music until the cutscene ends or chooses other music, also while it moves to another place.</summary>
public sealed record PlaySound(Sound Target, bool ResetAudioTime = false) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => SystemLocator.AudioSystem.PlayMusic(Target, ResetAudioTime);
}

/// <summary>Like <see cref="PlaySound"/>, but starts the music at the given second.</summary>
public sealed record PlaySoundFrom(Sound Target, float Start) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => SystemLocator.AudioSystem.Theme.Play(Target, Start);
}

/// <summary>Returns to the music that suits the place and the time of day.</summary>
public sealed record PlaySceneMusic : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => SystemLocator.AudioSystem.PlaySceneMusic();
}

/// <summary>Pauses the music until the cutscene chooses some, or ends.</summary>
public sealed record StopMusic : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => SystemLocator.AudioSystem.PauseMusic();
}

/// <summary>Plays a sound once, while the cutscene goes on.</summary>
public sealed record PlaySFX(Sound Target) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => Target.PlaySound();
}

/// <summary>Plays a background sound, such as rain, until <see cref="StopLoop"/> or the end of the cutscene.</summary>
public sealed record PlayLoop(Sound Target) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => playback.Atmosphere.StartSound(Target);
}

/// <summary>Stops a background sound of <see cref="PlayLoop"/>.</summary>
public sealed record StopLoop(Sound Target) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => playback.Atmosphere.StopSound(Target);
}
