using System.Numerics;
using time;

namespace minigame;

/// <summary>How she works, rests, or has no breath left.</summary>
public enum WorkState { Working, Resting, Tired }

/// <summary>A picture of her at work, in any size. It moves while she works.</summary>
public sealed class Workplace : Element
{
    private const float HerMiddle = 960, HerSize = 0.92f;

    // The room is out of focus, which leaves its edges half clear.
    private const float Rim = 9;

    // That costs half a second in the size of a window. Nobody sees that it is drawn small, as on the list of jobs, and stretched.
    private const float RoomScale = 0.38f;

    private const double GestureSeconds = 0.3, GladSeconds = 0.5;

    private readonly RoomProp _room;
    private readonly BusyFigure _her;
    private readonly Act[] _work, _glad;
    private readonly Act _rest, _tired;
    private readonly Prop _piles;
    private readonly float _lower;
    private double _gladUntil;

    public Workplace(Work work, float scale = 1)
    {
        _her = new BusyFigure(HerMiddle * scale, work.y * scale, HerSize * scale);
        _work = [.. work.gestures.Select(gesture => _her.Draw(gesture))];
        _glad = [.. work.gestures.Select(gesture => _her.Draw(gesture, Stage.Current.Content.Get<Mood>("senang")))];
        _rest = _her.Draw("work-rest");
        _tired = _her.Draw("work-tired");
        Width = 1920 * scale;
        Height = 1080 * scale;
        IsTouchable = false;
        _room = new RoomProp(work.room, -Rim * scale, -Rim * scale, RoomScale)
        {
            Scale = new Vector2(scale * (1 + 2 * Rim / 1080) / RoomScale),
        };
        _piles = new Prop(work.piles, scale: scale);
        _lower = work.lower * scale;
        Children = [_room, _her.Body, _piles, new Prop(work.desk, scale: scale), _her.Arms];
        _her.Prepare([.. _work, .. _glad, _rest, _tired]);
        _her.Act = _work[0];
    }

    public WorkState State { get; set; } = WorkState.Working;

    /// <summary>How late it is outside.</summary>
    public Time Hour { set => _room.Hour = value; }

    /// <summary>Whether her hands move.</summary>
    public bool IsMoving { get; set; }

    /// <summary>What waits to be done gets lower by each of them: what lies at its bottom is out of sight.</summary>
    public int HoursDone
    {
        get;
        set
        {
            field = value;
            _piles.Shift = new Vector2(0, value * _lower);
        }
    }

    /// <summary>An hour's work is done, and she has got something: for a moment her whole face says so.</summary>
    public void BeGlad()
    {
        _gladUntil = Canvas!.Stage.Now + GladSeconds;
        HoursDone++;
    }

    protected override void PaintChildren(in Brush brush)
    {
        _her.Act = State switch
        {
            WorkState.Resting => _rest,
            WorkState.Tired => _tired,
            _ => (brush.Now < _gladUntil ? _glad : _work)[IsMoving ? (int)(brush.Now / GestureSeconds) % _work.Length : 0],
        };
        base.PaintChildren(brush);
    }
}
