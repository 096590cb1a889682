using actor;
using core;
using environment;
using outfit;
using player;
using userInterface;

namespace minigame;

/// <summary>Pay and requirements of a job. If they are met, there is a button to start working.</summary>
internal sealed class WorkInfo : Panel
{
    private const float PictureScale = 0.52f;
    private const float IconSize = 64, PieceSize = 72, PaleOpacity = 0.55f;

    // Layout of a stat: the longest name, "Communication", fits between the icon and the levels.
    private const float StatIconSize = 56, NameX = 76;

    private readonly UITheme _theme;
    private readonly WorkData _texts = GLOBAL.WorkData;

    public WorkInfo(UITheme theme, Work work, Action<Work> start) : base(theme, work.workName, isIndigo: true)
    {
        _theme = theme;
        StatType[] stats = Enum.GetValues<StatType>();
        Children =
        [
            new WorkPicture(work, PictureScale, top: 130) { Y = 2, Width = 992, Height = 304 },
            PerHour("coin", $"+{work.moneyMake}", y: 112),
            PerHour("energy", $"-{WorkMiniGameUI.HourEnergy}", y: 204),
            .. stats.Select((stat, i) => Stat(stat, work.skillReqs.FirstOrDefault(asked => asked.type == stat), i)),
            .. work.dressCode is { } clothes ? [Clothes(clothes, work.HasClothes)] : (Element[])[],
            work.MeetsRequirements() ? StartButton(work, start) : Refusal(work),
            new CloseButton(theme, UISystem.Panels.Pop) { Name = "close" },
        ];
    }

    /// <summary>Shows what an hour of work earns or costs.</summary>
    private Image PerHour(string icon, string amount, float y) => new(_theme.Picture("chip"))
    {
        Anchor = Anchor.TopRight,
        X = -20,
        Y = y,
        Padding = _theme.Inside("chip"),
        Align = Anchor.Left,
        Children =
        [
            _theme.IconOn("chip", icon),
            new Row
            {
                Spacing = 6,
                Align = Anchor.Left,
                Children = [new Label(amount, _theme.Text("name")), new Label(_texts.perHour, _theme.Text("small"))],
            },
        ],
    };

    private Image Stat(StatType stat, StatReq? asked, int i) => new(Row(isAsked: asked is not null))
    {
        X = i % 2 * 504,
        Y = 330 + i / 2 * 104,
        Width = 488,
        Align = Anchor.Left,
        Children = asked is null ? Unasked(stat) : Asked(stat, asked),
    };

    private Element[] Asked(StatType stat, StatReq asked)
    {
        TextStyle number = _theme.Text("answer") with { Size = 28 };
        return
        [
            IconOf(stat),
            new Label(stat.GetStatLabel(), _theme.Text("small") with { Size = 28 }) { X = NameX, Wraps = false },
            new Label($"Lv {asked.level}", number) { Anchor = Anchor.Right, X = -118, Wraps = false },
            OwnLevel(stat, Colored(number, asked.IsMet)),
        ];
    }

    /// <summary>Shows the player's level of a stat that the job doesn't require.</summary>
    private Element[] Unasked(StatType stat)
    {
        TextStyle pale = _theme.Text("small") with { Size = 28, Color = _theme.Color("second") };
        Image icon = IconOf(stat);
        icon.Opacity = PaleOpacity;
        return [icon, new Label(stat.GetStatLabel(), pale) { X = NameX, Wraps = false }, OwnLevel(stat, pale)];
    }

    private Image IconOf(StatType stat) =>
        new(_theme.Icon($"{stat}".ToLowerInvariant())) { X = 12, Width = StatIconSize, Height = StatIconSize };

    private static Label OwnLevel(StatType stat, TextStyle style) =>
        new($"(Lv {SystemLocator.StatSystem.GetLevel(stat).level})", style) { Anchor = Anchor.Right, X = -18, Wraps = false };

    /// <summary>Shows the required outfit. Pieces that the player doesn't own are pale.</summary>
    private Image Clothes(Outfit outfit, bool isOwned) => new(Row(isAsked: true))
    {
        Y = 548,
        Width = 992,
        Align = Anchor.Left,
        Children =
        [
            new Row
            {
                X = 14,
                Spacing = 8,
                Align = Anchor.Left,
                Children = [.. outfit.costumes.Select(PieceOf), new Label(_texts.dressCode, _theme.Text("text"))],
            },
            new Label(outfit.outfitName, Colored(_theme.Text("answer"), isOwned)) { Anchor = Anchor.Right, X = -96 },
            new Image(_theme.Icon(isOwned ? "check" : "lock")) { Anchor = Anchor.Right, X = -20, Width = IconSize, Height = IconSize },
        ],
    };

    private static Image PieceOf(CostumeData costume) => new(GLOBAL.PersonPictures.CostumeIcon(costume.id))
    {
        Width = PieceSize,
        Height = PieceSize,
        Opacity = SystemLocator.CostumeSystem.OwnedCostumes.Contains(costume) ? 1 : PaleOpacity,
    };

    private TextButton StartButton(Work work, Action<Work> start) => new(_theme, _texts.mulaiKerja, isMain: true)
    {
        Name = "start",
        X = 246,
        Y = 656,
        Width = 500,
        Height = 108,
        Sound = ButtonSound.None,
        Shortcut = Key.Space,
        Clicked = () => start(work),
        Style = _theme.Text("button") with { Size = 40 },
    };

    private KeeperNote Refusal(Work work) => new(_theme, work.keeper, width: 992)
    {
        Name = "refusal",
        Y = 650,
        Words = work.skillReqs.All(static asked => asked.IsMet) ? work.clothes : $"{work.notYet}   {SchoolsFor(work)}",
    };

    /// <summary>Lists the schools for the stats that are too low, and whether they are still locked.</summary>
    private string SchoolsFor(Work work)
    {
        string soon = SystemLocator.EnvironmentSystem.IsLocked(_texts.schoolStreet) ? $" {_texts.opensSoon}" : "";
        return string.Join("   ",
            from asked in work.skillReqs
            where !asked.IsMet
            group asked.type.GetStatSpriteTag() by asked.type.GetSchool() into taught
            select $"{string.Concat(taught)} {taught.Key}{soon}");
    }

    private UIPicture Row(bool isAsked) =>
        new(_theme.Stage.Pictures.Get(isAsked ? "minigames/jobs/row" : "minigames/jobs/row-none"), new Edges(36, 0, 36, 0));

    private TextStyle Colored(TextStyle style, bool isEnough) => style with { Color = _theme.Color(isEnough ? "enough" : "refused") };
}
