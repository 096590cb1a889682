using userInterface;

namespace minigame;

/// <summary>
/// The board with the river in it. A look under the water: the fish, the net on its line, and beside them the pail, which fills
/// while the fish is in the net.
/// </summary>
internal sealed class FishingGauge : Element
{
    // From its upper left corner. Its ropes go on above that, to the upper edge of a high window.
    private const float WaterTop = 126, WaterHeight = 552;
    private const float LineX = 90.5f, LineTop = 84, LineWidth = 3;
    private const float BandX = 32, BandWidth = 120;
    private const float FishX = 92, FishScale = 0.92f;
    private const float ProgressX = 182, ProgressBottom = 722, ProgressWidth = 40, ProgressHeight = 548;

    // Its round ends must fit.
    private const float LeastProgress = 40;
    private const float LowProgress = 0.25f;

    private static readonly Color s_lineColor = Color.Hex("#FFFCF0E6");

    private readonly Piece _board;
    private readonly Piece _band;
    private readonly Piece _bandOn;
    private readonly Piece _fish;
    private readonly Piece _fishOn;
    private readonly Piece _progress;
    private readonly Piece _progressLow;
    private readonly FishingBar _bar;

    public FishingGauge(Kit kit, FishingBar bar)
    {
        _bar = bar;
        _board = Find("gauge");
        _band = new Piece(Find("band").Picture, Margins: 34);
        _bandOn = new Piece(Find("band-on").Picture, Margins: 34);
        _fish = Find("fish");
        _fishOn = Find("fish-on");
        _progress = new Piece(Find("progress").Picture, Edges.Of(0, 24));
        _progressLow = new Piece(Find("progress-low").Picture, Edges.Of(0, 24));
        Width = _board.Picture.Bounds.Right;
        Height = _board.Picture.Bounds.Bottom;
        IsTouchable = false;
        Children = [new Prop(Find("pail"), 202, 162, 0.68f)];

        Piece Find(string name) => kit.Stage.Pictures.Get("minigames/fishing/" + name);
    }

    /// <summary>Where the fish is now.</summary>
    public Rect FishPlace => PlaceOf(_fish, FishX, HeightOf(_bar.FishPosition));

    /// <summary>The whole bar that fills.</summary>
    public static Rect ProgressPlace => new(ProgressX, ProgressBottom - ProgressHeight, ProgressWidth, ProgressHeight);

    protected override void Paint(in Brush brush)
    {
        bool isInside = _bar.IsInside;
        float netHeight = _bar.HookSize * WaterHeight, netTop = HeightOf(_bar.HookMiddle) - netHeight / 2;
        brush.Draw(_board, _board.Picture.Bounds);
        brush.Fill(new Rect(LineX, LineTop, LineWidth, netTop - LineTop + 4), s_lineColor);
        brush.Draw(isInside ? _bandOn : _band, new Rect(BandX, netTop, BandWidth, netHeight));
        brush.Draw(isInside ? _fishOn : _fish, FishPlace);

        float filled = _bar.CatchProgress * ProgressHeight;
        if (filled < 1) return;

        filled = MathF.Max(filled, LeastProgress);
        Piece filling = _bar.CatchProgress < LowProgress ? _progressLow : _progress;
        brush.Draw(filling, new Rect(ProgressX, ProgressBottom - filled, ProgressWidth, filled));
    }

    private static float HeightOf(float position) => WaterTop + position * WaterHeight;

    private static Rect PlaceOf(Piece piece, float x, float y)
    {
        Rect bounds = piece.Picture.Bounds;
        return new Rect(x + bounds.X * FishScale, y + bounds.Y * FishScale, bounds.Width * FishScale, bounds.Height * FishScale);
    }
}
