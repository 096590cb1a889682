using userInterface;

namespace minigame;

/// <summary>Display of a <see cref="FishingBar"/>: the fish and the net under water, and the progress bar beside them.</summary>
internal sealed class FishingGauge : Element
{
    // Positions on the board, from its upper left corner. The ropes above it reach to the upper edge of tall windows.
    private const float WaterTop = 126, WaterHeight = 552;
    private const float LineX = 90.5f, LineTop = 84, LineWidth = 3;
    private const float BandX = 32, BandWidth = 120;
    private const float FishX = 92, FishScale = 0.92f;
    private const float ProgressX = 182, ProgressBottom = 722, ProgressWidth = 40, ProgressHeight = 548;

    // Smallest height of the progress bar, at which its round ends fit.
    private const float LeastProgress = 40;
    private const float LowProgress = 0.25f;

    private static readonly Color s_lineColor = Color.Hex("#FFFCF0E6");

    private readonly UIPicture _board;
    private readonly UIPicture _band;
    private readonly UIPicture _bandOn;
    private readonly UIPicture _fish;
    private readonly UIPicture _fishOn;
    private readonly UIPicture _progress;
    private readonly UIPicture _progressLow;
    private readonly FishingBar _bar;

    public FishingGauge(UITheme theme, FishingBar bar)
    {
        _bar = bar;
        _board = Find("gauge");
        _band = new UIPicture(Find("band").Picture, Margins: 34);
        _bandOn = new UIPicture(Find("band-on").Picture, Margins: 34);
        _fish = Find("fish");
        _fishOn = Find("fish-on");
        _progress = new UIPicture(Find("progress").Picture, Edges.Of(0, 24));
        _progressLow = new UIPicture(Find("progress-low").Picture, Edges.Of(0, 24));
        Width = _board.Picture.Bounds.Right;
        Height = _board.Picture.Bounds.Bottom;
        IsTouchable = false;
        Children = [new Prop(Find("pail"), 202, 162, 0.68f)];

        UIPicture Find(string name) => theme.Stage.Pictures.Get("minigames/fishing/" + name);
    }

    /// <summary>Current area of the fish on the board.</summary>
    public Rect FishPlace => PlaceOf(_fish, FishX, HeightOf(_bar.FishPosition));

    /// <summary>Area of the progress bar on the board.</summary>
    public static Rect ProgressPlace => new(ProgressX, ProgressBottom - ProgressHeight, ProgressWidth, ProgressHeight);

    protected override void Paint(in DrawContext context)
    {
        bool isInside = _bar.IsInside;
        float netHeight = _bar.HookSize * WaterHeight, netTop = HeightOf(_bar.HookMiddle) - netHeight / 2;
        context.Draw(_board, _board.Picture.Bounds);
        context.Fill(new Rect(LineX, LineTop, LineWidth, netTop - LineTop + 4), s_lineColor);
        context.Draw(isInside ? _bandOn : _band, new Rect(BandX, netTop, BandWidth, netHeight));
        context.Draw(isInside ? _fishOn : _fish, FishPlace);

        float filled = _bar.CatchProgress * ProgressHeight;
        if (filled < 1) return;

        filled = MathF.Max(filled, LeastProgress);
        UIPicture filling = _bar.CatchProgress < LowProgress ? _progressLow : _progress;
        context.Draw(filling, new Rect(ProgressX, ProgressBottom - filled, ProgressWidth, filled));
    }

    private static float HeightOf(float position) => WaterTop + position * WaterHeight;

    private static Rect PlaceOf(UIPicture picture, float x, float y)
    {
        Rect bounds = picture.Picture.Bounds;
        return new Rect(x + bounds.X * FishScale, y + bounds.Y * FishScale, bounds.Width * FishScale, bounds.Height * FishScale);
    }
}
