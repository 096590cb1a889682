using System.Numerics;

namespace engine.tests;

/// <summary>
/// Reports flickering: sudden changes of the picture that are reversed within a few frames. Movements last longer.
/// </summary>
public sealed class Viewer : Component
{
    // Smallest fraction of the screen that counts. Texts and the clock are smaller.
    private const float LeastShare = 0.04f;

    // Side of the smallest square of samples that counts in the world, about a chair. Closing eyes and swinging arms are thinner.
    private const int LeastSide = 3;

    // Color difference up to which a sample counts as unchanged, because an element may have begun to fade in.
    private const float AlmostSame = 0.08f;

    private const int LongestBlink = 15;

    private readonly Glance _screen;
    private readonly Glance _world;
    private int _frame;
    private int _changes; // of the screen, in consecutive frames
    private int _calmFrames = LongestBlink;
    private View _view;
    private int _cameraMoved; // the last frame in which it did
    private (int Frame, Vector4 Before)[] _lastChanges = []; // of each sample of the world
    private int[] _framesAway = [];

    public Viewer()
    {
        var textures = new Dictionary<TexturePage, uint[]>();
        (_screen, _world) = (new Glance(textures), new Glance(textures));
    }

    /// <summary>Frames in which the screen has flickered.</summary>
    public List<string> Blinks { get; } = [];

    /// <summary>Frames in which something in the world has appeared or disappeared briefly while the camera stood still.</summary>
    public List<string> Flashes { get; } = [];

    /// <summary>What the test does at the moment. It is added to the reports.</summary>
    public string Doing { get; set; } = "";

    private string Moment => $"{Doing}, in frame {Stage.Now * 60:0}";

    protected override void OnEnable() => Stage.Pictures.IsRendering = true;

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

    /// <summary>For how many frames a sample of the world has looked different, if it has just changed back. Otherwise 0.</summary>
    private int FramesAway(int point)
    {
        bool isHidden = _screen.Now[point].W > 0.5f;
        if (isHidden || !_world.HasChanged(point)) return 0;

        (int left, Vector4 before) = _lastChanges[point];
        _lastChanges[point] = (_frame, _world.Before[point]);
        bool isBack = left > _cameraMoved && _frame - left <= LongestBlink && Glance.Distance(before, _world.Now[point]) < AlmostSame;
        return isBack ? _frame - left : 0;
    }

    /// <summary>Whether this is the last sample of a square that has changed and changed back as a whole.</summary>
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
