using System.Collections;
using System.Numerics;
using time;
using userInterface;

namespace minigame;

/// <summary>
/// Scenery of the fishing game: the player character on the pier, the float, and the shadow of the fish, which moves with the
/// fish on the bar.
/// </summary>
internal sealed class FishingWater : Element
{
    private const string Folder = "minigames/fishing/";

    // Upper edge of the water in the background where it is highest.
    private const float Horizon = 490;

    private const float BoatSeconds = 3, BoatRise = 4;
    private const float RippleSeconds = 1.2f, SmallestRipple = 0.4f, LargestRipple = 1.5f;
    private const float BobSeconds = 1.6f, BobHeight = 4;
    private const float FootSeconds = 0.9f;

    // Keeps the pulling pose through short key presses, which would make the figure flicker.
    private const double ShortestPull = 0.25;

    // How the float moves while the player pulls.
    private const float PulledDown = 10, PulledAngle = -12;
    private const float Sag = 60;

    private const float ShadowLeft = 1040, ShadowRight = 1300, ShadowY = 870, SmallestShadow = 0.9f, LargestShadow = 1.2f;

    // Fraction of the bar that the fish has to swim back before its shadow turns round.
    private const float TurnWay = 0.03f;

    private const float FrameSeconds = 0.09f;
    private const int Splashes = 4;
    private const float FlySeconds = 0.35f, ThingScale = 3.2f;

    private static readonly Vector2 s_float = new(1140, 784), s_knot = new(0, -50), s_landing = new(1140, 500);

    private readonly TweenRunner _tweens;
    private readonly UITheme _theme;
    private readonly Prop _boat;
    private readonly Prop _shadow;
    private readonly Prop _ripple;
    private readonly Prop _splash;
    private readonly UIPicture[] _splashes;
    private readonly Prop _pail;
    private readonly Prop _float;
    private readonly WatchingCat _cat;
    private readonly FishingLine _line;
    private readonly MiniGameCharacter _figure = new(560, 251, 0.66f, isMirrored: true);
    private readonly GesturePictures[] _waiting;
    private readonly GesturePictures[] _pulling;
    private readonly GesturePictures _glad;
    private readonly GesturePictures _sad;
    private float _turnedAt;
    private double _pullsUntil;

    public FishingWater(UITheme theme, FishListContainer water, int rodQuality)
    {
        _theme = theme;
        _tweens = theme.Stage.Tweens;
        bool hasNeighbour = water.neighbour is not null && Time.Now.IsAtOrAfter(water.from) && Time.Now.IsBefore(water.until);
        _boat = new Prop(hasNeighbour ? water.neighbour : null, 1376, 560);
        _shadow = Put("shadow", 0, ShadowY);
        _ripple = Put("ripple", s_float.X, s_float.Y);
        _splash = new Prop(null, 1140, 782, 0.7f);
        _splashes = [.. Enumerable.Range(1, Splashes).Select(i => new UIPicture(PictureOf($"splash-{i}")))];
        _pail = Put("pail", 300, 792);
        _float = Put("float", s_float.X, s_float.Y);
        _cat = new WatchingCat(theme.Stage.Pictures, 742, 796, 0.78f) { Look = CatLook.Right };
        _line = new FishingLine(theme);
        _waiting = [Draw("fishing-wait", 1), Draw("fishing-wait", 2)];
        _pulling = [Draw("fishing-pull", 1), Draw("fishing-pull", 2)];
        (_glad, _sad) = (Draw("fishing-catch", 1), Draw("fishing-lost", 1));
        IsTouchable = false;
        var view = new Element { Children = [.. water.Look().Select(static view => new Scenery(view.Picture) { Tint = view.Light })] };
        Rainfall splashes = Rainfall.Splashes(theme.Stage.Pictures);
        (splashes.X, splashes.Y, splashes.Width, splashes.Height) = (-960, Horizon, 2 * 1920, 1440 - Horizon); // fills windows of any shape
        view.Add(splashes);
        Children = [view, _boat, _shadow, _ripple, _pail, _cat, _figure.Body, _figure.Arms, _splash, _float, _line];

        GesturePictures Draw(string gesture, int foot) => _figure.Draw(gesture, rod: rodQuality, foot: foot);
    }

    /// <summary>Renders the pictures of all poses in advance.</summary>
    public void Prepare() => _figure.Prepare([.. _waiting, .. _pulling, _glad, _sad]);

    /// <summary>Updates the scenery. Called every frame until the catch is landed or has escaped.</summary>
    public void Follow(FishingBar bar, bool isPulling, double now)
    {
        if (isPulling) _pullsUntil = now + ShortestPull;
        isPulling = now < _pullsUntil;
        _figure.Gesture = (isPulling ? _pulling : _waiting)[(int)(now / FootSeconds % 2)];
        _boat.Shift = new Vector2(0, BoatRise * Wave(now, BoatSeconds));
        _splash.Source = bar.IsInside ? _splashes[0] : null;
        Swim(bar.FishPosition);
        float age = (float)(now / RippleSeconds % 1);
        _ripple.Scale = new Vector2(SmallestRipple + (LargestRipple - SmallestRipple) * age);
        _ripple.Opacity = 1 - age;
        _float.Shift = new Vector2(0, isPulling ? PulledDown : BobHeight * Wave(now, BobSeconds));
        _float.Angle = isPulling ? PulledAngle : 0;
        _line.Hang(_figure.Gesture.Gesture.rodTip, s_float + s_knot + _float.Shift, isPulling ? 0 : Sag);
    }

    /// <summary>Shows the catch leaping out of the water.</summary>
    public IEnumerator Land(Catch thing)
    {
        _figure.Gesture = _glad;
        _cat.Look = CatLook.Happy;
        _shadow.IsVisible = _float.IsVisible = false;
        var prize = new Prop(thing.Item.icon, 0, 0, ThingScale);
        Insert(1, new LightRays(_theme.Stage.Pictures, s_landing.X, s_landing.Y, 0.95f));
        Add(prize);
        Vector2 middle = thing.Item.icon.Bounds.Middle * ThingScale;
        _tweens.Run(0, 1, FlySeconds, share => Fly(prize, middle, share)).With(Ease.Out).Named(this);
        foreach (UIPicture splash in _splashes)
        {
            _splash.Source = splash;
            yield return Wait.Seconds(FrameSeconds);
        }
        _splash.Source = null;
        _pail.Source = PictureOf("pail-full");
    }

    /// <summary>Shows that the catch has escaped.</summary>
    public void Release()
    {
        _figure.Gesture = _sad;
        _cat.Look = CatLook.Shock;
        _shadow.IsVisible = false;
        _splash.Source = null;
        _line.Hang(_sad.Gesture.rodTip, s_float + s_knot, Sag);
    }

    private static float Wave(double now, float seconds) => MathF.Sin((float)(now / seconds % 1) * MathF.Tau);

    private void Fly(Prop prize, Vector2 middle, float share)
    {
        prize.Shift = Vector2.Lerp(s_float, s_landing, share) - middle;
        _line.Hang(_glad.Gesture.rodTip, prize.Shift + middle, Sag);
    }

    /// <summary>Moves the shadow to the left while the fish on the bar rises, and to the right while it sinks.</summary>
    private void Swim(float depth)
    {
        bool isRightward = _shadow.Scale.X < 0;
        if (isRightward == depth > _turnedAt) _turnedAt = depth;
        else if (MathF.Abs(depth - _turnedAt) > TurnWay) (isRightward, _turnedAt) = (!isRightward, depth);
        float scale = SmallestShadow + (LargestShadow - SmallestShadow) * depth;
        _shadow.Scale = new Vector2(isRightward ? -scale : scale, scale);
        _shadow.Shift = new Vector2(ShadowLeft + (ShadowRight - ShadowLeft) * depth, 0);
    }

    private Prop Put(string name, float x, float y) => new(PictureOf(name), x, y);

    private Picture PictureOf(string name) => _theme.Stage.Pictures.Get(Folder + name);
}
