using System.Numerics;
using actor;
using environment;

namespace screens;

/// <summary>Gang Kenanga, the lane of the first screen, with the people who are about in the morning.</summary>
public sealed class Lane(Scene scene, People people)
{
    private const string Place = "so_Scene - Area 1";

    /// <summary>False when its file is missing or broken.</summary>
    public bool IsThere => scene.Stage.Content.Find<SceneData>(Place) is { layout: not null };

    /// <summary>Puts up everything, and a camera that looks at the lane from here.</summary>
    public Camera Build(float middle)
    {
        new PlaceScenery(scene, scene.Stage.Content.Get<SceneData>(Place)).Show();
        Invite();
        return Stand("camera", middle, 200).Add(new Camera());
    }

    private void Invite()
    {
        Greet("mama", 752, 146);
        Greet("mang-pepeng", 1128, 136);
        Greet("bu-nina", 1208, 158);
        Greet("dinda", 700, 110).Add(new Stroll(26, 33));
        Greet("reza", 1250, 124).Add(new Stroll(44, 51));
        Greet("pak-danu", 640, 132).Add(new Stroll(24.2f, 28.2f));
        Stand("eni", 790, 102).Add(new GooseFigure()).Object.Add(new Stroll(25, 33));
    }

    private SceneObject Greet(string id, float x, float y)
    {
        SceneObject person = Stand(id, x, y);
        PersonFigure figure = person.Add(new PersonFigure(people, id));
        person.Add(new Pastime(people, figure) { IsAlwaysFree = true });
        return person;
    }

    private SceneObject Stand(string name, float x, float y)
    {
        SceneObject thing = scene.Add(name);
        thing.Position = new Vector3(x / Thing.DrawingUnits, y / Thing.DrawingUnits, 0);
        return thing;
    }
}
