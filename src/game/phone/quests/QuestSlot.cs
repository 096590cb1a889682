using System.Numerics;
using core;
using outfit;
using quest;
using userInterface;

namespace phone;

/// <summary>A place on the notice board: the paper of one quest. Before a wedding the first one is as wide as two.</summary>
internal sealed class QuestSlot : Element
{
    public const float Wide = 832, High = 192;

    private const float HeadSize = 112;

    // From the left edge of the paper: without a thing that she is to bring, and with it.
    private const float TextX = 160, TextBesideThing = 284;

    // To the right of the text: the claim button, and each small one.
    private const float Rim = 36, ClaimRoom = 200, ButtonRoom = 108;

    private readonly Kit _kit;
    private readonly Action<IQuestInstance> _claim;
    private readonly Action<QuestInstance> _toggleMap;
    private readonly WeddingNote _wedding;
    private readonly Image _paper = new() { Width = Wide, Height = High };
    private readonly Image _head = new() { X = 24, Y = 36, Width = HeadSize, Height = HeadSize };
    private readonly Image _new;
    private readonly ItemSlot _thing;
    private readonly Label _title;
    private readonly Label _words;
    private readonly Gauge _days;
    private readonly Label _daysLeft;
    private readonly QuestRewardView _rewards;
    private readonly TextButton _claimButton;
    private readonly IconButton _map;
    private readonly Image _leads;
    private readonly IconButton _clothes;
    private IQuestInstance? _shown;

    /// <param name="kit">What it is built from.</param>
    /// <param name="claim">She fetches her reward.</param>
    /// <param name="toggleMap">She wants to be led there, or not any more.</param>
    public QuestSlot(Kit kit, Action<IQuestInstance> claim, Action<QuestInstance> toggleMap)
    {
        (_kit, _claim, _toggleMap) = (kit, claim, toggleMap);
        TextStyle small = kit.Text("small") with { Size = 28, LineHeight = 34 };
        _new = new Image(kit.Piece("badge-dot")) { X = 108, Y = 28 };
        _thing = new ItemSlot(kit)
        {
            X = TextX,
            Y = 28,
            Scale = new Vector2(104 / 128f),
            Pivot = Anchor.TopLeft,
            IsLoose = false,
            IsTouchable = false,
        };
        _title = new Label("", kit.Text("answer") with { Size = 32 }) { Y = 19 };
        TextStyle words = small with { Color = kit.Color("note") };
        _words = new Label("", words) { Name = "progress", Y = 61, LongStyle = words with { Size = 23 } };
        _days = new Gauge(kit, "time") { X = TextBesideThing, Y = 114, Width = 250 };
        _daysLeft = new Label("", small) { X = TextBesideThing + 268, Y = 120 };
        _rewards = new QuestRewardView(kit) { Y = 134 };
        _claimButton = new TextButton(kit, QuestTexts.Claim, isMain: true)
        {
            Name = "claim",
            X = 628,
            Y = 48,
            Width = 184,
            Height = 104,
            Padding = new Edges(12, 0, 12, 12),
            Sound = ButtonSound.None, // the reward has its own
            Clicked = ClaimReward,
        };
        _map = SmallButton("map", x: 708, ToggleMap);
        _leads = new Image(kit.Icon("check")) { X = 768, Y = 34, Width = 48, Height = 48, IsTouchable = false };
        _clothes = SmallButton("clothes", x: 600, ShowCostumeHint);
        _paper.Children = [_head, _new, _thing, _title, _words, _days, _daysLeft, _rewards, _claimButton, _clothes, _map, _leads];
        _wedding = new WeddingNote(kit);
        Children = [_paper, _wedding];

        IconButton SmallButton(string icon, float x, Action clicked) => new(kit, icon)
        {
            Name = icon,
            X = x,
            Y = 48,
            Scale = new Vector2(100 / 104f),
            Pivot = Anchor.TopLeft,
            Clicked = clicked,
        };
    }

    public void Set(Content content)
    {
        _shown = content.Quest;
        _paper.IsVisible = content.Quest is not null;
        _wedding.IsVisible = content.Wedding is not null;
        if (content.Quest is { } quest) Set(quest);
        if (content.Wedding is { } wedding) _wedding.Set(wedding);
    }

    private void Set(IQuestInstance quest)
    {
        bool isDone = SystemLocator.QuestSystem.QuestsToClaim.Contains(quest);
        QuestNote note = QuestNote.Of(quest, isDone);
        bool leads = !isDone && quest.Data is MoveSceneQuest or AppointmentQuest;
        var demand = quest as AntagonistQuestInstance;
        float x = note.Thing is null ? TextX : TextBesideThing;

        _paper.Name = quest.Data.name;
        _paper.Piece = _kit.Piece(note.Paper);
        _head.Piece = quest.Holder?.Data.RenderData.icon ?? _kit.Icon("heart-full"); // what nobody asks for is love
        _new.IsVisible = SystemLocator.NotificationState.Quests.Contains(quest);
        _thing.IsVisible = note.Thing is not null;
        _thing.Show(note.Thing?.icon);
        (_title.X, _title.Text) = (x, note.Title);
        (_words.X, _words.Text) = (x, note.Words);
        _clothes.IsVisible = !isDone && TasteOf(quest) is not null;
        _words.MaxWidth = Wide - Rim - x
            - (isDone ? ClaimRoom : 0) - (leads ? ButtonRoom : 0) - (_clothes.IsVisible ? ButtonRoom : 0);
        _days.IsVisible = _daysLeft.IsVisible = demand is not null && !isDone;
        if (demand is { Data: AntagonistQuest { dayCount: var days } })
        {
            _days.Value = demand.DaysLeft / (float)days;
            _daysLeft.Text = QuestTexts.DaysLeft.GetText($"{demand.DaysLeft}");
        }
        _rewards.X = x;
        _rewards.Set(quest);
        _words.UsualLines = demand is not null ? 1 : _rewards.Children.Count > 0 ? 2 : 3;
        _claimButton.IsVisible = isDone;
        _map.IsVisible = leads;
        _map.IsEnabled = quest is not AppointmentQuestInstance || AppointmentQuestInstance.IsSunday;
        _leads.IsVisible = leads && quest is QuestInstance { GuideShown: true };
    }

    private void ClaimReward()
    {
        if (_shown is { } quest) _claim(quest);
    }

    /// <summary>What he likes to see her in, when he has asked her out.</summary>
    private static CostumePoint? TasteOf(IQuestInstance quest) => quest.Data is AppointmentQuest { holderData: { } man }
        ? Stage.Current.Content.Find<CostumePoint>(man.name)
        : null;

    private void ShowCostumeHint()
    {
        if (_shown is { } quest && TasteOf(quest) is { } taste) UISystem.GetPopUp<PopUpCostumePoint>().Set(taste);
    }

    private void ToggleMap()
    {
        if (_shown is QuestInstance quest) _toggleMap(quest);
    }

    /// <summary>What hangs there: a quest, a wedding, or nothing beside it.</summary>
    public readonly record struct Content(IQuestInstance? Quest = null, ScriptedQuest? Wedding = null);
}
