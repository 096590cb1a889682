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
    private const float HorizonY = 490;

    // The boat and the float rock on the water: duration and height of a wave.
    private const float BoatSeconds = 3, BoatRise = 4;
    private const float FloatSeconds = 1.6f, FloatRise = 4;

    // A ripple around the float: its duration, and its scale at the start and at the end.
    private const float RippleSeconds = 1.2f, MinRippleScale = 0.4f, MaxRippleScale = 1.5f;
    private const float FootSwingSeconds = 0.9f;

    // Keeps the pulling pose through short key presses, which would make the figure flicker.
    private const double MinPullSeconds = 0.25;

    // How the float moves while the player pulls.
    private const float PulledFloatDepth = 10, PulledFloatAngle = -12;
    private const float LineSag = 60;

    // The shadow of the fish: its range on the water, and its scale at the left and right ends of it.
    private const float ShadowLeft = 1040, ShadowRight = 1300, ShadowY = 870;
    private const float MinShadowScale = 0.9f, MaxShadowScale = 1.2f;

    // Fraction of the bar that the fish has to swim back before its shadow turns round.
    private const float TurnDistance = 0.03f;

    private const float SplashFrameSeconds = 0.09f;
    private const int SplashFrameCount = 4;
    private const float FlySeconds = 0.35f, CatchScale = 3.2f;

    private static readonly Vector2 s_floatPosition = new(1140, 784);

    // Where the line is tied to the float, relative to its position.
    private static readonly Vector2 s_lineEndOffset = new(0, -50);

    // Where the catch is shown after it has leapt out of the water.
    private static readonly Vector2 s_catchPosition = new(1140, 500);

    private readonly TweenRunner _tweens;
    private readonly UITheme _theme;
    private readonly Prop _boat;
    private readonly Prop _shadow;
    private readonly Prop _ripple;
    private readonly Prop _splash;
    private readonly UIPicture[] _splashFrames;
    private readonly Prop _pail;
    private readonly Prop _float;
    private readonly WatchingCat _cat;
    private readonly FishingLine _line;
    private readonly MiniGameCharacter _figure = new(x: 560, y: 251, scale: 0.66f, isMirrored: true);
    private readonly GesturePictures[] _waitingPoses;
    private readonly GesturePictures[] _pullingPoses;
    private readonly GesturePictures _caughtPose;
    private readonly GesturePictures _lostPose;

    // Farthest position of the fish in the direction of its shadow, as on the bar.
    private float _turnPosition;
    private double _pullEndTime;

    public FishingWater(UITheme theme, FishListContainer water, int rodQuality)
    {
        _theme = theme;
        _tweens = theme.Stage.Tweens;
        bool hasOtherAngler = water.neighbour is not null && Time.Now.IsAtOrAfter(water.from) && Time.Now.IsBefore(water.until);
        _boat = new Prop(hasOtherAngler ? water.neighbour : null, x: 1376, y: 560);
        _shadow = CreateProp("shadow", 0, ShadowY);
        _ripple = CreateProp("ripple", s_floatPosition.X, s_floatPosition.Y);
        _splash = new Prop(null, x: 1140, y: 782, scale: 0.7f);
        _splashFrames = [.. Enumerable.Range(1, SplashFrameCount).Select(i => new UIPicture(GetPicture($"splash-{i}")))];
        _pail = CreateProp("pail", 300, 792);
        _float = CreateProp("float", s_floatPosition.X, s_floatPosition.Y);
        _cat = new WatchingCat(theme.Stage.Pictures, x: 742, y: 796, scale: 0.78f) { Look = CatLook.Right };
        _line = new FishingLine(theme);
        _waitingPoses = [CreatePose("fishing-wait", 1), CreatePose("fishing-wait", 2)];
        _pullingPoses = [CreatePose("fishing-pull", 1), CreatePose("fishing-pull", 2)];
        _caughtPose = CreatePose("fishing-catch", 1);
        _lostPose = CreatePose("fishing-lost", 1);
        IsTouchable = false;
        var background = new Element();
        foreach ((Picture picture, Color light) in water.GetBackground()) background.Add(new Scenery(picture) { Tint = light });
        Rainfall splashes = background.Add(Rainfall.Splashes(theme.Stage.Pictures));
        // Larger than the canvas of 1920 x 1080, to fill windows of any shape.
        splashes.X = -960;
        splashes.Y = HorizonY;
        splashes.Width = 2 * 1920;
        splashes.Height = 1440 - HorizonY;
        Children = [background, _boat, _shadow, _ripple, _pail, _cat, _figure.Body, _figure.Arms, _splash, _float, _line];

        GesturePictures CreatePose(string gesture, int foot) => _figure.Draw(gesture, rod: rodQuality, foot: foot);
    }

    /// <summary>Renders the pictures of all poses in advance.</summary>
    public void Prepare() => _figure.Prepare([.. _waitingPoses, .. _pullingPoses, _caughtPose, _lostPose]);

    /// <summary>Updates the scenery. Called every frame until the catch is landed or has escaped.</summary>
    public void UpdateFrame(FishingBar bar, bool isPulling, double now)
    {
        if (isPulling) _pullEndTime = now + MinPullSeconds;
        isPulling = now < _pullEndTime;
        _figure.Gesture = (isPulling ? _pullingPoses : _waitingPoses)[(int)(now / FootSwingSeconds % 2)];
        _boat.Shift = new Vector2(0, BoatRise * Wave(now, BoatSeconds));
        _splash.Source = bar.IsFishInNet ? _splashFrames[0] : null;
        MoveShadow(bar.FishPosition);
        float rippleProgress = (float)(now / RippleSeconds % 1);
        _ripple.Scale = new Vector2(MinRippleScale + (MaxRippleScale - MinRippleScale) * rippleProgress);
        _ripple.Opacity = 1 - rippleProgress;
        _float.Shift = new Vector2(0, isPulling ? PulledFloatDepth : FloatRise * Wave(now, FloatSeconds));
        _float.Angle = isPulling ? PulledFloatAngle : 0;
        _line.SetEnds(_figure.Gesture.Gesture.rodTip, s_floatPosition + s_lineEndOffset + _float.Shift, isPulling ? 0 : LineSag);
    }

    /// <summary>Shows the catch leaping out of the water.</summary>
    public IEnumerator ShowCatch(Catch currentCatch)
    {
        _figure.Gesture = _caughtPose;
        _cat.Look = CatLook.Happy;
        _shadow.IsVisible = _float.IsVisible = false;
        var catchProp = new Prop(currentCatch.Item.icon, scale: CatchScale);
        Insert(1, new LightRays(_theme.Stage.Pictures, s_catchPosition.X, s_catchPosition.Y, 0.95f)); // in front of the background
        Add(catchProp);
        Vector2 center = currentCatch.Item.icon.Bounds.Center * CatchScale;
        _tweens.Run(0, 1, FlySeconds, progress => Fly(catchProp, center, progress)).With(Ease.Out).Named(this);
        foreach (UIPicture frame in _splashFrames)
        {
            _splash.Source = frame;
            yield return Wait.Seconds(SplashFrameSeconds);
        }
        _splash.Source = null;
        _pail.Source = GetPicture("pail-full");
    }

    /// <summary>Shows that the catch has escaped.</summary>
    public void ShowEscape()
    {
        _figure.Gesture = _lostPose;
        _cat.Look = CatLook.Shock;
        _shadow.IsVisible = false;
        _splash.Source = null;
        _line.SetEnds(_lostPose.Gesture.rodTip, s_floatPosition + s_lineEndOffset, LineSag);
    }

    private static float Wave(double now, float seconds) => MathF.Sin((float)(now / seconds % 1) * MathF.Tau);

    private void Fly(Prop catchProp, Vector2 center, float progress)
    {
        catchProp.Shift = Vector2.Lerp(s_floatPosition, s_catchPosition, progress) - center;
        _line.SetEnds(_caughtPose.Gesture.rodTip, catchProp.Shift + center, LineSag);
    }

    /// <summary>Moves the shadow to the left while the fish on the bar rises, and to the right while it sinks.</summary>
    private void MoveShadow(float depth)
    {
        bool isRightward = _shadow.Scale.X < 0;
        bool swimsOn = isRightward ? depth > _turnPosition : depth <= _turnPosition;
        bool turnsRound = !swimsOn && MathF.Abs(depth - _turnPosition) > TurnDistance;
        if (swimsOn || turnsRound) _turnPosition = depth;
        if (turnsRound) isRightward = !isRightward;
        float scale = MinShadowScale + (MaxShadowScale - MinShadowScale) * depth;
        _shadow.Scale = new Vector2(isRightward ? -scale : scale, scale);
        _shadow.Shift = new Vector2(ShadowLeft + (ShadowRight - ShadowLeft) * depth, 0);
    }

    private Prop CreateProp(string name, float x, float y) => new(GetPicture(name), x, y);

    private Picture GetPicture(string name) => _theme.Stage.Pictures.Get(Folder + name);
}
