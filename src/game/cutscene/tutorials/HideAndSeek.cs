using System.Collections;
using System.Numerics;
using actor;
using core;
using environment;
using userInterface;

namespace cutscene;

/// <summary>
/// Hide and seek: a hidden actor calls how near the player character is. The call appears over the tower of chairs that is nearest to
/// the player character, whether or not the actor is behind that one.
/// </summary>
internal static class HideAndSeek
{
    private const float FarDistance = 6.5f, NearDistance = 4, FoundDistance = 2.7f;
    private const float SecondsUntilFirstCall = 1, SecondsBetweenCalls = 3.2f;
    private const string Tower = "chair-tower";

    // Position of the topmost chair, relative to the foot of the tower.
    private static readonly Vector2 s_seat = new(0, 4.4f);

    public static IEnumerator Play(CutscenePlayback playback, PlayerTask task)
    {
        Vector2 hiddenPosition = task.Texts.Calls[0].Speaker.FindPawns(playback)[0].Locomotion.Position;
        // The tower in front of the hidden actor is a prop of the cutscene, and not in the layout of the place.
        Vector2[] towers = [hiddenPosition, .. FindTowers(GLOBAL.CurrentScene.layout!)];
        SceneObject voice = GLOBAL.PersistentScene.Add("Voice");
        try
        {
            var floatingText = voice.Add(new FloatingSpawner(Stage.Current.Theme));
            string? lastMoment = null;
            double nextCallTime = Stage.Current.Now + SecondsUntilFirstCall;
            while (!IsNearerThan(FoundDistance))
            {
                string moment = GetMoment();
                bool hasChanged = lastMoment is not null && moment != lastMoment;
                if (hasChanged || Stage.Current.Now > nextCallTime)
                {
                    Vector2 nearestTower = towers.MinBy(static tower => Vector2.DistanceSquared(tower, GLOBAL.Player.Position));
                    voice.Position = new Vector3(nearestTower + s_seat, 0);
                    if (task.Texts.Find(moment) is { } text) floatingText.Emit(text, Stage.Current.Sounds.Get("sfx/chairCreaks"));
                    lastMoment = moment;
                    nextCallTime = Stage.Current.Now + SecondsBetweenCalls;
                }
                yield return null;
            }
        }
        finally
        {
            voice.Destroy();
        }

        // The moments as the script names them.
        string GetMoment()
        {
            if (IsNearerThan(NearDistance)) return "beside her";
            return IsNearerThan(FarDistance) ? "nearer" : "far off";
        }

        bool IsNearerThan(float distance) => Vector2.Distance(GLOBAL.Player.Position, hiddenPosition) <= distance;
    }

    private static IEnumerable<Vector2> FindTowers(PlaceLayout layout) =>
        from placeObject in layout.things
        where placeObject.lift == 0 && placeObject.picture.Name.Contains(Tower)
        select placeObject.Foot;
}
