using System.Numerics;
using time;

namespace minigame;

/// <summary>What the player character does in a shift.</summary>
public enum WorkState { Working, Resting, Tired }

/// <summary>Picture of the player character at work, in any size. Animated while <see cref="IsMoving"/> is set.</summary>
public sealed class Workplace : Element
{
    private const float CanvasWidth = 1920, CanvasHeight = 1080;
    private const float FigureCenterX = CanvasWidth / 2, FigureScale = 0.92f;

    // The background is blurred, which makes its edges half transparent. They are moved out of sight by this much.
    private const float BlurMargin = 9;

    // Scale at which the background is rendered before it is stretched. The blur would take half a second at full size, and hides
    // the difference.
    private const float RoomScale = 0.38f;

    // Time until the next gesture, and how long the face is happy after an hour of work.
    private const double GestureSeconds = 0.3, HappySeconds = 0.5;

    private readonly RoomProp _room;
    private readonly MiniGameCharacter _figure;
    private readonly GesturePictures[] _workingPoses, _happyPoses;
    private readonly GesturePictures _restingPose, _tiredPose;
    private readonly Prop _piles;
    private readonly float _pileStep;
    private double _happyEndTime;

    public Workplace(Work work, float scale = 1)
    {
        _figure = new MiniGameCharacter(FigureCenterX * scale, work.y * scale, FigureScale * scale);
        _workingPoses = [.. work.gestures.Select(gesture => _figure.Draw(gesture))];
        _happyPoses = [.. work.gestures.Select(gesture => _figure.Draw(gesture, Stage.Current.Content.Get<Mood>("senang")))];
        _restingPose = _figure.Draw("work-rest");
        _tiredPose = _figure.Draw("work-tired");
        Width = CanvasWidth * scale;
        Height = CanvasHeight * scale;
        IsTouchable = false;
        _room = new RoomProp(work.room, -BlurMargin * scale, -BlurMargin * scale, RoomScale)
        {
            Scale = new Vector2(scale * (1 + 2 * BlurMargin / CanvasHeight) / RoomScale),
        };
        _piles = new Prop(work.piles, scale: scale);
        _pileStep = work.lower * scale;
        Children = [_room, _figure.Body, _piles, new Prop(work.desk, scale: scale), _figure.Arms];
        _figure.Prepare([.. _workingPoses, .. _happyPoses, _restingPose, _tiredPose]);
        _figure.Gesture = _workingPoses[0];
    }

    public WorkState State { get; set; } = WorkState.Working;

    /// <summary>Time of day outside.</summary>
    public Time TimeOfDay { set => _room.TimeOfDay = value; }

    /// <summary>Whether the hands move.</summary>
    public bool IsMoving { get; set; }

    /// <summary>Number of finished hours. The picture of the remaining work sinks with each of them.</summary>
    public int HoursDone
    {
        get;
        set
        {
            field = value;
            _piles.Shift = new Vector2(0, value * _pileStep);
        }
    }

    /// <summary>Counts a finished hour, and shows a happy face for a moment.</summary>
    public void FinishHour()
    {
        _happyEndTime = Canvas!.Stage.Now + HappySeconds;
        HoursDone++;
    }

    protected override void PaintChildren(in DrawContext context)
    {
        GesturePictures[] workingPoses = context.Now < _happyEndTime ? _happyPoses : _workingPoses;
        int poseIndex = IsMoving ? (int)(context.Now / GestureSeconds) % workingPoses.Length : 0;
        _figure.Gesture = State switch
        {
            WorkState.Resting => _restingPose,
            WorkState.Tired => _tiredPose,
            _ => workingPoses[poseIndex],
        };
        base.PaintChildren(context);
    }
}
