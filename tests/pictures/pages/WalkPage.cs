/*
 * Tests walking, arriving and acting in one small scene. ReadGarden turns the text map into nodes
 * for a PathGrid, and all three actors find their ways through that one grid. OnCreate places the
 * camera and the ground, and OnStart runs Play, which adds the actors, sends two of them off and
 * after two seconds starts the action of the third.
 */
using System.Collections;
using System.Numerics;
using actor;
using pawn;

namespace pictures;

/// <summary>Three people: one walks around garden beds, one has arrived and shows an emoticon, and one is busy.</summary>
internal sealed class WalkPage(PersonPictures personPictures) : Component
{
    private const float Cell = 0.64f;

    // Rows from top to bottom.
    private static readonly string[] s_garden =
    [
        "........................",
        "....#########...........",
        "....#########...........",
        "....#########...........",
        "........................",
        "........................",
    ];

    private readonly PathGrid _pathGrid = new(ReadGarden(), new Vector2(6, 5), Cell);

    protected override void OnCreate()
    {
        AddObject("camera", 14, 8).Add(new Camera());
        AddObject("ground", 0, 16).Add(new Sprite { Picture = Stage.Pictures.Get("places/ground/village"), Layer = Layer.Ground });
        // The sprite has to cover the blocked cells. Counted from the grid's origin (6, 5), column
        // 4 begins at 6 + 4 * 0.64 = 8.56 and nine cells end at 14.32, with the middle near 11.4;
        // the lowest blocked row, 2, begins at 5 + 2 * 0.64 = 6.28.
        AddObject("bed", 11.4f, 6.28f).Add(new Sprite { Picture = Stage.Pictures.Get("places/garden/bed-9x3"), Layer = Layer.Ground });
    }

    protected override void OnStart() => Run(Play());

    private IEnumerator Play()
    {
        ActorObject walker = AddActor(6.5f, 5.3f), arriving = AddActor(15, 5.3f), busy = AddActor(19, 7);
        // The straight line to this target crosses the bed, so the path has to lead around it.
        walker.Locomotion.MoveTo(new Vector2(14, 8.5f), canInterrupted: true, null, null);
        // A short way of 1.5 units, with the emoticon passed as the action for the arrival.
        arriving.Locomotion.MoveTo(new Vector2(16.5f, 5.3f), canInterrupted: true, arriving.Emoticon.Show, null);
        yield return Wait.Seconds(2);
        busy.Animation.PlayActionAnimation(null);
    }

    private ActorObject AddActor(float x, float y) => AddObject("villager", x, y).Add(new ActorObject(personPictures, _pathGrid.FindPath));

    private SceneObject AddObject(string name, float x, float y)
    {
        SceneObject sceneObject = Object.Scene.Add(name);
        sceneObject.Position = new Vector3(x, y, 0);
        return sceneObject;
    }

    private static PathNode[,] ReadGarden()
    {
        var nodes = new PathNode[s_garden[0].Length, s_garden.Length];
        for (int x = 0; x < s_garden[0].Length; x++)
        {
            // The map is written from top to bottom but Y grows upwards, so rows are read from the
            // end: y = 0 takes the last string, y = 5 the first.
            for (int y = 0; y < s_garden.Length; y++) nodes[x, y] = new PathNode(IsWalkable: s_garden[^(y + 1)][x] == '.');
        }
        return nodes;
    }
}
