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

    // Distance between two notes.
    private const float Gap = 10;

    // Additional distance between notes side by side.
    private const float ExtraColumnGap = 6;

    private readonly VirtualList<QuestSlot.Content, QuestSlot> _notes;
    private readonly Image _emptyPage;

    public QuestPanel(UITheme theme)
    {
        _notes = CreateNoteList(theme);
        _emptyPage = new Image(theme.Picture("note"))
        {
            Anchor = Anchor.Center,
            Padding = new Edges(56, 44, 56, 40),
            Children = [new EmptyPage(theme, QuestTexts.NoQuests)],
        };
        Children =
        [
            theme.CreateBackdrop(),
            new ScreenPage
            {
                Children =
                [
                    new Image(theme.Picture("board")) { X = 72, Y = 64 },
                    _notes,
                    _emptyPage,
                    new Scroller(theme, _notes) { X = 1797, Y = 176, Width = 14, Height = 760 },
                    CreateTitle(theme),
                    new CloseButton(theme, UISystem.Panels.Pop) { Name = "close", Anchor = Anchor.TopLeft, X = 1772, Y = 44 },
                ],
            },
        ];
    }

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public override void Show()
    {
        // Appointments are on Sundays. On other days there is no villager to guide the player character to.
        foreach (AppointmentQuestInstance appointment in Quests.ActiveQuests.OfType<AppointmentQuestInstance>())
        {
            if (appointment.CanGuideToday) appointment.EnqueueGuide();
            else if (!AppointmentQuestInstance.IsToday) appointment.ShowGuide(false);
        }
        Refresh();
        base.Show();
    }

    public override void Hide()
    {
        SystemLocator.NotificationState.Quests.Clear();
        base.Hide();
    }

    private VirtualList<QuestSlot.Content, QuestSlot> CreateNoteList(UITheme theme) =>
        new(() => new QuestSlot(theme, ClaimReward, ToggleGuide), static (slot, content) => slot.Set(content))
        {
            X = 115,
            Y = 152,
            Width = Columns * (QuestSlot.FixedWidth + ExtraColumnGap) + Gap,
            Height = Rows * (QuestSlot.FixedHeight + Gap),
            Columns = Columns,
            RowHeight = QuestSlot.FixedHeight,
            Spacing = Gap,
        };

    private static Image CreateTitle(UITheme theme) => new(theme.Picture("title-sign"))
    {
        Anchor = Anchor.Top,
        Y = 44,
        Padding = theme.GetPadding("title-sign"),
        Align = Anchor.Center,
        Children = [new Label(QuestTexts.Quests, theme.Style("titleIndigo"))],
    };

    private void Refresh()
    {
        ScriptedQuest? wedding = FindWedding();
        // The wedding is already planned, or the player character wants to break up.
        bool hidesWeddingGoals = GLOBAL.WeddingCutscene is not null || Romance.WantsToBreakUp;
        IEnumerable<QuestSlot.Content> notes = Quests.QuestsToClaim.Concat(Quests.ActiveQuests.OrderByDescending(IsSavingsGoal))
            .Where(static quest => quest is not AntagonistQuestInstance { IsExpired: true })
            .Where(quest => !hidesWeddingGoals || !IsWeddingGoal(quest))
            .Select(static quest => new QuestSlot.Content(quest));
        _notes.Items = wedding is not null
            ? [new QuestSlot.Content(Wedding: wedding), default, .. notes] // the wedding covers two slots
            : [.. notes];
        _emptyPage.IsVisible = _notes.Items.Count == 0;
    }

    private static bool IsWeddingGoal(IQuestInstance quest) =>
        quest.Data is ScriptedQuest { type: ScriptedQuestType.NikahWithBachelor or ScriptedQuestType.Wedding };

    /// <summary>Whether the player saves up for this quest. Such quests come first.</summary>
    private static bool IsSavingsGoal(IQuestInstance quest) => quest is MoneyGoalQuestInstance || IsWeddingGoal(quest);

    /// <summary>
    /// Returns the quest of the planned wedding, or null. There is none if the player character has said that she wants to break
    /// up.
    /// </summary>
    private ScriptedQuest? FindWedding() => GLOBAL.WeddingCutscene is { } cutscene && !Romance.WantsToBreakUp
        ? Stage.Content.All<ScriptedQuest>().FirstOrDefault(quest => quest.cutscene == cutscene)
        : null;

    private void ClaimReward(IQuestInstance quest)
    {
        Quests.ClaimReward(quest);
        Refresh();
        // Items and coins are visible in the bag and on the HUD, but a new recipe needs a notification.
        foreach (RecipeModifier recipeReward in quest.Data.reward.OfType<RecipeModifier>())
        {
            string recipeName = BagTexts.RecipeName.GetText(recipeReward.recipe.Name);
            SystemLocator.UISystem.ShowFeedback(BagTexts.ItemReceived.GetText(recipeName), recipeReward.recipe.Icon);
        }
    }

    /// <summary>
    /// Shows why no guide can lead to the quest's goal now. The previous guide continues, so the check mark stays on the quest that the
    /// arrow leads to.
    /// </summary>
    private static void ExplainMissingGuide(string reason)
    {
        SystemLocator.ActorSystem.Guides.ActivateNext();
        SystemLocator.UISystem.ShowFeedback(reason, Stage.Current.Theme.Icon("clock").Picture);
    }

    private void ToggleGuide(QuestInstance quest)
    {
        if (quest.GuideShown) DirectionGuidePool.ReleaseAll();
        else
        {
            quest.ShowGuide(true);
            if (quest.ClosedText is { } reason) ExplainMissingGuide(reason);
        }
        _notes.Refresh();
    }
}
