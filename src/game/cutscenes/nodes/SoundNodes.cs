using System.Collections;
using audio;
using core;

namespace cutscene;

/// <summary>The music becomes this, until she comes to another place.</summary>
public sealed record PlaySound(Sound Target, bool ResetAudioTime = false) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        SystemLocator.AudioSystem.PlayMusic(Target, ResetAudioTime);
        yield break;
    }
}

/// <summary>The music becomes this, and begins so many seconds into it.</summary>
public sealed record PlaySoundFrom(Sound Target, float Start) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        SystemLocator.AudioSystem.Theme.Play(Target, Start);
        yield break;
    }
}

/// <summary>The music is again what suits the place and the hour.</summary>
public sealed record PlaySceneMusic : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        SystemLocator.AudioSystem.PlaySceneMusic();
        yield break;
    }
}

public sealed record StopMusic : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        SystemLocator.AudioSystem.PauseMusic();
        yield break;
    }
}

/// <summary>Is heard once, while the scene goes on.</summary>
public sealed record PlaySFX(Sound Target) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        Target.PlaySound();
        yield break;
    }
}

/// <summary>Is heard under all else until it stops or the scene is over: rain, a tap that runs.</summary>
public sealed record PlayLoop(Sound Target) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        scene.Atmosphere.Begin(Target);
        yield break;
    }
}

public sealed record StopLoop(Sound Target) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        scene.Atmosphere.End(Target);
        yield break;
    }
}
