using System.Numerics;
using audio;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>
/// Screen of the cooking game, with one or two pans. The ingredients start to slide when the player presses the start button.
/// <see cref="Main"/> is a pan with its rules, <see cref="PanControls"/> adds what the player sees and presses, and
/// <see cref="CookingLayout"/> has the layout.
/// </summary>
internal sealed class CookingGameplay : ScreenPage
{
    private const double PoseSeconds = 0.3;

    private readonly CookingData _data;
    private readonly PanControls[] _panControls;
    private readonly IngredientPanel _ingredientPanel;
    private readonly WatchingCat _cat;
    private readonly MiniGameCharacter _figure;
    private readonly GesturePictures[] _stirringPoses;
    private readonly Tutorial? _tutorial;
    private readonly Action _onBegun;
    private readonly Action<bool> _onPanEnded;

    /// <param name="stage">Provides the theme, pictures and random numbers.</param>
    /// <param name="data">Settings and texts of the game.</param>
    /// <param name="recipe">The dish and its ingredients.</param>
    /// <param name="tutorialText">Text to show until the player starts, or null.</param>
    /// <param name="isLenient">Whether the first miss in each pan is forgiven.</param>
    /// <param name="onBegun">Called when the player starts.</param>
    /// <param name="onPanEnded">Called with true when a pan is complete, with false after a miss.</param>
    public CookingGameplay(
        Stage stage, CookingData data, IRecipe recipe, string? tutorialText, bool isLenient, Action onBegun, Action<bool> onPanEnded)
    {
        UITheme theme = stage.Theme;
        CookingLayout layout = recipe.tierRecipe >= 3 ? CookingLayout.TwoPans : CookingLayout.OnePan;
        CookingData.Setting setting = data.SettingFor(recipe.tierRecipe);
        CookingData.Kitchen kitchen = data.KitchenIn(GLOBAL.CurrentScene, layout.Pans.Length);
        _data = data;
        _onBegun = onBegun;
        _onPanEnded = onPanEnded;
        _panControls = [.. layout.Pans.Select(panLayout => new PanControls(theme, data, CreatePan(), recipe.materials, panLayout))];
        _ingredientPanel = new IngredientPanel(theme, recipe, _panControls.Length)
        {
            X = layout.IngredientsPosition.X - layout.IngredientsAnchor.X * IngredientPanel.WidthFor(recipe.materials.Count),
            Y = layout.IngredientsPosition.Y,
        };
        _cat = new WatchingCat(stage.Pictures, kitchen.catX, layout.CatY, layout.CatScale) { Look = CatLook.Up };
        _figure = layout.CreateFigure();
        _stirringPoses = [_figure.Draw($"{layout.GesturePrefix}-1"), _figure.Draw($"{layout.GesturePrefix}-2")];
        GesturePictures waitingPose = _figure.Draw($"{layout.GesturePrefix}-1", "senang");
        _figure.Prepare([.. _stirringPoses, waitingPose]);
        _figure.Gesture = waitingPose;
        PlayButton = CreatePlayButton(theme, layout.PlayButtonPosition);
        if (tutorialText is not null) _tutorial = new Tutorial(theme, tutorialText, layout.TutorialPosition, _panControls);

        Children = [.. GetKitchenElements(kitchen), .. GetControls()];
        for (int i = 0; i < _panControls.Length; i++) SubscribeToGrades(i);

        Main CreatePan() => new(setting, recipe.materials.Count, stage.Random) { IsLenient = isLenient };
    }

    public TextButton PlayButton { get; }
    public IReadOnlyList<Main> Pans => [.. _panControls.Select(static controls => controls.Pan)];

    /// <summary>Whether the game still goes on in at least one pan.</summary>
    public bool IsPlaying => Array.Exists(_panControls, static controls => controls.Pan.IsPlaying);

    public void PlayGameplay()
    {
        _onBegun();
        PlayButton.IsVisible = false;
        _tutorial?.Hide();
        foreach (PanControls controls in _panControls) controls.Pan.Play();
        GLOBAL.SoundLibrary.startCooking.PlaySound();
    }

    /// <summary>Moves the ingredients by one fixed update.</summary>
    public void Advance(float seconds)
    {
        foreach (PanControls controls in _panControls)
        {
            controls.Pan.Advance(seconds);
            controls.Board.SecondsSinceFixedUpdate -= seconds;
        }
    }

    /// <summary>
    /// Updates what changes every frame: the drawn positions of the ingredients, and the pose of the player character.
    /// </summary>
    public void UpdateFrame(float seconds, double now)
    {
        foreach (PanControls controls in _panControls)
        {
            TimingBoard board = controls.Board;
            board.SecondsSinceFixedUpdate = Math.Clamp(board.SecondsSinceFixedUpdate + seconds, 0, Stage.FixedSeconds);
        }
        if (IsPlaying) _figure.Gesture = _stirringPoses[(int)(now / PoseSeconds) % _stirringPoses.Length];
    }

    private IEnumerable<Element> GetKitchenElements(CookingData.Kitchen kitchen) =>
    [
        Scenery.CreateRoom(kitchen.room),
        _figure.Body,
        new Scenery(kitchen.counter),
        .. _panControls.Select(static controls => controls.PanView),
        _figure.Arms,
        _cat,
        _ingredientPanel,
    ];

    /// <summary>Boards and buttons. The dark overlay of the tutorial lies below them, so that it darkens only the kitchen.</summary>
    private IEnumerable<Element> GetControls() =>
    [
        .. _tutorial is null ? Array.Empty<Element>() : [_tutorial.Overlay],
        .. _panControls.Select(static controls => controls.Board),
        .. _panControls.SelectMany(static controls => controls.GradeNotifs),
        .. _panControls.Select(static controls => controls.Button),
        PlayButton,
        .. _tutorial is null ? Array.Empty<Element>() : [_tutorial],
    ];

    private TextButton CreatePlayButton(UITheme theme, Vector2 position) => new(theme, _data.play, isMain: true)
    {
        Name = "play",
        X = position.X,
        Y = position.Y,
        Width = 400,
        Height = 124,
        Shortcut = Key.Space,
        Clicked = PlayGameplay,
    };

    private void SubscribeToGrades(int panIndex) => _panControls[panIndex].Pan.Judged += grade => OnJudged(panIndex, grade);

    private void OnJudged(int panIndex, Grade grade)
    {
        _panControls[panIndex].ShowGrade(grade);
        if (grade is Grade.Fail or Grade.Forgiven)
        {
            _data.tossAway.PlaySound();
            _cat.Look = CatLook.Shock;
            if (grade == Grade.Forgiven) return;

            foreach (PanControls controls in _panControls) controls.Stop();
            _onPanEnded(false);
            return;
        }
        Main pan = _panControls[panIndex].Pan;
        (grade == Grade.Perfect ? GLOBAL.SoundLibrary.perfectClick : GLOBAL.SoundLibrary.greatClick).PlaySound();
        _data.toss.PlaySound();
        _ingredientPanel.CheckOff(pan.CurrentIndex, panIndex);
        _cat.Look = grade == Grade.Perfect ? CatLook.Happy : CatLook.Up;
        if (pan.IsDone) _onPanEnded(true);
    }
}
