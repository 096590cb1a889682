using System.Numerics;
using audio;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>
/// Screen of the cooking game, with one or two pans. The ingredients start to slide when the player presses the start button.
/// <see cref="Hob"/> combines a pan with its controls, <see cref="Main"/> has the rules, <see cref="KitchenPlan"/> the layout.
/// </summary>
internal sealed class CookingGameplay : ScreenPage
{
    private const double PoseSeconds = 0.3;

    private readonly CookingData _data;
    private readonly Hob[] _hobs;
    private readonly Materials _materials;
    private readonly WatchingCat _cat;
    private readonly MiniGameCharacter _figure;
    private readonly GesturePictures[] _stirring;
    private readonly Tutorial? _tutorial;
    private readonly Action _onBegun;
    private readonly Action<bool> _onReport;

    /// <param name="stage">The running game.</param>
    /// <param name="data">Settings and texts.</param>
    /// <param name="recipe">The dish and its ingredients.</param>
    /// <param name="lesson">Text of the tutorial, or null.</param>
    /// <param name="isLenient">Whether the first miss in each pan is forgiven.</param>
    /// <param name="onBegun">Called when the player starts.</param>
    /// <param name="onReport">Called with true when a pan is complete, with false after a miss.</param>
    public CookingGameplay(
        Stage stage, CookingData data, IRecipe recipe, string? lesson, bool isLenient, Action onBegun, Action<bool> onReport)
    {
        UITheme theme = stage.Theme;
        KitchenPlan plan = recipe.tierRecipe >= 3 ? KitchenPlan.TwoPans : KitchenPlan.OnePan;
        CookingData.Setting setting = data.SettingFor(recipe.tierRecipe);
        CookingData.Kitchen kitchen = data.KitchenIn(GLOBAL.CurrentScene, plan.Hobs.Length);
        (_data, _onBegun, _onReport) = (data, onBegun, onReport);
        Main NewPan() => new(setting, recipe.materials.Count, stage.Random) { IsLenient = isLenient };
        _hobs = [.. plan.Hobs.Select(place => new Hob(theme, data, NewPan(), recipe.materials, place))];
        _materials = new Materials(theme, recipe, _hobs.Length)
        {
            X = plan.Things.X - plan.ThingsAnchor.X * Materials.WidthFor(recipe.materials.Count),
            Y = plan.Things.Y,
        };
        _cat = new WatchingCat(stage.Pictures, kitchen.catX, plan.CatY, plan.CatScale) { Look = CatLook.Up };
        _figure = plan.Her();
        _stirring = [_figure.Draw($"{plan.Pose}-1"), _figure.Draw($"{plan.Pose}-2"), _figure.Draw($"{plan.Pose}-1", "senang")];
        _figure.Prepare(_stirring);
        _figure.Gesture = _stirring[^1];
        PlayButton = BeginButton(theme, plan.PlayButton);
        if (lesson is not null) _tutorial = new Tutorial(theme, lesson, plan.Lesson, _hobs);

        Children = [.. Kitchen(kitchen), .. Controls()];
        for (int i = 0; i < _hobs.Length; i++) Follow(i);
    }

    public TextButton PlayButton { get; }
    public IReadOnlyList<Main> Mains => [.. _hobs.Select(static hob => hob.Main)];

    /// <summary>Whether the game still goes on in at least one pan.</summary>
    public bool IsPlaying => Array.Exists(_hobs, static hob => hob.Main.IsPlaying);

    public void PlayGameplay()
    {
        _onBegun();
        PlayButton.IsVisible = false;
        _tutorial?.End();
        foreach (Hob hob in _hobs) hob.Main.Play();
        GLOBAL.SoundLibrary.startCooking.PlaySound();
    }

    /// <summary>Moves the ingredients by one fixed update.</summary>
    public void Advance(float seconds)
    {
        foreach (Hob hob in _hobs)
        {
            hob.Main.Advance(seconds);
            hob.Board.SinceStep -= seconds;
        }
    }

    /// <summary>
    /// Updates what changes every frame: the drawn positions of the ingredients, and the pose of the player character.
    /// </summary>
    public void Show(float seconds, double now)
    {
        foreach (Hob hob in _hobs) hob.Board.SinceStep = Math.Clamp(hob.Board.SinceStep + seconds, 0, Stage.FixedSeconds);
        if (IsPlaying) _figure.Gesture = _stirring[(int)(now / PoseSeconds) % 2];
    }

    private IEnumerable<Element> Kitchen(CookingData.Kitchen kitchen) =>
    [
        Scenery.Room(kitchen.room),
        _figure.Body,
        new Scenery(kitchen.counter),
        .. _hobs.Select(static hob => hob.Pan),
        _figure.Arms,
        _cat,
        _materials,
    ];

    /// <summary>Boards and buttons. The dark overlay of the tutorial lies below them, so that it darkens only the kitchen.</summary>
    private IEnumerable<Element> Controls() =>
    [
        .. _tutorial is null ? Array.Empty<Element>() : [_tutorial.Shade],
        .. _hobs.Select(static hob => hob.Board),
        .. _hobs.SelectMany(static hob => hob.Words),
        .. _hobs.Select(static hob => hob.Button),
        PlayButton,
        .. _tutorial is null ? Array.Empty<Element>() : [_tutorial],
    ];

    private TextButton BeginButton(UITheme theme, Vector2 place) => new(theme, _data.play, isMain: true)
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
