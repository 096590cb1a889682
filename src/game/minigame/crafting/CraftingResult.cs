/*
 * Builds the result screen for success and failure alike. The constructor chooses gesture, cat
 * look, effect and title from isSuccess, and places item and cloth at the same point. Reveal then
 * only slides the cloth away, so the outcome is settled before the animation runs.
 */
using System.Numerics;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>Result screen of the crafting game: the finished item, whose cloth flies off, or a heap of parts.</summary>
internal sealed class CraftingResult : MakingResult
{
    private const float ClothSeconds = 0.3f;
    /// <summary>
    /// The icon's corner lies 32 * 4.5 = 144 before the item position, at (1076, 496), which
    /// centers a 64 unit wide icon on (1220, 640).
    /// </summary>
    private const float ItemScale = 4.5f, HalfIconSize = 32;

    private static readonly Vector2 s_itemPosition = new(1220, 640);
    private static readonly Vector2 s_clothEndPosition = new(1580, 420);

    private readonly Prop _cloth;

    /// <summary>
    /// Creates the screen. <paramref name="recipeName"/> is what the player wanted to make; after a failure, the icon shows another item.
    /// </summary>
    public CraftingResult(Stage stage, CraftingData data, Picture itemIcon, string recipeName, bool isSuccess, string remark)
    {
        PictureStore pictures = stage.Pictures;
        var figure = new MiniGameCharacter(x: 410, y: 118, scale: 0.88f, isMirrored: true);
        figure.Gesture = figure.Draw(isSuccess ? "cheer" : "shock");
        // After a failure the cloth exists too, but invisible, so Reveal can move it without
        // knowing the outcome.
        _cloth = new Prop(pictures.Get("minigames/crafting/cloth-off"), s_itemPosition.X, s_itemPosition.Y) { Opacity = isSuccess ? 1 : 0 };
        // Body and arms are separate children, so that the bench comes between them.
        Children =
        [
            Scenery.CreateRoom(data.RoomIn(GLOBAL.CurrentScene)),
            figure.Body,
            new Scenery(pictures.Get("minigames/crafting/bench")),
            figure.Arms,
            new WatchingCat(pictures, x: 616, y: 834) { Look = isSuccess ? CatLook.Happy : CatLook.Shock },
            new TitleSign(stage.Theme, recipeName),
            isSuccess
                ? new LightRays(pictures, s_itemPosition.X, s_itemPosition.Y)
                : new Prop(pictures.Get("minigames/crafting/crash"), s_itemPosition.X, y: 760, scale: 1.4f),
            new Prop(itemIcon, s_itemPosition.X - HalfIconSize * ItemScale, s_itemPosition.Y - HalfIconSize * ItemScale, ItemScale),
            _cloth,
            new ResultTitle(stage.Theme, isSuccess ? data.done : data.failed, s_itemPosition.X, baselineY: 330, isFailure: !isSuccess),
            new Remark(stage.Theme, remark, s_itemPosition.X),
        ];
    }

    /// <summary>
    /// The shift is relative to the cloth's own position: it grows from zero to (360, -220), which
    /// ends at s_clothEndPosition.
    /// </summary>
    public override void Reveal(TweenRunner tweens) =>
        tweens.Run(0, 1, ClothSeconds, progress => _cloth.Shift = (s_clothEndPosition - s_itemPosition) * progress).With(Ease.Out);
}
