using userInterface;

namespace minigame;

/// <summary>Display of a <see cref="FishingBar"/>: the fish and the net under water, and the progress bar beside them.</summary>
internal sealed class FishingGauge : Element
{
    // Positions on the board, from its upper left corner. The ropes above it reach to the upper edge of tall windows.
    private const float WaterTop = 126, WaterHeight = 552;
    private const float LineX = 90.5f, LineTop = 84, LineWidth = 3, LineOverlap = 4;
    private const float NetX = 32, NetWidth = 120;
    private const float FishX = 92, FishScale = 0.92f;
    private const float ProgressX = 182, ProgressBottom = 722, ProgressWidth = 40, ProgressHeight = 548;

    // Smallest height of the progress bar, at which its round ends fit.
    private const float MinFilledHeight = 40;

    // Below this progress, the bar has the color of a warning.
    private const float LowProgress = 0.25f;

    private static readonly Color s_lineColor = Color.Hex("#FFFCF0E6");

    private readonly UIPicture _board;
    private readonly UIPicture _net;
    private readonly UIPicture _netWithFish;
    private readonly UIPicture _fish;
    private readonly UIPicture _fishInNet;
    private readonly UIPicture _progress;
    private readonly UIPicture _progressLow;
    private readonly FishingBar _bar;

    public FishingGauge(UITheme theme, FishingBar bar)
    {
        _bar = bar;
        _board = GetPicture("gauge");
        _net = new UIPicture(GetPicture("band").Picture, Margins: 34);
        _netWithFish = new UIPicture(GetPicture("band-on").Picture, Margins: 34);
        _fish = GetPicture("fish");
        _fishInNet = GetPicture("fish-on");
        _progress = new UIPicture(GetPicture("progress").Picture, Edges.Symmetric(0, 24));
        _progressLow = new UIPicture(GetPicture("progress-low").Picture, Edges.Symmetric(0, 24));
        Width = _board.Picture.Bounds.Right;
        Height = _board.Picture.Bounds.Bottom;
        IsTouchable = false;
        Children = [new Prop(GetPicture("pail"), x: 202, y: 162, scale: 0.68f)];

        UIPicture GetPicture(string name) => theme.Stage.Pictures.Get("minigames/fishing/" + name);
    }

    /// <summary>Current area of the fish on the board.</summary>
    public Rect FishBounds => GetPictureBounds(_fish, FishX, GetY(_bar.FishPosition));

    /// <summary>Area of the progress bar on the board.</summary>
    public static Rect ProgressBounds => new(ProgressX, ProgressBottom - ProgressHeight, ProgressWidth, ProgressHeight);

    protected override void Paint(in DrawContext context)
    {
        bool isFishInNet = _bar.IsFishInNet;
        float netHeight = _bar.NetSize * WaterHeight;
        float netTop = GetY(_bar.NetCenter) - netHeight / 2;
        context.Draw(_board, _board.Picture.Bounds);
        context.Fill(new Rect(LineX, LineTop, LineWidth, netTop - LineTop + LineOverlap), s_lineColor);
        context.Draw(isFishInNet ? _netWithFish : _net, new Rect(NetX, netTop, NetWidth, netHeight));
        context.Draw(isFishInNet ? _fishInNet : _fish, FishBounds);

        float filledHeight = _bar.CatchProgress * ProgressHeight;
        if (filledHeight < 1) return;

        filledHeight = MathF.Max(filledHeight, MinFilledHeight);
        UIPicture filling = _bar.CatchProgress < LowProgress ? _progressLow : _progress;
        context.Draw(filling, new Rect(ProgressX, ProgressBottom - filledHeight, ProgressWidth, filledHeight));
    }

    private static float GetY(float position) => WaterTop + position * WaterHeight;

    private static Rect GetPictureBounds(UIPicture picture, float x, float y)
    {
        Rect bounds = picture.Picture.Bounds;
        return new Rect(x + bounds.X * FishScale, y + bounds.Y * FishScale, bounds.Width * FishScale, bounds.Height * FishScale);
    }
}
