using System.Numerics;

namespace minigame;

/// <summary>Layout of the cooking game, for one pan or two.</summary>
internal sealed record KitchenPlan
{
    public static KitchenPlan OnePan { get; } = new()
    {
        Hobs = [new HobPlace("pan0", Key.Space) { Pan = new(1120, 798), Board = new(684, 52), ButtonX = 1579 }],
        Her = static () => new MiniGameCharacter(450, 104, 0.92f, isMirrored: true),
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
        Her = static () => new MiniGameCharacter(960, 206, 0.8f),
        Pose = "two-pans",
        CatY = 860,
        CatScale = 0.84f,
        Things = new(984, 846),
        ThingsAnchor = Anchor.Top,
        PlayButton = new(760, 560),
        Lesson = new(60, 300),
    };

    public required HobPlace[] Hobs { get; init; }
    public required Func<MiniGameCharacter> Her { get; init; }

    /// <summary>Common beginning of the names of two gestures, which alternate while the player character stirs.</summary>
    public required string Pose { get; init; }
    public required float CatY { get; init; }
    public float CatScale { get; init; } = 1;

    /// <summary>
    /// Position of the ingredient list: its upper left corner, or the center of its upper edge, as <see cref="ThingsAnchor"/>
    /// says.
    /// </summary>
    public required Vector2 Things { get; init; }
    public Anchor ThingsAnchor { get; init; } = Anchor.TopLeft;
    public required Vector2 PlayButton { get; init; }

    /// <summary>Position of the tutorial's text.</summary>
    public required Vector2 Lesson { get; init; }
}

/// <summary>Layout of a pan with its board and its button.</summary>
/// <param name="Name">Name of the button.</param>
/// <param name="Key">Keyboard shortcut of the button.</param>
internal sealed record HobPlace(string Name, Key Key)
{
    /// <summary>Center of the pan's bottom.</summary>
    public required Vector2 Pan { get; init; }
    public float PanScale { get; init; } = 1;

    /// <summary>Whether the handle points to the right.</summary>
    public bool IsMirrored { get; init; }
    public required Vector2 Board { get; init; }
    public float BoardScale { get; init; } = 1;
    public required float ButtonX { get; init; }
}
