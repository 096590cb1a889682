using System.Numerics;
using time;

namespace minigame;

/// <summary>What the player character does in a shift.</summary>
public enum WorkState { Working, Resting, Tired }

/// <summary>Picture of the player character at work, in any size. Animated while <see cref="IsMoving"/> is set.</summary>
public sealed class Workplace : Element
{
    private const float FigureMiddle = 960, FigureSize = 0.92f;

    // The background is blurred, which makes its edges half transparent. They are moved out of sight by this much.
    private const float Rim = 9;

    // Scale at which the background is rendered before it is stretched. The blur would take half a second at full size, and hides
    // the difference.
    private const float RoomScale = 0.38f;

    private const double GestureSeconds = 0.3, GladSeconds = 0.5;

    private readonly RoomProp _room;
    private readonly MiniGameCharacter _figure;
    private readonly GesturePictures[] _work, _glad;
    private readonly GesturePictures _rest, _tired;
    private readonly Prop _piles;
    private readonly float _lower;
    private double _gladUntil;

    public Workplace(Work work, float scale = 1)
    {
        _figure = new MiniGameCharacter(FigureMiddle * scale, work.y * scale, FigureSize * scale);
        _work = [.. work.gestures.Select(gesture => _figure.Draw(gesture))];
        _glad = [.. work.gestures.Select(gesture => _figure.Draw(gesture, Stage.Current.Content.Get<Mood>("senang")))];
        _rest = _figure.Draw("work-rest");
        _tired = _figure.Draw("work-tired");
        Width = 1920 * scale;
        Height = 1080 * scale;
        IsTouchable = false;
        _room = new RoomProp(work.room, -Rim * scale, -Rim * scale, RoomScale)
        {
            Scale = new Vector2(scale * (1 + 2 * Rim / 1080) / RoomScale),
        };
        _piles = new Prop(work.piles, scale: scale);
        _lower = work.lower * scale;
        Children = [_room, _figure.Body, _piles, new Prop(work.desk, scale: scale), _figure.Arms];
        _figure.Prepare([.. _work, .. _glad, _rest, _tired]);
        _figure.Gesture = _work[0];
    }

    public WorkState State { get; set; } = WorkState.Working;

    /// <summary>Time of day outside.</summary>
    public Time Hour { set => _room.Hour = value; }

    /// <summary>Whether the hands move.</summary>
    public bool IsMoving { get; set; }

    /// <summary>Number of finished hours. The picture of the remaining work sinks with each of them.</summary>
    public int HoursDone
    {
        get;
        set
        {
            field = value;
            _piles.Shift = new Vector2(0, value * _lower);
        }
    }

    /// <summary>Counts a finished hour, and shows a happy face for a moment.</summary>
    public void BeGlad()
    {
        _gladUntil = Canvas!.Stage.Now + GladSeconds;
        HoursDone++;
    }

    protected override void PaintChildren(in DrawContext context)
    {
        _figure.Gesture = State switch
        {
            WorkState.Resting => _rest,
            WorkState.Tired => _tired,
            _ => (context.Now < _gladUntil ? _glad : _work)[IsMoving ? (int)(context.Now / GestureSeconds) % _work.Length : 0],
        };
        base.PaintChildren(context);
    }
}
