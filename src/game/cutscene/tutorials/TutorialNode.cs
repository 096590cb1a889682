using System.Collections;

namespace cutscene;

/// <summary>
/// Step in which the player does something in the middle of a cutscene, guided by one of the <see cref="CutsceneTutorials"/>. The
/// cutscene goes on when the tutorial has ended or failed.
/// </summary>
internal sealed record TutorialNode(string Name, TutorialLines Texts) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback)
    {
        using var task = new PlayerTask(playback, Texts);
        Coroutine tutorial = playback.Run(CutsceneTutorials.Find(Name)!(playback, task), $"tutorial {Name}");
        try
        {
            yield return task.Play(until: () => tutorial.IsDone);
        }
        finally
        {
            tutorial.Stop();
        }
    }
}
