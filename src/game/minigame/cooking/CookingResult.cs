using System.Numerics;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>Result screen of the cooking game: the dish on a plate, whose cover flies off, or a spoiled one that smokes.</summary>
internal sealed class Dish : MakingResult
{
    private const float CoverSeconds = 0.3f;
    private const float CoverAngle = 24;
    private const float SmokeSeconds = 1.6f;
    private const float ThingScale = 4.4f;

    private static readonly Vector2 s_plate = new(960, 866);
    private static readonly Vector2 s_coverGoal = new(1360, 560);

    private readonly Prop _cover;
    private readonly Prop _smoke;

    /// <param name="stage">The running game.</param>
    /// <param name="data">Settings and texts.</param>
    /// <param name="thing">Icon of the resulting item.</param>
    /// <param name="isDone">Whether the dish has succeeded.</param>
    /// <param name="remark">Comment on the result.</param>
    public Dish(Stage stage, CookingData data, Picture thing, bool isDone, string remark)
    {
        Prop Part(string name, Vector2 place, float scale = 1) => new(stage.Pictures.Get(name), place.X, place.Y, scale);
        CookingData.Kitchen kitchen = data.KitchenIn(GLOBAL.CurrentScene, pans: 1);
        var figure = new MiniGameCharacter(960, 150, 0.92f, isMirrored: true);
        figure.Gesture = figure.Draw(isDone ? "cheer" : "shock");
        _cover = Part("minigames/cooking/cover", s_plate - new Vector2(0, 16));
        _smoke = Part("minigames/cooking/smoke", s_plate - new Vector2(0, 150), 0.85f);
        Children =
        [
            Scenery.Room(kitchen.room),
            figure.Body,
            new Scenery(kitchen.counter),
            .. isDone ? [new LightRays(stage.Pictures, s_plate.X, s_plate.Y - 140, 0.95f)] : Array.Empty<Element>(),
            Part("minigames/cooking/plate", s_plate, 1.5f),
            new Prop(thing, s_plate.X - 32 * ThingScale, s_plate.Y - 58 * ThingScale, ThingScale),
            isDone ? _cover : _smoke,
            figure.Arms,
            new WatchingCat(stage.Pictures, kitchen.catX, 850) { Look = isDone ? CatLook.Happy : CatLook.Shock },
            new ResultTitle(stage.Theme, isDone ? data.done : data.failed, 400, 330, isBad: !isDone),
            new Remark(stage.Theme, remark, s_plate.X),
        ];
    }

    public override void Uncover(TweenRunner tweens)
    {
        tweens.Run(0, 1, CoverSeconds, share =>
        {
            _cover.Shift = (s_coverGoal - s_plate) * share;
            _cover.Angle = CoverAngle * share;
        }).With(Ease.Out);
        tweens.Run(0, 1, SmokeSeconds, share => (_smoke.Shift, _smoke.Opacity) = (new Vector2(0, -30 * share), 1 - share / 2));
    }
}
