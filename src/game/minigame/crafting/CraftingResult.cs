using System.Numerics;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>Result screen of the crafting game: the finished item, whose cloth flies off, or a heap of parts.</summary>
internal sealed class CraftingResult : MakingResult
{
    private const float ClothSeconds = 0.3f;
    private const float ItemScale = 4.5f;

    private static readonly Vector2 s_itemPosition = new(1220, 640);
    private static readonly Vector2 s_clothEndPosition = new(1580, 420);

    private readonly Prop _cloth;

    /// <param name="stage">The running game.</param>
    /// <param name="data">Settings and texts.</param>
    /// <param name="itemIcon">Icon of the resulting item.</param>
    /// <param name="name">Name of the item that the player wanted to make.</param>
    /// <param name="isSuccess">Whether the player has succeeded.</param>
    /// <param name="remark">Comment on the result.</param>
    public CraftingResult(Stage stage, CraftingData data, Picture itemIcon, string name, bool isSuccess, string remark)
    {
        PictureStore pictures = stage.Pictures;
        var figure = new MiniGameCharacter(410, 118, 0.88f, isMirrored: true);
        figure.Gesture = figure.Draw(isSuccess ? "cheer" : "shock");
        _cloth = new Prop(pictures.Get("minigames/crafting/cloth-off"), s_itemPosition.X, s_itemPosition.Y) { Opacity = isSuccess ? 1 : 0 };
        Children =
        [
            Scenery.CreateRoom(data.RoomIn(GLOBAL.CurrentScene)),
            figure.Body,
            new Scenery(pictures.Get("minigames/crafting/bench")),
            figure.Arms,
            new WatchingCat(pictures, 616, 834) { Look = isSuccess ? CatLook.Happy : CatLook.Shock },
            new userInterface.TitleSign(stage.Theme, name),
            isSuccess ? new LightRays(pictures, s_itemPosition.X, s_itemPosition.Y)
                : new Prop(pictures.Get("minigames/crafting/crash"), s_itemPosition.X, 760, 1.4f),
            new Prop(itemIcon, s_itemPosition.X - 32 * ItemScale, s_itemPosition.Y - 32 * ItemScale, ItemScale),
            _cloth,
            new ResultTitle(stage.Theme, isSuccess ? data.done : data.failed, s_itemPosition.X, 330, isFailure: !isSuccess),
            new Remark(stage.Theme, remark, s_itemPosition.X),
        ];
    }

    public override void Reveal(TweenRunner tweens) =>
        tweens.Run(0, 1, ClothSeconds, progress => _cloth.Shift = (s_clothEndPosition - s_itemPosition) * progress).With(Ease.Out);
}
