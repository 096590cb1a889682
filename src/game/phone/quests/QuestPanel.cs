using actor;
using core;
using cutscene;
using item;
using player;
using quest;
using relation;
using userInterface;

namespace phone;

/// <summary>Quest app: a notice board with finished quests, whose reward can be claimed, and active ones.</summary>
public sealed class QuestPanel : ContentView
{
    private const int Columns = 2, Rows = 4;

    // Vertical distance between two notes.
    private const float Gap = 10;

    // Additional distance between notes side by side.
    private const float Aside = 6;

    private readonly VirtualList<QuestSlot.Content, QuestSlot> _papers;
    private readonly Image _emptyPage;

    public QuestPanel(UITheme theme)
    {
        _papers = Papers(theme);
        _emptyPage = new Image(theme.Picture("note"))
        {
            Anchor = Anchor.Middle,
            Padding = new Edges(56, 44, 56, 40),
            Children = [new EmptyPage(theme, QuestTexts.NoQuests)],
        };
        Children =
        [
            theme.Shade(),
            new ScreenPage
            {
                Children =
                [
                    new Image(theme.Picture("board")) { X = 72, Y = 64 },
                    _papers,
                    _emptyPage,
                    new Scroller(theme, _papers) { X = 1797, Y = 176, Width = 14, Height = 760 },
                    Title(theme),
                    new CloseButton(theme, UISystem.Panels.Pop) { Name = "close", Anchor = Anchor.TopLeft, X = 1772, Y = 44 },
                ],
            },
        ];
    }

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public override void Show()
    {
        // Appointments are on Sundays. On other days there is no villager to guide the player character to.
        foreach (AppointmentQuestInstance date in Quests.ActiveQuests.OfType<AppointmentQuestInstance>())
        {
            if (date.LeadsToday) date.OfferGuide();
            else if (!AppointmentQuestInstance.IsToday) date.ShowGuide(false);
        }
        Refresh();
        base.Show();
    }

    public override void Hide()
    {
        SystemLocator.NotificationState.Quests.Clear();
        base.Hide();
    }

    private VirtualList<QuestSlot.Content, QuestSlot> Papers(UITheme theme) =>
        new(() => new QuestSlot(theme, ClaimReward, ToggleMap), static (slot, content) => slot.Set(content))
        {
            X = 115,
            Y = 152,
            Width = Columns * (QuestSlot.FixedWidth + Aside) + Gap,
            Height = Rows * (QuestSlot.FixedHeight + Gap),
            Columns = Columns,
            RowHeight = QuestSlot.FixedHeight,
            Spacing = Gap,
        };

    private static Image Title(UITheme theme) => new(theme.Picture("title-sign"))
    {
        Anchor = Anchor.Top,
        Y = 44,
        Padding = theme.Inside("title-sign"),
        Align = Anchor.Middle,
        Children = [new Label(QuestTexts.Quests, theme.Text("titleIndigo"))],
    };

    private void Refresh()
    {
        ScriptedQuest? wedding = FindWedding();
        // The wedding is already planned, or the player character wants to break up.
        bool needsNoFeast = GLOBAL.WeddingCutscene is not null || Romance.WantsToPart;
        IEnumerable<QuestSlot.Content> papers = Quests.QuestsToClaim.Concat(Quests.ActiveQuests.OrderByDescending(AsksForCoins))
            .Where(static quest => quest is not AntagonistQuestInstance { IsFail: true })
            .Where(quest => !needsNoFeast || !AsksForFeast(quest))
            .Select(static quest => new QuestSlot.Content(quest));
        _papers.Items = wedding is not null
            ? [new QuestSlot.Content(Wedding: wedding), default, .. papers]
            : [.. papers];
        _emptyPage.IsVisible = _papers.Items.Count == 0;
    }

    private static bool AsksForFeast(IQuestInstance quest) =>
        quest.Data is ScriptedQuest { type: ScriptedQuestType.NikahWithBachelor or ScriptedQuestType.Wedding };

    /// <summary>Whether the player saves up for this quest. Such quests come first.</summary>
    private static bool AsksForCoins(IQuestInstance quest) => quest is MoneyGoalQuestInstance || AsksForFeast(quest);

    /// <summary>
    /// Returns the quest of the planned wedding, or null. There is none if the player character has said that she wants to break
    /// up.
    /// </summary>
    private ScriptedQuest? FindWedding() => GLOBAL.WeddingCutscene is { } scene && !Romance.WantsToPart
        ? Stage.Content.All<ScriptedQuest>().FirstOrDefault(quest => quest.cutscene == scene)
        : null;

    private void ClaimReward(IQuestInstance quest)
    {
        Quests.ClaimReward(quest);
        Refresh();
        // Items and coins are visible in the bag and on the HUD, but a new recipe needs a notification.
        foreach (RecipeModifier learnt in quest.Data.reward.OfType<RecipeModifier>())
        {
            SystemLocator.UISystem.Answer(BagTexts.Got.GetText(BagTexts.RecipeFor.GetText(learnt.recipe.Name)), learnt.recipe.Icon);
        }
    }

    /// <summary>
    /// Shows why no guide can lead to the quest's goal now. The previous guide continues, so that the check mark stays on the quest
    /// that the arrow leads to.
    /// </summary>
    private static void Refuse(string sign)
    {
        SystemLocator.ActorSystem.Guides.TakeTurns();
        SystemLocator.UISystem.Answer(sign, Stage.Current.Theme.Icon("clock").Picture);
    }

    private void ToggleMap(QuestInstance quest)
    {
        if (quest.GuideShown) DirectionGuidePool.SendAway();
        else
        {
            quest.ShowGuide(true);
            if (quest.Refusal is { } sign) Refuse(sign);
        }
        _papers.Refresh();
    }
}
