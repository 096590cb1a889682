using System.Numerics;
using audio;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>
/// The screen on which she cooks one dish: a pan or two, the boards over them, and what belongs to them. It waits until she
/// begins. <see cref="Main"/> knows the rules.
/// </summary>
internal sealed class CookingGameplay : Element
{
    private static readonly Spot[] s_onePan = [new(new(1120, 798), 1, new(684, 52), 1, 1579, Key.Space)];
    private static readonly Spot[] s_twoPans =
    [
        new(new(430, 798), 0.88f, new(36, 44), 0.75f, 36, Key.F),
        new(new(1490, 798), 0.88f, new(984, 44), 0.75f, 1636, Key.J),
    ];

    private const double PoseSeconds = 0.3;
    private const float WordGap = 80;

    private readonly CookingData _data;
    private readonly Piece[] _things;
    private readonly Main[] _mains;
    private readonly Board[] _boards;
    private readonly Pan[] _pans;
    private readonly Dictionary<Grade, Notif>[] _notifs;
    private readonly Materials _materials;
    private readonly WatchingCat _cat;
    private readonly BusyFigure _her;
    private readonly Act[] _stirring;
    private readonly Element _inputParent;
    private readonly Tutorial? _tutorial;
    private readonly Action<bool> _onReport;

    /// <param name="stage">Where it is played.</param>
    /// <param name="data">What authors say about cooking.</param>
    /// <param name="recipe">What she cooks.</param>
    /// <param name="lesson">What she has to be told first, if anything.</param>
    /// <param name="onReport">True when all is in one of the pans, false when she has missed.</param>
    public CookingGameplay(Stage stage, CookingData data, IRecipe recipe, string? lesson, Action<bool> onReport)
    {
        PictureStore pictures = stage.Pictures;
        Kit kit = stage.Kit;
        Spot[] spots = recipe.tierRecipe >= 3 ? s_twoPans : s_onePan;
        CookingData.Kitchen kitchen = data.KitchenIn(GLOBAL.CurrentScene, spots.Length);
        (_data, _onReport) = (data, onReport);
        _things = [.. recipe.materials.Select(static thing => (Piece)thing.icon)];
        _mains = [.. spots.Select(_ => new Main(data.SettingFor(recipe.tierRecipe), _things.Length, stage.Chance))];
        _boards = [.. spots.Select((spot, i) => new Board(pictures, _mains[i], _things, spot.Board, spot.BoardScale))];
        _pans = [.. spots.Select((spot, i) => new Pan(pictures, spot.Pan, spot.Scale, isMirrored: i < spots.Length - 1))];
        _notifs = [.. spots.Select(_ => NotifsOf(kit))];
        _materials = new Materials(kit, recipe, spots.Length)
        {
            X = spots.Length == 1 ? 36 : 984 - Materials.WidthFor(_things.Length) / 2,
            Y = spots.Length == 1 ? 826 : 846,
        };
        _cat = new WatchingCat(pictures, kitchen.catX, spots.Length == 1 ? 850 : 860, spots.Length == 1 ? 1 : 0.84f) { Look = CatLook.Up };
        _her = spots.Length == 1 ? new BusyFigure(450, 104, 0.92f, isMirrored: true) : new BusyFigure(960, 206, 0.8f);
        string pose = spots.Length == 1 ? "cook" : "two-pans";
        _stirring = [_her.Draw($"{pose}-1"), _her.Draw($"{pose}-2"), _her.Draw($"{pose}-1", "senang")];
        _her.Prepare(_stirring);
        _her.Act = _stirring[^1];
        _inputParent = new Element { Width = 1920, Height = 1080, Children = [.. spots.Select((spot, i) => InputButton(kit, spot, i))] };
        PlayButton = new TextButton(kit, data.play, isMain: true)
        {
            Name = "play",
            X = spots.Length == 1 ? 920 : 760,
            Y = spots.Length == 1 ? 520 : 560,
            Width = 400,
            Height = 124,
            Shortcut = Key.Space,
            Clicked = PlayGameplay,
        };

        if (lesson is not null)
        {
            _tutorial = new Tutorial(kit, lesson, spots.Length == 1 ? new(1400, 300) : new(60, 300),
                above: _boards.Select(static board => board.Goal),
                below: spots.Select(static spot => new Vector2(spot.ButtonX + 124, 796)));
        }

        (Width, Height, Anchor, Align) = (1920, 1080, Anchor.Middle, Anchor.TopLeft);
        Children =
        [
            new Scenery(kitchen.room, isBlurred: true), _her.Body, new Scenery(kitchen.counter),
            .. _pans, _her.Arms, _cat, _materials,
            .. _tutorial is null ? Array.Empty<Element>() : [_tutorial.Shade],
            .. _boards, .. _notifs.SelectMany(static notifs => notifs.Values), _inputParent, PlayButton,
            .. _tutorial is null ? Array.Empty<Element>() : [_tutorial],
        ];
        for (int i = 0; i < _mains.Length; i++) Follow(i);
    }

    public TextButton PlayButton { get; }
    public IReadOnlyList<Main> Mains => _mains;

    /// <summary>She still has to watch at least one of the pans.</summary>
    public bool IsPlaying => Array.Exists(_mains, static main => main.IsPlaying);

    public void PlayGameplay()
    {
        PlayButton.IsVisible = false;
        _tutorial?.End();
        foreach (Main main in _mains) main.Play();
        GLOBAL.SoundLibrary.startCooking.PlaySound();
    }

    /// <summary>Lets everything slide on, as far as it gets in a fixed step.</summary>
    public void Advance(float seconds)
    {
        for (int i = 0; i < _mains.Length; i++)
        {
            _mains[i].Advance(seconds);
            _boards[i].SinceStep -= seconds;
        }
    }

    /// <summary>Shows where everything is in this frame.</summary>
    public void Show(float seconds, double now)
    {
        foreach (Board board in _boards) board.SinceStep = Math.Clamp(board.SinceStep + seconds, 0, Stage.FixedSeconds);
        if (IsPlaying) _her.Act = _stirring[(int)(now / PoseSeconds) % 2];
    }

    private void Follow(int i) => _mains[i].Judged += grade => OnJudged(i, grade);

    private void OnJudged(int i, Grade grade)
    {
        Main main = _mains[i];
        Piece thing = _things[main.CurrentIndex];
        Vector2 place = _boards[i].Thing;
        _notifs[i][grade].Show(new Vector2(place.X, _boards[i].Bottom + WordGap));
        if (grade == Grade.Fail)
        {
            foreach (Main other in _mains) other.Stop();
            _inputParent.IsVisible = false;
            _pans[i].Miss(thing, place);
            _data.tossAway.PlaySound();
            _cat.Look = CatLook.Shock;
            _onReport(false);
            return;
        }

        (grade == Grade.Perfect ? GLOBAL.SoundLibrary.perfectClick : GLOBAL.SoundLibrary.greatClick).PlaySound();
        _data.toss.PlaySound();
        _materials.Tick(main.CurrentIndex, i);
        _pans[i].Catch(thing, place, main.Share);
        _cat.Look = grade == Grade.Perfect ? CatLook.Happy : CatLook.Up;
        if (main.IsDone) _onReport(true);
    }

    private DropButton InputButton(Kit kit, Spot spot, int i) =>
        new(kit, _data.drop, spot.Key == Key.Space ? _data.space : $"{spot.Key}", _mains[i].Drop)
        {
            Name = $"pan{i}",
            X = spot.ButtonX,
            Y = 796,
            Shortcut = spot.Key,
            Sound = ButtonSound.None,
        };

    private Dictionary<Grade, Notif> NotifsOf(Kit kit) => Enum.GetValues<Grade>().ToDictionary(
        static grade => grade,
        grade => new Notif(kit, _data.grades[grade], $"grade{grade}",
            grade == Grade.Perfect ? kit.Stage.Pictures.Get("minigames/cooking/stars") : null));

    /// <summary>Where a pan stands, with its board and its button.</summary>
    private sealed record Spot(Vector2 Pan, float Scale, Vector2 Board, float BoardScale, float ButtonX, Key Key);
}
