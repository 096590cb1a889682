/*
 * Shows levels, experience and a validity text on a card that swings into place. The constructor
 * builds the element tree once, with one row for each stat and skill, but leaves levels and
 * validity empty. Show then fills the rows, chooses the validity text, draws the photo and starts
 * the swing, so the same elements are refreshed on each opening.
 */
using actor;
using core;
using cutscene;
using outfit;
using userInterface;

namespace player;

/// <summary>Panel with the player's stats and skills, in the form of an ID card.</summary>
public sealed class PlayerStatPanel : ContentView
{
    private const float SwingAngle = -6, SwingSeconds = 0.4f;
    /// <summary>
    /// Rows start at 232 and are 170 apart, so the third is at 232 + 2 * 170 = 572. With a row
    /// height of 150, 20 stays free between them.
    /// </summary>
    private const float StatX = 508, SkillX = 1068, FirstRowY = 232, RowStep = 170;

    private readonly Image _card;
    private readonly PlayerAvatarView _photo = new() { X = -128, Y = 20, Width = 620, Height = 860, IsPortrait = true };
    private readonly SlotStat[] _stats;
    private readonly SlotStat[] _skills;
    private readonly Label _validity;

    public PlayerStatPanel(UITheme theme)
    {
        _stats = [.. Enum.GetValues<StatType>().Select((stat, row) => NewSlot(theme, stat, row))];
        _skills = [.. Enum.GetValues<SkillType>().Select((skill, row) => NewSlot(theme, skill, row))];
        _validity = Validity(theme);
        // Built after the rows and the validity label, because its children include them.
        _card = new Image(theme.Picture("id-card"))
        {
            Anchor = Anchor.Top,
            Pivot = Anchor.Top,
            Children =
            [
                new Label(ProfileTexts.Card, theme.Style("greeting") with { Size = 50 }) { X = 72, Y = 99 },
                Photo(theme),
                Signature(theme),
                _validity,
                .. _stats,
                .. _skills,
                new CloseButton(theme, UISystem.Panels.Pop) { Name = "close", X = 20, Y = 44 },
            ],
        };
        Children = [theme.CreateBackdrop(), _card];
    }

    private static bool HasPaidDebt => SystemLocator.CutsceneSystem.IsComplete(Stage.Current.Content.Get<CutsceneGraph>("Lunas"));

    // Filled only here: the values can't change while the panel is open.
    public override void Show()
    {
        // The index serves as both row and enum value, here and for the skills. This needs enum
        // values that run from 0 without gaps; otherwise a row would show another stat's level
        // under its label.
        for (int i = 0; i < _stats.Length; i++) _stats[i].Set(GLOBAL.Player.GetStatLevel((StatType)i));
        for (int i = 0; i < _skills.Length; i++) _skills[i].Set(GLOBAL.Player.GetSkillLevel((SkillType)i));
        _validity.Text = HasPaidDebt ? ProfileTexts.ValidityWithoutDebt : ProfileTexts.Validity;
        _photo.Draw(Expression.Normal);
        base.Show();
        Stage.Tweens.Run(SwingAngle, 0, SwingSeconds, angle => _card.Angle = angle).With(Ease.Out);
    }

    /// <summary>
    /// The photo is wider than this window and centred in it: (364 - 620) / 2 = -128. The mask cuts
    /// off the rest. The fill comes first in the list, to lie behind the figure.
    /// </summary>
    private Mask Photo(UITheme theme) => new()
    {
        Shape = new UIPicture(theme.Picture("card").Picture, 36),
        X = 78,
        Y = 238,
        Width = 364,
        Height = 484,
        Children = [new Fill(Color.Hex("#D9714A")), _photo],
    };

    private static Label Signature(UITheme theme) => new(GLOBAL.Player.Name, theme.Style("name") with { Size = 52 })
    {
        X = 60,
        Y = 749,
        Width = 400,
        TextAlign = TextAlign.Center,
        IsLiteral = true, // typed by the player
        LongStyle = theme.Style("name") with { Size = 38 },
    };

    private static Label Validity(UITheme theme)
    {
        TextStyle small = theme.Style("small") with { Size = 28, LineHeight = 36, Color = theme.Color("smallOnCard") };
        return new Label("", small) { X = 60, Y = 824, Width = 400, TextAlign = TextAlign.Center };
    }

    private static SlotStat NewSlot(UITheme theme, StatType stat, int row) =>
        new(theme, stat.StatIcon(), stat.GetStatLabel()) { X = StatX, Y = FirstRowY + row * RowStep };

    private static SlotStat NewSlot(UITheme theme, SkillType skill, int row) =>
        new(theme, skill.SkillIcon(), skill.GetSkillLabel()) { X = SkillX, Y = FirstRowY + row * RowStep };
}
