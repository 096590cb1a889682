/*
 * Lays people out in rows of 13 under a camera and on a ground picture, then passes each figure
 * with its index to the arrange callback, which sets its state.
 */
using System.Numerics;
using actor;

namespace pictures;

/// <summary>Rows of people as they appear in the world, each in a given state.</summary>
internal sealed class CrowdPage(PersonPictures personPictures, IReadOnlyList<string> looks, Action<PersonFigure, int> arrange) : Component
{
    private const int PerRow = 13;

    protected override void OnCreate()
    {
        AddObject("camera", 356, 200).Add(new Camera());
        AddObject("ground", 0, 400).Add(new Sprite { Picture = Stage.Pictures.Get("places/ground/village"), Layer = Layer.Ground });
        for (int i = 0; i < looks.Count; i++)
        {
            // Index 14 is column 1 of row 1: x = 32 + 54 = 86 and y = 286 - 130 = 156.
            SceneObject person = AddObject(looks[i], 32 + i % PerRow * 54, 286 - i / PerRow * 130);
            arrange(person.Add(new PersonFigure(personPictures, looks[i]) { LooksRight = i % 3 == 0 }), i);
        }
    }

    private SceneObject AddObject(string name, float x, float y)
    {
        SceneObject sceneObject = Object.Scene.Add(name);
        // Callers give drawing units, and the division turns them into world units.
        sceneObject.Position = new Vector3(x, y, 0) / WorldDrawable.DrawingUnits;
        return sceneObject;
    }
}
