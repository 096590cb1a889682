namespace minigame;

/// <summary>Where the cat looks, or how it feels.</summary>
public enum CatLook { Right, Up, Happy, Shock, Sleepy }

/// <summary>The cat that watches a mini-game and reacts to it. After some time without a change it falls asleep.</summary>
public sealed class WatchingCat : Prop
{
    private const double SecondsUntilAsleep = 20;

    private readonly UIPicture[] _looks;

    // When the current look was first painted, or null if it hasn't been yet.
    private double? _lookStartTime;

    public WatchingCat(PictureStore pictures, float x, float y, float scale = 1) : base(null, x, y, scale)
    {
        _looks = [.. Enum.GetNames<CatLook>().Select(look => (UIPicture)pictures.Get($"minigames/ui/cat-{look.ToLowerInvariant()}"))];
        Prepare(_looks);
    }

    /// <summary>Current look of the cat. Setting it wakes the cat.</summary>
    public CatLook Look
    {
        get;
        set
        {
            field = value;
            _lookStartTime = null;
        }
    }

    protected override void Paint(in DrawContext context)
    {
        _lookStartTime ??= context.Now;
        bool isAwake = context.Now - _lookStartTime < SecondsUntilAsleep;
        Source = _looks[(int)(isAwake ? Look : CatLook.Sleepy)];
        base.Paint(context);
    }
}
