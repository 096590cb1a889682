using actor;
using core;
using cutscene;
using player;
using relation;
using userInterface;

namespace phone;

/// <summary>Card with the villager's portrait, his affection, and the stats that the next cutscene with him requires.</summary>
internal sealed class VillagerCard : Image
{
    // Half the size as in a dialogue. The card shows only a part of the portrait.
    private const float PortraitScale = 0.5f;

    private readonly UITheme _theme;
    private readonly Image _portrait = new()
    {
        X = -38,
        Y = -14,
        Width = PersonPainter.PortraitBounds.Width * PortraitScale,
        Height = PersonPainter.PortraitBounds.Height * PortraitScale,
    };
    private readonly HeartView _hearts;
    private readonly Gauge _progress;
    private readonly AntagonistBar _patience;
    private readonly Row _requirements = new() { X = 276, Y = 158, Spacing = 20, Align = Anchor.Left };

    public VillagerCard(UITheme theme) : base(theme.Picture("villager-card"))
    {
        _theme = theme;
        _hearts = new HeartView(theme) { Source = null, X = 250, Y = 18 };
        _progress = new Gauge(theme, "experience") { X = 270, Y = 104, Width = 310, AnimationSeconds = 0 };
        _patience = new AntagonistBar(theme) { Source = null, X = 216, Y = 70 };
        (Width, Height) = (Source!.Size.X, Source.Size.Y); // without this, the portrait would enlarge the card
        Children =
        [
            new Mask { Shape = Source, Width = Length.Fill, Height = Length.Fill, Children = [_portrait] },
            _hearts,
            _progress,
            _patience,
            _requirements,
        ];
    }

    public void Set(IActor villager)
    {
        _portrait.Source = villager.Data.RenderData.photo;
        _hearts.Set(villager);
        LevelProgress level = villager.GetLevel();
        int nextLevelExp = level.level == level.maxLevel ? level.totalExp : level.totalExp - level.exp + level.expForNext;
        _progress.IsVisible = _hearts.IsVisible && !villager.IsRejected(); // his affection can't rise any more
        _progress.Show(level.totalExp, nextLevelExp);
        _patience.Set(villager);
    }

    /// <summary>Shows the stats that a cutscene requires, and whether the player character has them.</summary>
    /// <param name="cutscene">The next cutscene with the villager, or null.</param>
    public void ShowRequirements(CutsceneGraph? cutscene)
    {
        IEnumerable<Element> requirements =
            from stat in Enum.GetValues<StatType>()
            let level = cutscene?.GetRequiredLevel(stat) ?? 0
            where level > 0
            select new RequirementLabel(_theme, stat.StatIcon()!, level, isMet: GLOBAL.Player.GetStatLevel(stat).level >= level);
        TextStyle titleStyle = _theme.Style("answer") with { Size = 28, Color = _theme.Color("second") };
        _requirements.Children = [new Label(PhoneTexts.RequiredStats, titleStyle) { Wraps = false }, .. requirements];
        _requirements.IsVisible = _requirements.Children.Count > 1;
    }
}
