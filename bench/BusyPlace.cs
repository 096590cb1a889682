/*
 * Fills a new scene entirely from the constructor: content loads first, then ground, objects,
 * walls, people, camera, rain and lamps are added in turn. Random positions and pictures come from
 * one source with a fixed seed, so adding, removing or reordering a draw changes what follows it.
 * After that, strolling people steer themselves in each update.
 */
using System.Numerics;
using actor;
using environment;
using flows;
using pawn;
using time;

namespace bench;

/// <summary>
/// Test scene that is fuller than any street of the village: 25 people who walk or stand about, 300 objects, long shadows,
/// lamps at dusk, rain, and all that the wind moves.
/// </summary>
public sealed class BusyPlace
{
    private const float Width = 70;

    private static readonly string[] s_tallObjects = ["house", "mango", "coconut", "banana", "frangipani", "rice-hut", "laundry"];
    private static readonly string[] s_lowObjects =
        ["bush", "flowers", "hedge", "fence", "jar", "rocks", "bench", "crates", "hen", "flower-bed", "lotus-pot", "well"];

    private readonly RandomSource _random = new(seed: 1);
    private readonly Scene _scene;

    public BusyPlace(Stage stage)
    {
        // A constructor can't await, so steps of zero seconds drive the loading. The pictures, the
        // layout and the people below need the loaded content.
        Task reading = stage.Content.AddKinds().Load();
        while (!reading.IsCompleted) stage.Step(0);
        new GameClock().Set(new Time(17, 50), Date.DayOne);
        _scene = stage.AddScene("busy place");
        Add(new(0, 16)).Add(new Sprite { Picture = stage.Pictures.Get("places/area-1/ground"), Layer = Layer.Ground });
        // The three loops make 60 + 120 + 120 = 300 objects. None lands between the heights 3.5
        // and 6.5, which leaves a free strip for the people.
        for (int i = 0; i < 60; i++) AddObject(s_tallObjects, from: 7, to: 8.5f);
        for (int i = 0; i < 120; i++) AddObject(s_lowObjects, from: 6.5f, to: 8.5f);
        for (int i = 0; i < 120; i++) AddObject(s_lowObjects, from: 0.3f, to: 3.5f);
        PlaceAnimations.Add(_scene);
        PlaceLights.Add(_scene, stage.Content.Get<SceneData>("Area 1").layout!);
        PlaceAnimations.FollowTimeAndWeather(_scene);

        // Two bars as long as the street, centered at the heights 7 and 3, enclose the people, who
        // start between 4 and 6.
        Add(default).Add(new Wall(new Shape.Box(Width, 1, new(Width / 2, 7)), new Shape.Box(Width, 1, new(Width / 2, 3))));
        for (int x = 5; x < Width; x += 15) Add(new(x, 6)).Add(new Trigger(new Shape.Box(2, 1)));
        var personPictures = new PersonPictures(stage);
        Person[] people = personPictures.Table.People;
        // Repeats people when the table has fewer than 25. Every third one stands still: 9 stand
        // and 16 stroll.
        for (int i = 0; i < 25; i++) AddPerson(personPictures, people[i % people.Length].Id, strolls: i % 3 != 0);

        // Must be read before the next object is added, while the last root is still person 24,
        // who stands because 24 % 3 is 0.
        SceneObject lastPerson = _scene.Roots[^1];
        Add(default).Add(new Camera { Target = lastPerson, Bounds = [default, new(Width, 0), new(Width, 16), new(0, 16)] });
        Add(default).Add(new Rain());
        for (int x = 5; x < Width; x += 10) Add(new(x, 8)).Add(new RoundLight { Color = Color.Hex("#FFD98A"), Radius = 4 });
    }

    private SceneObject Add(Vector2 position)
    {
        SceneObject sceneObject = _scene.Add("object");
        sceneObject.Position = new Vector3(position, 0);
        return sceneObject;
    }

    /// <summary>Adds an object with a random picture, at a random position between two heights.</summary>
    private void AddObject(string[] pictures, float from, float to)
    {
        var position = new Vector2(_random.Range(0, Width), _random.Range(from, to));
        Add(position).Add(new Sprite
        {
            Picture = _scene.Stage.Pictures.Get($"places/outdoor/{_random.Pick(pictures)}"),
            IsMirrored = _random.Range(0, 2) == 1,
        });
    }

    private void AddPerson(PersonPictures personPictures, string id, bool strolls)
    {
        // The margin of 5 keeps the start within the turning points of Stroll, which lie 2 from
        // each end.
        ActorObject walker = Add(new(_random.Range(5, Width - 5), _random.Range(4f, 6)))
            .Add(new ActorObject(personPictures, static (_, _, _) => { }, BodyLayers.Player));
        walker.Object.Get<PersonFigure>()!.Show(id);
        if (!strolls) return;

        float side = _random.Range(0, 2) == 0 ? -1 : 1;
        walker.Object.Add(new Stroll(walker.Locomotion) { Direction = new Vector2(side, 0.2f) });
    }

    /// <summary>Walks up and down the street without end, sliding along its walls.</summary>
    private sealed class Stroll(Locomotion walker) : Component
    {
        public Vector2 Direction { get; set; }

        protected override void OnUpdate()
        {
            // Only X changes, so the slight upward drift stays: at X = 1.9, (-1, 0.2) becomes (1,
            // 0.2). The drift presses the walker against the upper wall.
            if (walker.Position.X < 2) Direction = Direction with { X = 1 };
            if (walker.Position.X > Width - 2) Direction = Direction with { X = -1 };
            walker.Move(Direction);
        }
    }
}
