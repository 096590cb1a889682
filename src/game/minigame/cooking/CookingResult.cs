/*
 * Builds the whole result screen in the constructor, where isSuccess picks the gesture, the light
 * rays, the cover or the smoke, the cat's look and the title. Reveal then only moves and fades
 * parts that already exist. Cover and smoke are both created and animated whatever the outcome, so
 * Reveal needs no record of it; the one left out of Children just doesn't show. Plate, dish,
 * cover, smoke and rays are placed relative to s_platePosition.
 */
using System.Numerics;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>Result screen of the cooking game: the dish on a plate, whose cover flies off, or a spoiled one that smokes.</summary>
internal sealed class CookingResult : MakingResult
{
    private const float CoverSeconds = 0.3f;
    private const float CoverAngle = 24;
    private const float SmokeSeconds = 1.6f, SmokeRise = 30;
    private const float ItemScale = 4.4f;

    // Point of an item's icon that stands on the plate.
    private const float IconCenterX = 32, IconBottom = 58;

    private static readonly Vector2 s_platePosition = new(960, 866);
    private static readonly Vector2 s_coverEndPosition = new(1360, 560);

    // Only one of the two is visible: the cover after a success, the smoke after a failure.
    private readonly Prop _cover;
    private readonly Prop _smoke;

    public CookingResult(Stage stage, CookingData data, Picture itemIcon, bool isSuccess, string remark)
    {
        CookingData.Kitchen kitchen = data.KitchenIn(GLOBAL.CurrentScene, pans: 1);
        var figure = new MiniGameCharacter(x: 960, y: 150, scale: 0.92f, isMirrored: true);
        figure.Gesture = figure.Draw(isSuccess ? "cheer" : "shock");
        _cover = CreatePart("minigames/cooking/cover", s_platePosition - new Vector2(0, 16));
        _smoke = CreatePart("minigames/cooking/smoke", s_platePosition - new Vector2(0, 150), 0.85f);
        // Later children cover earlier ones: the counter hides the lower body, the cover hides the
        // dish until Reveal, and the arms come in front of both.
        Children =
        [
            Scenery.CreateRoom(kitchen.room),
            figure.Body,
            new Scenery(kitchen.counter),
            .. isSuccess ? [new LightRays(stage.Pictures, s_platePosition.X, s_platePosition.Y - 140, 0.95f)] : Array.Empty<Element>(),
            CreatePart("minigames/cooking/plate", s_platePosition, 1.5f),
            new Prop(itemIcon, s_platePosition.X - IconCenterX * ItemScale, s_platePosition.Y - IconBottom * ItemScale, ItemScale),
            isSuccess ? _cover : _smoke,
            figure.Arms,
            new WatchingCat(stage.Pictures, kitchen.catX, y: 850) { Look = isSuccess ? CatLook.Happy : CatLook.Shock },
            new ResultTitle(stage.Theme, isSuccess ? data.done : data.failed, centerX: 400, baselineY: 330, isFailure: !isSuccess),
            new Remark(stage.Theme, remark, s_platePosition.X),
        ];

        Prop CreatePart(string name, Vector2 position, float scale = 1) => new(stage.Pictures.Get(name), position.X, position.Y, scale);
    }

    public override void Reveal(TweenRunner tweens)
    {
        tweens.Run(0, 1, CoverSeconds, progress =>
        {
            // Shift is added to the cover's own position, so it grows from (0, 0) to (400, -306).
            // The cover starts 16 above the plate position and therefore ends at (1360, 544).
            _cover.Shift = (s_coverEndPosition - s_platePosition) * progress;
            _cover.Angle = CoverAngle * progress;
        }).With(Ease.Out);
        tweens.Run(0, 1, SmokeSeconds, progress =>
        {
            _smoke.Shift = new Vector2(0, -SmokeRise * progress);
            // Ends at 0.5, so the smoke stays half visible.
            _smoke.Opacity = 1 - progress / 2;
        });
    }
}
