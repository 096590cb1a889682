using System.Numerics;
using audio;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>
/// The screen on which she cooks one dish: a pan or two, see <see cref="Hob"/>, and what belongs to them. It waits until she
/// begins. <see cref="Main"/> knows the rules, <see cref="KitchenPlan"/> where everything stands.
/// </summary>
internal sealed class CookingGameplay : ScreenPage
{
    private const double PoseSeconds = 0.3;

    private readonly CookingData _data;
    private readonly Hob[] _hobs;
    private readonly Materials _materials;
    private readonly WatchingCat _cat;
    private readonly BusyFigure _her;
    private readonly Act[] _stirring;
    private readonly Tutorial? _tutorial;
    private readonly Action _onBegun;
    private readonly Action<bool> _onReport;

    /// <param name="stage">Where it is played.</param>
    /// <param name="data">What authors say about cooking.</param>
    /// <param name="recipe">What she cooks.</param>
    /// <param name="lesson">What she has to be told first, if anything.</param>
    /// <param name="isLenient">The first thing that she misses in a pan comes round again.</param>
    /// <param name="onBegun">She has begun.</param>
    /// <param name="onReport">True when all is in one of the pans, false when she has missed.</param>
    public CookingGameplay(
        Stage stage, CookingData data, IRecipe recipe, string? lesson, bool isLenient, Action onBegun, Action<bool> onReport)
    {
        Kit kit = stage.Kit;
        KitchenPlan plan = recipe.tierRecipe >= 3 ? KitchenPlan.TwoPans : KitchenPlan.OnePan;
        CookingData.Setting setting = data.SettingFor(recipe.tierRecipe);
        CookingData.Kitchen kitchen = data.KitchenIn(GLOBAL.CurrentScene, plan.Hobs.Length);
        (_data, _onBegun, _onReport) = (data, onBegun, onReport);
        Main NewPan() => new(setting, recipe.materials.Count, stage.Chance) { IsLenient = isLenient };
        _hobs = [.. plan.Hobs.Select(place => new Hob(kit, data, NewPan(), recipe.materials, place))];
        _materials = new Materials(kit, recipe, _hobs.Length)
        {
            X = plan.Things.X - plan.ThingsAnchor.X * Materials.WidthFor(recipe.materials.Count),
            Y = plan.Things.Y,
        };
        _cat = new WatchingCat(stage.Pictures, kitchen.catX, plan.CatY, plan.CatScale) { Look = CatLook.Up };
        _her = plan.Her();
        _stirring = [_her.Draw($"{plan.Pose}-1"), _her.Draw($"{plan.Pose}-2"), _her.Draw($"{plan.Pose}-1", "senang")];
        _her.Prepare(_stirring);
        _her.Act = _stirring[^1];
        PlayButton = BeginButton(kit, plan.PlayButton);
        if (lesson is not null) _tutorial = new Tutorial(kit, lesson, plan.Lesson, _hobs);

        Children = [.. Kitchen(kitchen), .. Controls()];
        for (int i = 0; i < _hobs.Length; i++) Follow(i);
    }

    public TextButton PlayButton { get; }
    public IReadOnlyList<Main> Mains => [.. _hobs.Select(static hob => hob.Main)];

    /// <summary>She still has to watch at least one of the pans.</summary>
    public bool IsPlaying => Array.Exists(_hobs, static hob => hob.Main.IsPlaying);

    public void PlayGameplay()
    {
        _onBegun();
        PlayButton.IsVisible = false;
        _tutorial?.End();
        foreach (Hob hob in _hobs) hob.Main.Play();
        GLOBAL.SoundLibrary.startCooking.PlaySound();
    }

    /// <summary>Lets everything slide on, as far as it gets in a fixed step.</summary>
    public void Advance(float seconds)
    {
        foreach (Hob hob in _hobs)
        {
            hob.Main.Advance(seconds);
            hob.Board.SinceStep -= seconds;
        }
    }

    /// <summary>Shows where everything is in this frame.</summary>
    public void Show(float seconds, double now)
    {
        foreach (Hob hob in _hobs) hob.Board.SinceStep = Math.Clamp(hob.Board.SinceStep + seconds, 0, Stage.FixedSeconds);
        if (IsPlaying) _her.Act = _stirring[(int)(now / PoseSeconds) % 2];
    }

    private IEnumerable<Element> Kitchen(CookingData.Kitchen kitchen) =>
    [
        Scenery.Room(kitchen.room),
        _her.Body,
        new Scenery(kitchen.counter),
        .. _hobs.Select(static hob => hob.Pan),
        _her.Arms,
        _cat,
        _materials,
    ];

    /// <summary>What she has to watch and to press. A lesson leaves it in the light.</summary>
    private IEnumerable<Element> Controls() =>
    [
        .. _tutorial is null ? Array.Empty<Element>() : [_tutorial.Shade],
        .. _hobs.Select(static hob => hob.Board),
        .. _hobs.SelectMany(static hob => hob.Words),
        .. _hobs.Select(static hob => hob.Button),
        PlayButton,
        .. _tutorial is null ? Array.Empty<Element>() : [_tutorial],
    ];

    private TextButton BeginButton(Kit kit, Vector2 place) => new(kit, _data.play, isMain: true)
    {
        Name = "play",
        X = place.X,
        Y = place.Y,
        Width = 400,
        Height = 124,
        Shortcut = Key.Space,
        Clicked = PlayGameplay,
    };

    private void Follow(int i) => _hobs[i].Main.Judged += grade => OnJudged(i, grade);

    private void OnJudged(int i, Grade grade)
    {
        _hobs[i].Show(grade);
        if (grade == Grade.Fail)
        {
            foreach (Hob hob in _hobs) hob.Stop();
            _data.tossAway.PlaySound();
            _cat.Look = CatLook.Shock;
            _onReport(false);
            return;
        }
        if (grade == Grade.Again)
        {
            _data.tossAway.PlaySound();
            _cat.Look = CatLook.Shock;
            return;
        }

        Main main = _hobs[i].Main;
        (grade == Grade.Perfect ? GLOBAL.SoundLibrary.perfectClick : GLOBAL.SoundLibrary.greatClick).PlaySound();
        _data.toss.PlaySound();
        _materials.Tick(main.CurrentIndex, i);
        _cat.Look = grade == Grade.Perfect ? CatLook.Happy : CatLook.Up;
        if (main.IsDone) _onReport(true);
    }
}
