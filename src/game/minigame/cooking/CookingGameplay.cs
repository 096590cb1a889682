using System.Numerics;
using audio;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>
/// Screen of the cooking game, with one or two pans. The ingredients start to slide when the player presses the start button.
/// <see cref="Main"/> is a pan with its rules, <see cref="Burner"/> adds its controls, and <see cref="CookingLayout"/> has the layout.
/// </summary>
internal sealed class CookingGameplay : ScreenPage
{
    private const double PoseSeconds = 0.3;

    private readonly CookingData _data;
    private readonly Burner[] _burners;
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
        CookingData.Kitchen kitchen = data.KitchenIn(GLOBAL.CurrentScene, layout.Burners.Length);
        _data = data;
        _onBegun = onBegun;
        _onPanEnded = onPanEnded;
        _burners = [.. layout.Burners.Select(burnerLayout => new Burner(theme, data, CreatePan(), recipe.materials, burnerLayout))];
        _ingredientPanel = new IngredientPanel(theme, recipe, _burners.Length)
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
        if (tutorialText is not null) _tutorial = new Tutorial(theme, tutorialText, layout.TutorialPosition, _burners);

        Children = [.. GetKitchenElements(kitchen), .. GetControls()];
        for (int i = 0; i < _burners.Length; i++) SubscribeToGrades(i);

        Main CreatePan() => new(setting, recipe.materials.Count, stage.Random) { IsLenient = isLenient };
    }

    public TextButton PlayButton { get; }
    public IReadOnlyList<Main> Pans => [.. _burners.Select(static burner => burner.Pan)];

    /// <summary>Whether the game still goes on in at least one pan.</summary>
    public bool IsPlaying => Array.Exists(_burners, static burner => burner.Pan.IsPlaying);

    public void PlayGameplay()
    {
        _onBegun();
        PlayButton.IsVisible = false;
        _tutorial?.Hide();
        foreach (Burner burner in _burners) burner.Pan.Play();
        GLOBAL.SoundLibrary.startCooking.PlaySound();
    }

    /// <summary>Moves the ingredients by one fixed update.</summary>
    public void Advance(float seconds)
    {
        foreach (Burner burner in _burners)
        {
            burner.Pan.Advance(seconds);
            burner.Board.SecondsSinceFixedUpdate -= seconds;
        }
    }

    /// <summary>
    /// Updates what changes every frame: the drawn positions of the ingredients, and the pose of the player character.
    /// </summary>
    public void UpdateFrame(float seconds, double now)
    {
        foreach (Burner burner in _burners)
        {
            TimingBoard board = burner.Board;
            board.SecondsSinceFixedUpdate = Math.Clamp(board.SecondsSinceFixedUpdate + seconds, 0, Stage.FixedSeconds);
        }
        if (IsPlaying) _figure.Gesture = _stirringPoses[(int)(now / PoseSeconds) % _stirringPoses.Length];
    }

    private IEnumerable<Element> GetKitchenElements(CookingData.Kitchen kitchen) =>
    [
        Scenery.CreateRoom(kitchen.room),
        _figure.Body,
        new Scenery(kitchen.counter),
        .. _burners.Select(static burner => burner.PanView),
        _figure.Arms,
        _cat,
        _ingredientPanel,
    ];

    /// <summary>Boards and buttons. The dark overlay of the tutorial lies below them, so that it darkens only the kitchen.</summary>
    private IEnumerable<Element> GetControls() =>
    [
        .. _tutorial is null ? Array.Empty<Element>() : [_tutorial.Overlay],
        .. _burners.Select(static burner => burner.Board),
        .. _burners.SelectMany(static burner => burner.GradeNotifs),
        .. _burners.Select(static burner => burner.Button),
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

    private void SubscribeToGrades(int panIndex) => _burners[panIndex].Pan.Judged += grade => OnJudged(panIndex, grade);

    private void OnJudged(int panIndex, Grade grade)
    {
        _burners[panIndex].ShowGrade(grade);
        if (grade is Grade.Fail or Grade.Again)
        {
            _data.tossAway.PlaySound();
            _cat.Look = CatLook.Shock;
            if (grade == Grade.Again) return;

            foreach (Burner burner in _burners) burner.Stop();
            _onPanEnded(false);
            return;
        }
        Main pan = _burners[panIndex].Pan;
        (grade == Grade.Perfect ? GLOBAL.SoundLibrary.perfectClick : GLOBAL.SoundLibrary.greatClick).PlaySound();
        _data.toss.PlaySound();
        _ingredientPanel.CheckOff(pan.CurrentIndex, panIndex);
        _cat.Look = grade == Grade.Perfect ? CatLook.Happy : CatLook.Up;
        if (pan.IsDone) _onPanEnded(true);
    }
}
