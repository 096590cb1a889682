using System.Numerics;

namespace engine.tests;

/// <summary>
/// Somebody who looks at every frame, and notes what blinks: what changes suddenly and, before anybody could have done
/// anything, once more. What moves does so for longer.
/// </summary>
public sealed class Viewer : Component
{
    // Words or a clock take less room on the screen.
    private const float LeastShare = 0.04f;

    // Of the world a chair is enough. In points, and each way: eyes that shut and arms that swing are thinner.
    private const int LeastSide = 3;

    // What is to appear softly has begun to.
    private const float AlmostSame = 0.08f;

    private const int LongestBlink = 15;

    private readonly Glance _screen;
    private readonly Glance _world;
    private int _frame;
    private int _changes; // of the screen, in as many frames, one after the other
    private int _calmFrames = LongestBlink;
    private View _view;
    private int _cameraMoved; // in this frame
    private (int Frame, Vector4 Before)[] _lastChanges = []; // of each point of the world
    private int[] _framesAway = [];

    public Viewer()
    {
        var textures = new Dictionary<Page, uint[]>();
        (_screen, _world) = (new Glance(textures), new Glance(textures));
    }

    /// <summary>When the screen has blinked.</summary>
    public List<string> Blinks { get; } = [];

    /// <summary>When something in the world has flashed up, or was gone for a moment, while the camera stood still.</summary>
    public List<string> Flashes { get; } = [];

    /// <summary>What happens now: it is told with the blinks.</summary>
    public string Doing { get; set; } = "";

    private string Moment => $"{Doing}, in frame {Stage.Now * 60:0}";

    protected override void OnEnable() => Stage.Pictures.HasViewer = true;

    protected override void OnUpdate()
    {
        _frame++;
        Frame frame = Stage.Frame;
        _screen.Look(frame.Size, frame.Screen);
        JudgeScreen(isChanged: Enumerable.Range(0, _screen.Now.Length).Count(_screen.HasChanged) > LeastShare * _screen.Now.Length);
        if (frame.Blur > 0) return; // behind a panel

        _world.Look(frame.Size, frame.Ground, frame.World, frame.AboveWorld);
        JudgeWorld();
    }

    private void JudgeScreen(bool isChanged)
    {
        bool isBack = isChanged && _changes == 0 && _calmFrames < LongestBlink;
        bool isFlicker = !isChanged && _changes is 2 or 3;
        if (isBack || isFlicker) Blinks.Add(Moment);
        (_changes, _calmFrames) = isChanged ? (_changes + 1, 0) : (0, _calmFrames + 1);
    }

    private void JudgeWorld()
    {
        if (_view != Stage.World.View) (_view, _cameraMoved) = (Stage.World.View, _frame);
        Array.Resize(ref _lastChanges, _world.Now.Length);
        Array.Resize(ref _framesAway, _world.Now.Length);
        for (int i = 0; i < _framesAway.Length; i++) _framesAway[i] = FramesAway(i);
        if (Enumerable.Range(0, _framesAway.Length).Any(EndsPatch)) Flashes.Add(Moment);
    }

    /// <summary>For how long a point of the world has looked different, if it is as before now. Otherwise 0.</summary>
    private int FramesAway(int point)
    {
        bool isHidden = _screen.Now[point].W > 0.5f;
        if (isHidden || !_world.HasChanged(point)) return 0;

        (int left, Vector4 before) = _lastChanges[point];
        _lastChanges[point] = (_frame, _world.Before[point]);
        bool isBack = left > _cameraMoved && _frame - left <= LongestBlink && Glance.Distance(before, _world.Now[point]) < AlmostSame;
        return isBack ? _frame - left : 0;
    }

    /// <summary>Whether it is the last point of a square that has come back at once, and had left at once.</summary>
    private bool EndsPatch(int point)
    {
        int frames = _framesAway[point];
        if (frames == 0 || point < LeastSide * _world.Width) return false;

        for (int i = 0; i < LeastSide * LeastSide; i++)
        {
            if (_framesAway[point - i / LeastSide * _world.Width - i % LeastSide] != frames) return false;
        }
        return true;
    }
}
