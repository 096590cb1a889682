using System.Numerics;
using actor;
using environment;

namespace screens;

/// <summary>The background of the main menu: the lane Gang Kenanga, with the villagers who are there in the morning.</summary>
public sealed class MainMenuBackground(Scene scene, PersonPictures personPictures)
{
    private const string PlaceName = "Area 1";

    /// <summary>Whether the lane can be built. False if its file is missing or broken.</summary>
    public bool CanBuild => scene.Stage.Content.Find<SceneData>(PlaceName) is { layout: not null };

    /// <summary>Creates the scenery, the villagers, and a camera at this X, in units of the drawing.</summary>
    public Camera Build(float cameraX)
    {
        new PlaceScenery(scene, scene.Stage.Content.Get<SceneData>(PlaceName)).Show();
        AddVillagers();
        return AddObject("camera", cameraX, 200).Add(new Camera());
    }

    // Villagers are placed in units of the drawing, but stroll between positions in world units.
    private void AddVillagers()
    {
        AddVillager("mama", 752, 146);
        AddVillager("mang-pepeng", 1128, 136);
        AddVillager("bu-nina", 1208, 158);
        AddVillager("dinda", 700, 110).Add(new Stroll(26, 33));
        AddVillager("reza", 1250, 124).Add(new Stroll(44, 51));
        AddVillager("pak-danu", 640, 132).Add(new Stroll(24.2f, 28.2f));
        AddObject("eni", 790, 102).Add(new GooseFigure()).Object.Add(new Stroll(25, 33));
    }

    private SceneObject AddVillager(string id, float x, float y)
    {
        SceneObject person = AddObject(id, x, y);
        PersonFigure figure = person.Add(new PersonFigure(personPictures, id));
        person.Add(new IdleBehaviour(personPictures, figure) { CanAlwaysPlay = true });
        return person;
    }

    private SceneObject AddObject(string name, float x, float y)
    {
        SceneObject sceneObject = scene.Add(name);
        sceneObject.Position = new Vector3(x / WorldDrawable.DrawingUnits, y / WorldDrawable.DrawingUnits, 0);
        return sceneObject;
    }
}
