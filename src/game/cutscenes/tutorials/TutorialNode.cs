using System.Collections;

namespace cutscene;

/// <summary>
/// Step that plays a tutorial from <see cref="Lessons"/> in <see cref="GamePlayMode"/>. The cutscene goes on when the tutorial
/// has ended or failed.
/// </summary>
internal sealed record Lesson(string Name, LessonWords Words) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        using var hands = new GamePlayMode(scene, Words);
        Routine lesson = scene.Run(Lessons.Find(Name)!(scene, hands), $"lesson {Name}");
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
