using audio;
using core;

namespace cutscene;

/// <summary>The music becomes this, until she comes to another place.</summary>
public sealed record PlaySound(Sound Target, bool ResetAudioTime = false) : PromptNode
{
    protected override void Do(Performance scene) => SystemLocator.AudioSystem.PlayMusic(Target, ResetAudioTime);
}

/// <summary>The music becomes this, and begins so many seconds into it.</summary>
public sealed record PlaySoundFrom(Sound Target, float Start) : PromptNode
{
    protected override void Do(Performance scene) => SystemLocator.AudioSystem.Theme.Play(Target, Start);
}

/// <summary>The music is again what suits the place and the hour.</summary>
public sealed record PlaySceneMusic : PromptNode
{
    protected override void Do(Performance scene) => SystemLocator.AudioSystem.PlaySceneMusic();
}

public sealed record StopMusic : PromptNode
{
    protected override void Do(Performance scene) => SystemLocator.AudioSystem.PauseMusic();
}

/// <summary>Is heard once, while the scene goes on.</summary>
public sealed record PlaySFX(Sound Target) : PromptNode
{
    protected override void Do(Performance scene) => Target.PlaySound();
}

/// <summary>Is heard under all else until it stops or the scene is over: rain, a tap that runs.</summary>
public sealed record PlayLoop(Sound Target) : PromptNode
{
    protected override void Do(Performance scene) => scene.Atmosphere.Begin(Target);
}

public sealed record StopLoop(Sound Target) : PromptNode
{
    protected override void Do(Performance scene) => scene.Atmosphere.End(Target);
}
