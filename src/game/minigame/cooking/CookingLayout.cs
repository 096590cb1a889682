using System.Numerics;

namespace minigame;

/// <summary>Layout of the cooking game, for one pan or two.</summary>
internal sealed record CookingLayout
{
    public static CookingLayout OnePan { get; } = new()
    {
        Pans = [new PanLayout("pan0", Key.Space) { PanPosition = new(1120, 798), BoardPosition = new(684, 52), ButtonX = 1579 }],
        CreateFigure = static () => new MiniGameCharacter(x: 450, y: 104, scale: 0.92f, isMirrored: true),
        GesturePrefix = "cook",
        CatY = 850,
        IngredientsPosition = new(36, 826),
        PlayButtonPosition = new(920, 520),
        TutorialPosition = new(1400, 300),
    };

    public static CookingLayout TwoPans { get; } = new()
    {
        Pans =
        [
            new PanLayout("pan0", Key.F)
            {
                PanPosition = new(430, 798),
                PanScale = 0.88f,
                IsMirrored = true,
                BoardPosition = new(36, 44),
                BoardScale = 0.75f,
                ButtonX = 36,
            },
            new PanLayout("pan1", Key.J)
            {
                PanPosition = new(1490, 798),
                PanScale = 0.88f,
                BoardPosition = new(984, 44),
                BoardScale = 0.75f,
                ButtonX = 1636,
            },
        ],
        CreateFigure = static () => new MiniGameCharacter(x: 960, y: 206, scale: 0.8f),
        GesturePrefix = "two-pans",
        CatY = 860,
        CatScale = 0.84f,
        IngredientsPosition = new(984, 846),
        IngredientsAnchor = Anchor.Top,
        PlayButtonPosition = new(760, 560),
        TutorialPosition = new(60, 300),
    };

    /// <summary>The pans, from left to right.</summary>
    public required PanLayout[] Pans { get; init; }
    public required Func<MiniGameCharacter> CreateFigure { get; init; }

    /// <summary>Common beginning of the names of two gestures, which alternate while the player character stirs.</summary>
    public required string GesturePrefix { get; init; }
    public required float CatY { get; init; }
    public float CatScale { get; init; } = 1;

    /// <summary>
    /// Position of the ingredient list: its upper left corner, or the center of its upper edge, as <see cref="IngredientsAnchor"/>
    /// says.
    /// </summary>
    public required Vector2 IngredientsPosition { get; init; }
    public Anchor IngredientsAnchor { get; init; } = Anchor.TopLeft;
    public required Vector2 PlayButtonPosition { get; init; }

    /// <summary>Position of the tutorial's text.</summary>
    public required Vector2 TutorialPosition { get; init; }
}

/// <summary>Layout of a pan with its board and its button.</summary>
/// <param name="Name">Name of the button, by which tests find it.</param>
/// <param name="Key">Keyboard shortcut of the button.</param>
internal sealed record PanLayout(string Name, Key Key)
{
    /// <summary>Center of the pan's bottom.</summary>
    public required Vector2 PanPosition { get; init; }
    public float PanScale { get; init; } = 1;

    /// <summary>Whether the handle points to the right.</summary>
    public bool IsMirrored { get; init; }
    public required Vector2 BoardPosition { get; init; }
    public float BoardScale { get; init; } = 1;
    public required float ButtonX { get; init; }
}
