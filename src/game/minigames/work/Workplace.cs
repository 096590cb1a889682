namespace minigame;

/// <summary>How she works, rests, or has no breath left.</summary>
public enum WorkState { Working, Resting, Tired }

/// <summary>A picture of her at work, in any size. It moves while she works.</summary>
public sealed class Workplace : Element
{
    private const float HerMiddle = 960, HerSize = 0.92f;

    // The room is out of focus, which leaves its edges half clear.
    private const float Rim = 7;

    private const double GestureSeconds = 0.3;

    private readonly BusyFigure _her;
    private readonly Act[] _work;
    private readonly Act _rest, _tired;

    public Workplace(Work work, float scale = 1)
    {
        _her = new BusyFigure(HerMiddle * scale, work.y * scale, HerSize * scale);
        _work = [.. work.gestures.Select(gesture => _her.Draw(gesture))];
        _rest = _her.Draw("work-rest");
        _tired = _her.Draw("work-tired");
        Width = 1920 * scale;
        Height = 1080 * scale;
        IsTouchable = false;
        Children = [new Prop(work.room, -Rim * scale, -Rim * scale, scale * (1 + 2 * Rim / 1080)), _her.Body, new Prop(work.desk, scale: scale), _her.Arms];
        _her.Act = _work[0];
    }

    public WorkState State { get; set; } = WorkState.Working;

    /// <summary>Whether her hands move.</summary>
    public bool IsMoving { get; set; }

    /// <summary>Has all drawn that she will do.</summary>
    public void Prepare() => _her.Prepare([.. _work, _rest, _tired]);

    protected override void PaintChildren(in Brush brush)
    {
        _her.Act = State switch
        {
            WorkState.Resting => _rest,
            WorkState.Tired => _tired,
            _ => _work[IsMoving ? (int)(brush.Now / GestureSeconds) % _work.Length : 0],
        };
        base.PaintChildren(brush);
    }
}
