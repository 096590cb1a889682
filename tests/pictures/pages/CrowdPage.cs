using System.Numerics;
using actor;

namespace pictures;

/// <summary>All figures of the world, standing and walking.</summary>
internal sealed class CrowdPage(People people) : Component
{
    private const int PerRow = 11;

    private static readonly string[] Walkers = ["teh-lilis", "bang-togar", "tiara", "angga", "dinda", "eni"];

    protected override void OnCreate()
    {
        Put("camera", 356, 200).Add(new Camera());
        Put("ground", 0, 400).Add(new Sprite { Picture = Stage.Pictures.Get("places/ground/village"), Layer = Layer.Ground });
        int place = 0;
        foreach (Person person in people.Table.People) Show(new PersonFigure(people, person.Id), person.Id, place++);
        Show(new GooseFigure(), "eni", place++);
    }

    private void Show<T>(T figure, string id, int place) where T : Component, IFigure
    {
        Put(id, 50 + place % PerRow * 61, 280 - place / PerRow * 125).Add(figure);
        figure.Pace = Walkers.Contains(id) ? 2.4f : 0;
        figure.LooksRight = place % 3 == 0;
    }

    private SceneObject Put(string name, float x, float y)
    {
        SceneObject thing = Object.Scene.Add(name);
        thing.Position = new Vector3(x, y, 0) / Thing.DrawingUnits;
        return thing;
    }
}
