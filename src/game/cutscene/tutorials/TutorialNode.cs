using System.Collections;

namespace cutscene;

/// <summary>
/// Step that plays a tutorial from <see cref="CutsceneTutorials"/> in <see cref="GamePlayMode"/>. The cutscene goes on when the tutorial
/// has ended or failed.
/// </summary>
internal sealed record TutorialNode(string Name, TutorialLines Words) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback scene)
    {
        using var hands = new GamePlayMode(scene, Words);
        Coroutine lesson = scene.Run(CutsceneTutorials.Find(Name)!(scene, hands), $"tutorial {Name}");
        try
        {
            yield return hands.Play(until: () => lesson.IsDone);
        }
        finally
        {
            lesson.Stop();
        }
    }
}
