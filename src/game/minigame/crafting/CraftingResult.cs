using System.Numerics;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>Result screen of the crafting game: the finished item, whose cloth flies off, or a heap of parts.</summary>
internal sealed class Creation : MakingResult
{
    private const float ClothSeconds = 0.3f;
    private const float ThingScale = 4.5f;

    private static readonly Vector2 s_thing = new(1220, 640);
    private static readonly Vector2 s_clothGoal = new(1580, 420);

    private readonly Prop _cloth;

    /// <param name="stage">The running game.</param>
    /// <param name="data">Settings and texts.</param>
    /// <param name="thing">Icon of the resulting item.</param>
    /// <param name="name">Name of the item that the player wanted to make.</param>
    /// <param name="isDone">Whether the player has succeeded.</param>
    /// <param name="remark">Comment on the result.</param>
    public Creation(Stage stage, CraftingData data, Picture thing, string name, bool isDone, string remark)
    {
        PictureStore pictures = stage.Pictures;
        var figure = new MiniGameCharacter(410, 118, 0.88f, isMirrored: true);
        figure.Gesture = figure.Draw(isDone ? "cheer" : "shock");
        _cloth = new Prop(pictures.Get("minigames/crafting/cloth-off"), s_thing.X, s_thing.Y) { Opacity = isDone ? 1 : 0 };
        Children =
        [
            Scenery.Room(data.RoomIn(GLOBAL.CurrentScene)),
            figure.Body,
            new Scenery(pictures.Get("minigames/crafting/bench")),
            figure.Arms,
            new WatchingCat(pictures, 616, 834) { Look = isDone ? CatLook.Happy : CatLook.Shock },
            new userInterface.TitleSign(stage.Theme, name),
            isDone ? new LightRays(pictures, s_thing.X, s_thing.Y)
                : new Prop(pictures.Get("minigames/crafting/crash"), s_thing.X, 760, 1.4f),
            new Prop(thing, s_thing.X - 32 * ThingScale, s_thing.Y - 32 * ThingScale, ThingScale),
            _cloth,
            new ResultTitle(stage.Theme, isDone ? data.done : data.failed, s_thing.X, 330, isBad: !isDone),
            new Remark(stage.Theme, remark, s_thing.X),
        ];
    }

    public override void Uncover(TweenRunner tweens) =>
        tweens.Run(0, 1, ClothSeconds, share => _cloth.Shift = (s_clothGoal - s_thing) * share).With(Ease.Out);
}
