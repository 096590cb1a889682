/*
 * Builds the detail window of one job from top to bottom: picture, hourly pay and energy cost, a
 * grid with a cell for each stat, the dress code if there is one, and a last row that depends on
 * Work.MeetsRequirements. If that holds, the last row is a start button that hands the job to the
 * callback from WorkShopPanel; otherwise it is a note in which the employer refuses. Everything is
 * read once in the constructor, so a change in stats or clothes shows only in a new window.
 */
using actor;
using core;
using environment;
using outfit;
using player;
using userInterface;

namespace minigame;

/// <summary>Pay and requirements of a job. If they are met, there is a button to start working.</summary>
internal sealed class WorkInfo : PaperWindow
{
    private const float PictureScale = 0.52f;
    private const float IconSize = 64, CostumeIconSize = 72;

    // For stats that the job doesn't require, and clothes that the player doesn't own.
    private const float PaleOpacity = 0.55f;

    // Layout of a stat: the longest name, "Communication", fits between the icon and the levels.
    private const float StatIconSize = 56, NameX = 76;

    private readonly UITheme _theme;
    private readonly WorkData _workData = GLOBAL.WorkData;

    public WorkInfo(UITheme theme, Work work, Action<Work> onStart) : base(theme, work.workName, isIndigo: true)
    {
        _theme = theme;
        // The position in this array picks the grid cell. Four stats fill the rows at Y 330 and
        // 434; a fifth would start at 538 and run into the dress code row at 548.
        StatType[] stats = Enum.GetValues<StatType>();
        Children =
        [
            new WorkPicture(work, PictureScale, hiddenTop: 130) { Y = 2, Width = 992, Height = 304 },
            CreateAmountPerHour("coin", $"+{work.moneyMake}", y: 112),
            CreateAmountPerHour("energy", $"-{WorkMiniGameUI.HourEnergy}", y: 204),
            .. stats.Select((stat, i) => CreateStatRow(stat, work.skillReqs.FirstOrDefault(requirement => requirement.type == stat), i)),
            .. work.dressCode is { } outfit ? [CreateDressCodeRow(outfit, work.HasClothes)] : (Element[])[],
            work.MeetsRequirements() ? CreateStartButton(work, onStart) : CreateRefusal(work),
            new CloseButton(theme, UISystem.Panels.Pop) { Name = "close" },
        ];
    }

    /// <summary>Shows what an hour of work earns or costs.</summary>
    private Image CreateAmountPerHour(string icon, string amount, float y) => new(_theme.Picture("chip"))
    {
        Anchor = Anchor.TopRight,
        X = -20,
        Y = y,
        Padding = _theme.GetPadding("chip"),
        Align = Anchor.Left,
        Children =
        [
            _theme.CreateIconOn("chip", icon),
            new Row
            {
                Spacing = 6,
                Align = Anchor.Left,
                Children = [new Label(amount, _theme.Style("name")), new Label(_workData.perHour, _theme.Style("small"))],
            },
        ],
    };

    /// <summary>
    /// Fills the grid from left to right, then down: index 3 gives X = 1 * 504 and Y = 330 + 1 *
    /// 104 = 434. A null requirement means that the job doesn't ask for this stat, which selects
    /// the plain row picture and the pale content.
    /// </summary>
    private Image CreateStatRow(StatType stat, StatReq? requirement, int index) => new(GetRowPicture(isRequired: requirement is not null))
    {
        // Two columns.
        X = index % 2 * 504,
        Y = 330 + index / 2 * 104,
        Width = 488,
        Align = Anchor.Left,
        Children = requirement is null ? CreateOtherStat(stat) : CreateRequiredStat(stat, requirement),
    };

    /// <summary>
    /// Puts the required level to the left of the player's own, and colors only the latter. A level
    /// equal to the requirement counts as met.
    /// </summary>
    private Element[] CreateRequiredStat(StatType stat, StatReq requirement)
    {
        TextStyle levelStyle = _theme.Style("answer") with { Size = 28 };
        return
        [
            CreateStatIcon(stat),
            new Label(stat.GetStatLabel(), _theme.Style("small") with { Size = 28 }) { X = NameX, Wraps = false },
            new Label($"Lv {requirement.level}", levelStyle) { Anchor = Anchor.Right, X = -118, Wraps = false },
            CreatePlayerLevel(stat, Colored(levelStyle, requirement.IsMet)),
        ];
    }

    /// <summary>Shows the player's level of a stat that the job doesn't require.</summary>
    private Element[] CreateOtherStat(StatType stat)
    {
        TextStyle paleStyle = _theme.Style("small") with { Size = 28, Color = _theme.Color("second") };
        Image icon = CreateStatIcon(stat);
        icon.Opacity = PaleOpacity;
        return [icon, new Label(stat.GetStatLabel(), paleStyle) { X = NameX, Wraps = false }, CreatePlayerLevel(stat, paleStyle)];
    }

    /// <summary>
    /// The icon name is the enum member's name in lower case, so renaming a stat type also changes
    /// which icon is looked up. The invariant culture keeps the result the same in every system
    /// language.
    /// </summary>
    private Image CreateStatIcon(StatType stat) =>
        new(_theme.Icon($"{stat}".ToLowerInvariant())) { X = 12, Width = StatIconSize, Height = StatIconSize };

    private static Label CreatePlayerLevel(StatType stat, TextStyle style) =>
        new($"(Lv {SystemLocator.StatSystem.GetLevel(stat).level})", style) { Anchor = Anchor.Right, X = -18, Wraps = false };

    /// <summary>Shows the required outfit. Pieces that the player doesn't own are pale.</summary>
    private Image CreateDressCodeRow(Outfit outfit, bool isOwned) => new(GetRowPicture(isRequired: true))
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
                Children = [.. outfit.costumes.Select(CreateCostumeIcon), new Label(_workData.dressCode, _theme.Style("text"))],
            },
            new Label(outfit.outfitName, Colored(_theme.Style("answer"), isOwned)) { Anchor = Anchor.Right, X = -96 },
            new Image(_theme.Icon(isOwned ? "check" : "lock")) { Anchor = Anchor.Right, X = -20, Width = IconSize, Height = IconSize },
        ],
    };

    /// <summary>
    /// Ownership is checked for each piece here, while the check mark or lock at the end of the row
    /// stands for the outfit as a whole.
    /// </summary>
    private static Image CreateCostumeIcon(CostumeData costume) => new(GLOBAL.PersonPictures.CostumeIcon(costume.id))
    {
        Width = CostumeIconSize,
        Height = CostumeIconSize,
        Opacity = SystemLocator.CostumeSystem.OwnedCostumes.Contains(costume) ? 1 : PaleOpacity,
    };

    /// <summary>
    /// The button itself is silent because the callback plays its own sound once the shift has
    /// loaded.
    /// </summary>
    private TextButton CreateStartButton(Work work, Action<Work> onStart) => new(_theme, _workData.mulaiKerja, isMain: true)
    {
        Name = "start",
        X = 246,
        Y = 656,
        Width = 500,
        Height = 108,
        Sound = ButtonSound.None,
        Shortcut = Key.Space,
        Clicked = () => onStart(work),
        Style = _theme.Style("button") with { Size = 40 },
    };

    /// <summary>
    /// Used only when MeetsRequirements is false, so at least one stat is too low or the outfit is
    /// missing. GetRefusal relies on this.
    /// </summary>
    private KeeperNote CreateRefusal(Work work) => new(_theme, work.keeper, width: 992)
    {
        Name = "refusal",
        Y = 650,
        Text = GetRefusal(work),
    };

    /// <summary>What the employer says: where to train the stats that are too low or, if there are none, what to wear.</summary>
    private string GetRefusal(Work work)
    {
        // Also true for a job without stat requirements, since All holds for an empty list. If
        // both stats and clothes are lacking, only the stats are mentioned; the clothes come up
        // once the levels suffice.
        bool lacksOnlyClothes = work.skillReqs.All(static requirement => requirement.IsMet);
        return lacksOnlyClothes ? work.clothes : $"{work.notYet}   {GetSchools(work)}";
    }

    /// <summary>Lists the schools for the stats that are too low, and whether they are still locked.</summary>
    private string GetSchools(Work work)
    {
        // The lock is that of the street, not of a single school, so the same hint follows each
        // school in the list.
        string lockedHint = SystemLocator.EnvironmentSystem.IsLocked(_workData.schoolStreet) ? $" {_workData.opensSoon}" : "";
        // Groups by training place, so a school is named once with the icons of all its stats that
        // are too low. Two such stats with the same place give one entry, with both icons before
        // the name; different places give entries separated by three spaces.
        return string.Join("   ",
            from requirement in work.skillReqs
            where !requirement.IsMet
            group requirement.type.GetStatSpriteTag() by requirement.type.GetTrainingPlace() into icons
            select $"{string.Concat(icons)} {icons.Key}{lockedHint}");
    }

    private UIPicture GetRowPicture(bool isRequired) =>
        new(_theme.Stage.Pictures.Get(isRequired ? "minigames/jobs/row" : "minigames/jobs/row-none"), new Edges(36, 0, 36, 0));

    /// <summary>
    /// The with expression makes a copy, so the style passed in keeps its color for other labels.
    /// </summary>
    private TextStyle Colored(TextStyle style, bool isEnough) => style with { Color = _theme.Color(isEnough ? "enough" : "refused") };
}
