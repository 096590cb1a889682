using System.Collections;
using System.Numerics;
using actor;
using core;
using environment;
using userInterface;

namespace cutscene;

/// <summary>
/// Hide and seek: a hidden actor calls how near the player character is. The call appears over the nearest tower of chairs,
/// whether or not the actor is behind that one.
/// </summary>
internal static class HideAndSeek
{
    private const float Far = 6.5f, Near = 4, Found = 2.7f;
    private const float SecondsBetweenCalls = 3.2f;
    private const string Tower = "chair-tower";

    // Position of the topmost chair, relative to the foot of the tower.
    private static readonly Vector2 s_seat = new(0, 4.4f);

    public static IEnumerator Play(CutscenePlayback scene, GamePlayMode hands)
    {
        Vector2 hidden = hands.Words.Calls[0].Speaker.OnStage(scene)[0].Locomotion.Position;
        Vector2[] towers = [hidden, .. FindTowers(GLOBAL.CurrentScene.layout!)];
        SceneObject voice = GLOBAL.PersistentScene.Add("Voice");
        try
        {
            var words = voice.Add(new FloatingSpawner(Stage.Current.Theme));
            (string? lastCall, double nextCall) = (null, Stage.Current.Now + 1);
            while (Vector2.Distance(GLOBAL.Player.Position, hidden) is > Found and var distance)
            {
                string call = distance > Far ? "far off" : distance > Near ? "nearer" : "beside her";
                bool isNews = lastCall is not null && call != lastCall;
                if (isNews || Stage.Current.Now > nextCall)
                {
                    Vector2 passed = towers.MinBy(static tower => Vector2.DistanceSquared(tower, GLOBAL.Player.Position));
                    voice.Position = new Vector3(passed + s_seat, 0);
                    if (hands.Words.Find(call) is { } said) words.Emit(said, Stage.Current.Sounds.Get("sfx/chairCreaks"));
                    (lastCall, nextCall) = (call, Stage.Current.Now + SecondsBetweenCalls);
                }
                yield return null;
            }
        }
        finally
        {
            voice.Destroy();
        }
    }

    private static IEnumerable<Vector2> FindTowers(PlaceLayout layout) =>
        from thing in layout.things
        where thing.lift == 0 && thing.picture.Name.Contains(Tower)
        select thing.Foot;
}
