/*
 * Builds a small scene with its own camera and ground, and shows every outfit as a column of three
 * figures. OnCreate makes one doll per outfit, and Show gives that doll to a standing, a walking
 * and a working figure.
 */
using System.Numerics;
using actor;
using outfit;

namespace pictures;

/// <summary>The player character in every outfit: standing, walking, and busy.</summary>
internal sealed class OutfitsPage(PersonPictures personPictures) : Component
{
    protected override void OnCreate()
    {
        AddObject("camera", 356, 200).Add(new Camera());
        AddObject("ground", 0, 400).Add(new Sprite { Picture = Stage.Pictures.Get("places/ground/village"), Layer = Layer.Ground });
        IReadOnlyList<Outfit> outfits = Stage.Content.All<Outfit>();
        for (int i = 0; i < outfits.Count; i++)
        {
            // Adds one more id to those of the outfit: 1 for the first, 2 for the second, and so
            // on.
            IEnumerable<int> costumes = [.. outfits[i].costumes.Select(costume => costume.id), i == 0 ? 1 : i + 1];
            Show(personPictures.PlayerDoll(costumes), 45 + i * 89);
        }
    }

    private void Show(PaperDoll doll, float x)
    {
        Dress(doll, x, 290);
        Dress(doll, x, 160).WalkSpeed = 2.4f;
        Dress(doll, x, 30).IsWorking = true;
    }

    private PersonFigure Dress(PaperDoll doll, float x, float y)
    {
        // Figures to the right of the camera's x = 356 look right. Columns are 89 apart from 45,
        // so the first four, up to x = 312, look left.
        var player = new PersonFigure(personPictures, PersonPictures.Player) { LooksRight = x > 356 };
        AddObject("player", x, y).Add(player);
        player.Wear(doll);
        return player;
    }

    private SceneObject AddObject(string name, float x, float y)
    {
        SceneObject sceneObject = Object.Scene.Add(name);
        // Callers give drawing units, which are divided here to get world units.
        sceneObject.Position = new Vector3(x, y, 0) / WorldDrawable.DrawingUnits;
        return sceneObject;
    }
}
