/*
 * Fills a scene with the ground, the props, the villagers and a goose, and returns the camera that
 * looks at them. Build is the way in: props go through Put, people through Greet, and all of them
 * end in Stand, which names the object and turns drawing units into scene units. Nothing is
 * remembered or checked for being there already, so a second Build on the same scene would put up
 * everything twice.
 */
using System.Numerics;
using actor;

namespace userInterface;

/// <summary>Gang Kenanga, the lane of the first screen, with the people who are about in the morning.</summary>
public sealed class Lane(Scene scene, People people)
{
    /// <summary>
    /// In drawing units. The ground is placed at this height, and the camera at half of it, 200.
    /// </summary>
    private const float Height = 400;

    // Drawing units from the lower left corner of the lane, as for all places.
    private static readonly Prop[] Props =
    [
        new("outdoor/coconut", 576, 214) { IsMirrored = true },
        new("outdoor/banana", 872, 214) { IsMirrored = true },
        new("outdoor/mango", 1432, 214),
        new("outdoor/scarecrow", 304, 252),
        new("outdoor/bush", 408, 236),
        new("outdoor/rice-hut", 1648, 232),
        new("outdoor/flowers", 1556, 222),
        new("outdoor/house", 688, 176),
        new("furniture/chair-tower-low", 640, 176) { Lift = 150 },
        new("furniture/plastic-chair-front", 690, 176) { Lift = 158 },
        new("furniture/plastic-chair-right", 745, 176) { Lift = 146, IsMirrored = true },
        new("furniture/plant-pot", 600, 180),
        new("outdoor/jar", 792, 176),
        new("small/sandals", 714, 170) { IsFlat = true },
        new("outdoor/chair-fence", 848, 176),
        new("outdoor/laundry", 496, 180),
        new("outdoor/fence", 224, 176),
        new("outdoor/fence", 272, 176),
        new("outdoor/fence", 320, 176),
        new("outdoor/lamp", 400, 164),
        new("outdoor/mango", 984, 206),
        new("outdoor/chair-bed", 976, 168),
        new("outdoor/motorbike", 1064, 148),
        new("outdoor/warteg", 1216, 176),
        new("outdoor/warteg-door", 1340, 176),
        new("outdoor/bench", 1184, 152),
        new("furniture/stool", 1240, 154),
        new("furniture/plastic-chair-back", 1272, 148),
        new("outdoor/jar", 1116, 172),
        new("outdoor/lamp", 1400, 164),
        new("outdoor/bicycle", 1488, 176),
        new("small/cat", 1580, 168),
        new("outdoor/fence", 1616, 192),
        new("outdoor/fence", 1664, 192),
        new("outdoor/nest", 1544, 44),
        new("outdoor/plank", 352, 72) { IsFlat = true },
        new("outdoor/reeds", 214, 62),
        new("outdoor/reeds", 490, 48),
        new("outdoor/duck", 420, 30),
        new("outdoor/well", 560, 40),
        new("outdoor/chair-planter", 624, 56),
        new("outdoor/flowers", 656, 40),
        new("outdoor/bush", 700, 18),
        new("outdoor/hen", 760, 58),
        new("outdoor/chick", 738, 50),
        new("outdoor/chick", 784, 46),
        new("outdoor/chick", 764, 40),
        new("outdoor/rooster", 820, 62),
        new("outdoor/lotus-pot", 880, 40),
        new("outdoor/flowers", 918, 48),
        new("garden/bed-9x3", 1080, 24) { IsFlat = true },
        new("outdoor/crates", 1184, 32),
        new("outdoor/flower-bed", 1264, 32),
        new("outdoor/flower-bed", 1360, 32),
        new("outdoor/bush", 1444, 56),
        new("outdoor/flowers", 1640, 62),
        new("outdoor/bush", 1610, 14),
        new("outdoor/chair-planter", 1688, 44),
        new("garden/chilli-3", 1032, 40),
        new("garden/chilli-4-ripe", 1064, 40),
        new("garden/chilli-4-ripe", 1096, 40),
        new("garden/chilli-2", 1128, 40),
        new("outdoor/fence", 1008, 76),
        new("outdoor/fence", 1056, 76),
        new("outdoor/fence", 1104, 76),
    ];

    /// <summary>Puts up everything, and a camera that looks at the lane from here.</summary>
    public Camera Build(float middle)
    {
        Put(new Prop("area-1/ground", 0, Height) { IsFlat = true });
        foreach (Prop prop in Props) Put(prop);

        Invite();
        // The middle passes through Stand like any other place, so the caller gives it in drawing
        // units, not in scene units.
        return Stand("camera", middle, Height / 2).Add(new Camera());
    }

    /// <summary>
    /// Two scales meet here: the places given to Greet and Stand are drawing units, but the bounds
    /// of a Stroll are compared with Object.Position and so are scene units already. Whoever has no
    /// Stroll stays where he is put. A stroller draws each goal from between his bounds, so
    /// pak-danu, once he has reached his first goal, keeps between 24.2 and 28.2.
    /// </summary>
    private void Invite()
    {
        Greet("mama", 752, 146);
        Greet("mang-pepeng", 1128, 136);
        Greet("bu-nina", 1208, 158);
        Greet("dinda", 700, 110).Add(new Stroll(26, 33));
        Greet("reza", 1250, 124).Add(new Stroll(44, 51));
        Greet("pak-danu", 640, 132).Add(new Stroll(24.2f, 28.2f));
        // The goose needs a GooseFigure, so she does not go through Greet, which adds a
        // PersonFigure. Her Stroll must sit on the same object as the figure, because it fetches
        // an IFigure from there when it starts.
        Stand("eni", 790, 102).Add(new GooseFigure()).Object.Add(new Stroll(25, 33));
    }

    /// <summary>
    /// Returns the object, not the figure, so that a Stroll can be added to it in the same line.
    /// </summary>
    private SceneObject Greet(string id, float x, float y, bool looksRight = false)
    {
        SceneObject person = Stand(id, x, y);
        person.Add(new PersonFigure(people, id) { LooksRight = looksRight });
        return person;
    }

    /// <summary>
    /// The object is named after the picture without the "places/" folder. Names repeat, as with
    /// the many pieces of "outdoor/fence", so a name alone does not pick out one prop.
    /// </summary>
    private void Put(Prop prop) => Stand(prop.Picture, prop.X, prop.Y).Add(new Sprite
    {
        Picture = scene.Stage.Pictures.Get("places/" + prop.Picture),
        Layer = prop.IsFlat ? Layer.Ground : Layer.Standing,
        Lift = prop.Lift / Thing.DrawingUnits,
        IsMirrored = prop.IsMirrored,
    });

    /// <summary>
    /// Every place in the lane is converted here and only here; a value divided beforehand would be
    /// divided twice. Depth is 0 for all.
    /// </summary>
    private SceneObject Stand(string name, float x, float y)
    {
        SceneObject thing = scene.Add(name);
        thing.Position = new Vector3(x / Thing.DrawingUnits, y / Thing.DrawingUnits, 0);
        return thing;
    }

    private sealed record Prop(string Picture, float X, float Y)
    {
        /// <summary>
        /// Raises the picture without changing Y: the chair at 640, 176 keeps the Y of the house
        /// and is lifted by 150. In drawing units too, and converted in Put.
        /// </summary>
        public float Lift { get; init; }
        public bool IsMirrored { get; init; }
        public bool IsFlat { get; init; }
    }
}
