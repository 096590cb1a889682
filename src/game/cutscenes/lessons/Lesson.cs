using System.Collections;

namespace cutscene;

/// <summary>
/// She learns something by doing it, in the middle of a scene. What it is comes from <see cref="Lessons"/>; around it
/// stands the <see cref="GamePlayMode"/> that all lessons share. The scene goes on when it has ended, also if it fails.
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
