using System.Numerics;
using core;
using outfit;
using quest;
using tovarine.util;
using userInterface;

namespace phone;

/// <summary>The note of a quest: who asks for what, the progress, the reward, and buttons.</summary>
internal sealed class QuestPaper : Image
{
    private const float HeadSize = 112;

    // X of the text, without and with an item beside it.
    private const float TextX = 160, TextBesideThing = 284;

    // Space at the right of the text: the margin, the claim button, and each small button.
    private const float Rim = 36, ClaimRoom = 200, ButtonRoom = 108;

    private readonly UITheme _theme;
    private readonly Image _head = new() { X = 24, Y = 36, Width = HeadSize, Height = HeadSize };
    private readonly Image _new;
    private readonly ShownItem _thing;
    private readonly Label _title;
    private readonly Label _words;
    private readonly DaysLeft _days;
    private readonly QuestRewardView _rewards;
    private readonly TextButton _claimButton;
    private readonly IconButton _clothes;
    private readonly IconButton _map;
    private readonly Image _leads;
    private IQuestInstance _quest = null!;

    /// <param name="theme">The UI theme.</param>
    /// <param name="claim">Called when the player claims the reward.</param>
    /// <param name="toggleMap">Called when the player turns the guide to the quest's goal on or off.</param>
    public QuestPaper(UITheme theme, Action<IQuestInstance> claim, Action<QuestInstance> toggleMap)
    {
        _theme = theme;
        TextStyle words = theme.Text("small") with { Size = 28, LineHeight = 32, Color = theme.Color("note") };
        _new = new Image(theme.Picture("badge-dot")) { X = 108, Y = 28 };
        _thing = new ShownItem(theme, side: 104) { X = TextX, Y = 28 };
        TextStyle title = theme.Text("answer") with { Size = 32 };
        _title = new Label("", title) { Y = 19, LongStyle = title with { Size = 28 } };
        _words = new Label("", words)
        {
            Name = "progress",
            Y = 58,
            LongStyle = words with { Size = 25, LineHeight = 28 },
            LinesBeforeShrink = 3
        };
        _days = new DaysLeft(theme) { X = TextBesideThing, Y = 130 };
        _rewards = new QuestRewardView(theme) { Y = 134 };
        _claimButton = ClaimButton(() => claim(_quest));
        _clothes = SmallButton("clothes", x: 600, ShowCostumeHint);
        _map = SmallButton("map", x: 708, () => Lead(toggleMap));
        _leads = new Image(theme.Icon("check")) { X = 768, Y = 34, Width = 48, Height = 48, IsTouchable = false };
        var face = new UIButton { Name = "paper", Width = Length.Fill, Height = Length.Fill, Sound = ButtonSound.None, Clicked = OnTap };
        Children = [face, _head, _new, _thing, _title, _words, _days, _rewards, _claimButton, _clothes, _map, _leads];
    }

    public void Set(IQuestInstance quest)
    {
        (_quest, Name) = (quest, quest.Data.name);
        bool isDone = SystemLocator.QuestSystem.QuestsToClaim.Contains(quest);
        Write(QuestNote.Of(quest, isDone));
        _head.Source = quest.Holder?.Data.RenderData.icon ?? _theme.Icon("heart-full"); // a heart if no villager has asked
        _new.IsVisible = SystemLocator.NotificationState.Quests.Contains(quest);
        _rewards.Set(quest);
        _days.Set(isDone ? null : quest as AntagonistQuestInstance);
        Offer(isDone);
        _title.MaxWidth = _words.MaxWidth = QuestSlot.FixedWidth - Rim - _words.X - RoomForButtons();
    }

    /// <summary>
    /// Called when the player taps the note itself. Presses the button that is available, or else says where to find the item or
    /// the villager.
    /// </summary>
    private void OnTap()
    {
        if (_claimButton.IsVisible) _claimButton.Click();
        else if (_map is { IsVisible: true, IsEnabled: true }) _map.Click();
        else if (_quest is ItemQuestInstance { Source: { } source })
        {
            ButtonSound.Success.Play();
            Tell(source);
        }
        else if (_quest.Holder is { Scene: { } place } holder)
        {
            ButtonSound.Success.Play();
            SystemLocator.UISystem.Answer(QuestTexts.NowAt.GetText(holder.Name, place.Name), holder.Data.RenderData.icon);
        }
        else
        {
            ButtonSound.Error.Play();
            this.Shake();
        }
    }

    /// <summary>Turns the guide on or off. If the player has to get an item first, also says where.</summary>
    private void Lead(Action<QuestInstance> toggleMap)
    {
        toggleMap((QuestInstance)_quest);
        if (_quest is ItemQuestInstance { GuideShown: true, Source: { } source }) Tell(source);
    }

    private static void Tell(ItemSource source) =>
        SystemLocator.UISystem.Answer($"{TextFormat.Bold(source.Wanted.Name)}\n{source.Words}", source.Wanted.icon);

    private void Write(QuestNote note)
    {
        Source = _theme.Picture(note.Paper);
        _thing.IsVisible = note.Thing is not null;
        _thing.Show(note.Thing?.icon);
        (_title.Text, _words.Text) = (note.Title, note.Words);
        _title.X = _words.X = _rewards.X = note.Thing is null ? TextX : TextBesideThing;
    }

    /// <summary>
    /// Shows the buttons: claiming the reward of a finished quest, or the guide and the clothes that the villager likes.
    /// </summary>
    private void Offer(bool isDone)
    {
        _claimButton.IsVisible = isDone;
        _clothes.IsVisible = !isDone && TasteOf(_quest) is not null;
        _map.IsVisible = !isDone && LeadsSomewhere(_quest);
        _map.IsEnabled = _quest is not AppointmentQuestInstance || AppointmentQuestInstance.IsToday;
        _leads.IsVisible = _map.IsVisible && _quest is QuestInstance { GuideShown: true };
    }

    private float RoomForButtons() =>
        (_claimButton.IsVisible ? ClaimRoom : 0) + (_map.IsVisible ? ButtonRoom : 0) + (_clothes.IsVisible ? ButtonRoom : 0);

    private TextButton ClaimButton(Action claim) => new(_theme, QuestTexts.Claim, isMain: true)
    {
        Name = "claim",
        Shortcut = Key.Enter,
        X = 628,
        Y = 48,
        Width = 184,
        Height = 104,
        Padding = new Edges(12, 0, 12, 12),
        Sound = ButtonSound.None, // the reward has its own sound
        Clicked = claim,
    };

    private IconButton SmallButton(string icon, float x, Action clicked) => new(_theme, icon)
    {
        Name = icon,
        X = x,
        Y = 48,
        Scale = new Vector2(100 / 104f),
        Pivot = Anchor.TopLeft,
        Clicked = clicked,
    };

    private static bool LeadsSomewhere(IQuestInstance quest) => quest is MoveSceneQuestInstance or InvitationInstance
        or AppointmentQuestInstance or BuyAtStoreQuestInstance or SellItemQuest or CostumeQuestTracker or GetOtherJobQuest
        or MoneyGoalQuestInstance or ItemQuestInstance { Source.IsToday: true }
        or ItemQuestInstance { CountInBag: > 0, Holder.Scene: not null };

    /// <summary>Returns which clothes the villager likes, if the quest is a date with him, or null.</summary>
    private static CostumePoint? TasteOf(IQuestInstance quest) => quest.Data is AppointmentQuest { holderData: { } man }
        ? Stage.Current.Content.Find<CostumePoint>(man.name)
        : null;

    private void ShowCostumeHint()
    {
        if (TasteOf(_quest) is { } taste) UISystem.GetPopUp<PopUpCostumePoint>().Set(taste);
    }

    /// <summary>Shows how many days are left to meet an antagonist's demand.</summary>
    private sealed class DaysLeft : Element
    {
        private readonly Gauge _gauge;
        private readonly Label _words;

        public DaysLeft(UITheme theme)
        {
            _gauge = new Gauge(theme, "time") { Width = 160 };
            _words = new Label("", theme.Text("small") with { Size = 28, LineHeight = 34 }) { X = 176, Y = 6 };
            Children = [_gauge, _words];
        }

        public void Set(AntagonistQuestInstance? demand)
        {
            IsVisible = demand is not null;
            if (demand is not { Data: AntagonistQuest { dayCount: var days } }) return;

            _gauge.Value = demand.DaysLeft / (float)days;
            _words.Text = QuestTexts.DaysLeft.GetText($"{demand.DaysLeft}");
        }
    }
}
