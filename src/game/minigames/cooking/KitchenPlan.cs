using System.Numerics;

namespace minigame;

/// <summary>Where everything stands while she cooks in one pan, or in two.</summary>
internal sealed record KitchenPlan
{
    public static KitchenPlan OnePan { get; } = new()
    {
        Hobs = [new HobPlace("pan0", Key.Space) { Pan = new(1120, 798), Board = new(684, 52), ButtonX = 1579 }],
        Her = static () => new BusyFigure(450, 104, 0.92f, isMirrored: true),
        Pose = "cook",
        CatY = 850,
        Things = new(36, 826),
        PlayButton = new(920, 520),
        Lesson = new(1400, 300),
    };

    public static KitchenPlan TwoPans { get; } = new()
    {
        Hobs =
        [
            new HobPlace("pan0", Key.F)
            {
                Pan = new(430, 798),
                PanScale = 0.88f,
                IsMirrored = true,
                Board = new(36, 44),
                BoardScale = 0.75f,
                ButtonX = 36,
            },
            new HobPlace("pan1", Key.J)
            {
                Pan = new(1490, 798),
                PanScale = 0.88f,
                Board = new(984, 44),
                BoardScale = 0.75f,
                ButtonX = 1636,
            },
        ],
        Her = static () => new BusyFigure(960, 206, 0.8f),
        Pose = "two-pans",
        CatY = 860,
        CatScale = 0.84f,
        Things = new(984, 846),
        ThingsAnchor = Anchor.Top,
        PlayButton = new(760, 560),
        Lesson = new(60, 300),
    };

    public required HobPlace[] Hobs { get; init; }
    public required Func<BusyFigure> Her { get; init; }

    /// <summary>How she stirs: the beginning of two gestures.</summary>
    public required string Pose { get; init; }
    public required float CatY { get; init; }
    public float CatScale { get; init; } = 1;

    /// <summary>What goes into the dish: its corner, or the middle of its upper edge.</summary>
    public required Vector2 Things { get; init; }
    public Anchor ThingsAnchor { get; init; } = Anchor.TopLeft;
    public required Vector2 PlayButton { get; init; }

    /// <summary>What she is told before her first dish.</summary>
    public required Vector2 Lesson { get; init; }
}

/// <summary>Where a pan stands, with its board and its button.</summary>
/// <param name="Name">What its button is called.</param>
/// <param name="Key">What does the same as the button.</param>
internal sealed record HobPlace(string Name, Key Key)
{
    /// <summary>The middle of its bottom.</summary>
    public required Vector2 Pan { get; init; }
    public float PanScale { get; init; } = 1;

    /// <summary>Its handle points to the right.</summary>
    public bool IsMirrored { get; init; }
    public required Vector2 Board { get; init; }
    public float BoardScale { get; init; } = 1;
    public required float ButtonX { get; init; }
}
