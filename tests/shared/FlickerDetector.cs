using System.Numerics;

namespace shared;

/// <summary>
/// Reports flickering: sudden changes of the picture that are reversed within a few frames. Movements last longer.
/// </summary>
public sealed class FlickerDetector : Component
{
    // Smallest fraction of the screen that counts. Texts and the clock are smaller.
    private const float MinScreenFraction = 0.04f;

    // Side of the smallest square of samples that counts in the world, about a chair. Closing eyes and swinging arms are thinner.
    private const int MinSquareSide = 3;

    // Colour difference up to which a sample counts as unchanged, because an element may have begun to fade in.
    private const float UnchangedTolerance = 0.08f;

    private const int MaxBlinkFrames = 15;

    private readonly FrameSampler _screen;
    private readonly FrameSampler _world;
    private int _frame;
    private int _changedFrames; // of the screen, in consecutive frames
    private int _unchangedFrames = MaxBlinkFrames;
    private View _view;
    private int _cameraMoveFrame; // the last one in which the view has changed
    private (int Frame, Vector4 Before)[] _lastChanges = []; // of each sample of the world
    private int[] _blinkFrames = [];

    public FlickerDetector()
    {
        var textures = new Dictionary<TexturePage, uint[]>();
        _screen = new FrameSampler(textures);
        _world = new FrameSampler(textures);
    }

    /// <summary>Frames in which the screen has flickered.</summary>
    public List<string> ScreenBlinks { get; } = [];

    /// <summary>Frames in which something in the world has appeared or disappeared briefly while the camera stood still.</summary>
    public List<string> WorldBlinks { get; } = [];

    /// <summary>What the test does at the moment. It is added to the reports.</summary>
    public string CurrentAction { get; set; } = "";

    private string FrameDescription => $"{CurrentAction}, in frame {Stage.Now * 60:0}";

    protected override void OnEnable() => Stage.Pictures.IsRendering = true;

    protected override void OnUpdate()
    {
        _frame++;
        Frame frame = Stage.Frame;
        _screen.Capture(frame.Size, frame.Screen);
        int changedSamples = Enumerable.Range(0, _screen.Colors.Length).Count(_screen.HasChanged);
        CheckScreen(isChanged: changedSamples > MinScreenFraction * _screen.Colors.Length);
        if (frame.Blur > 0) return; // behind a panel

        _world.Capture(frame.Size, frame.Ground, frame.World, frame.AboveWorld);
        CheckWorld();
    }

    private void CheckScreen(bool isChanged)
    {
        bool isReverted = isChanged && _changedFrames == 0 && _unchangedFrames < MaxBlinkFrames;
        bool isFlicker = !isChanged && _changedFrames is 2 or 3;
        if (isReverted || isFlicker) ScreenBlinks.Add(FrameDescription);
        _changedFrames = isChanged ? _changedFrames + 1 : 0;
        _unchangedFrames = isChanged ? 0 : _unchangedFrames + 1;
    }

    private void CheckWorld()
    {
        if (_view != Stage.World.View)
        {
            _view = Stage.World.View;
            _cameraMoveFrame = _frame;
        }
        Array.Resize(ref _lastChanges, _world.Colors.Length);
        Array.Resize(ref _blinkFrames, _world.Colors.Length);
        for (int i = 0; i < _blinkFrames.Length; i++) _blinkFrames[i] = MeasureBlink(i);
        if (Enumerable.Range(0, _blinkFrames.Length).Any(CompletesBlinkingSquare)) WorldBlinks.Add(FrameDescription);
    }

    /// <summary>For how many frames a sample of the world has looked different, if it has just changed back. Otherwise 0.</summary>
    private int MeasureBlink(int index)
    {
        bool isHidden = _screen.Colors[index].W > 0.5f;
        if (isHidden || !_world.HasChanged(index)) return 0;

        (int changeFrame, Vector4 originalColor) = _lastChanges[index];
        _lastChanges[index] = (_frame, _world.PreviousColors[index]);
        bool isReverted = changeFrame > _cameraMoveFrame && _frame - changeFrame <= MaxBlinkFrames
            && FrameSampler.ColorDistance(originalColor, _world.Colors[index]) < UnchangedTolerance;
        return isReverted ? _frame - changeFrame : 0;
    }

    /// <summary>Whether this is the last sample of a square that has changed and changed back as a whole.</summary>
    private bool CompletesBlinkingSquare(int index)
    {
        int frames = _blinkFrames[index];
        if (frames == 0 || index < MinSquareSide * _world.Width) return false;

        for (int up = 0; up < MinSquareSide; up++)
        {
            for (int left = 0; left < MinSquareSide; left++)
            {
                if (_blinkFrames[index - up * _world.Width - left] != frames) return false;
            }
        }
        return true;
    }
}
