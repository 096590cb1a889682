/*
 * Draws one quest of the notice board and turns taps into a claim, a guide or a hint. QuestSlot
 * creates the note once and calls Set for each quest that it has to show, so the handlers read
 * _quest at the moment of the tap. Set fills in the content, then the buttons, then the width of
 * the texts, and the later steps read what the earlier ones left in the elements. Claiming and
 * guiding are left to two callbacks from QuestPanel, while hints about items, places and clothes
 * are shown from here.
 */
using System.Numerics;
using core;
using outfit;
using quest;
using tovarine.util;
using userInterface;

namespace phone;

/// <summary>The note of a quest: who asks for what, the progress, the reward, and buttons.</summary>
internal sealed class QuestNoteView : Image
{
    private const float HeadSize = 112;

    // X of the text, without and with an item beside it.
    private const float TextX = 160, TextXBesideItem = 284;

    // Shrinks the small buttons from 104 to 100 units.
    private const float SmallButtonScale = 100 / 104f;

    // Space at the right of the text: the margin, the claim button, and each small button.
    private const float RightMargin = 36, ClaimButtonSpace = 200, SmallButtonSpace = 108;

    private readonly UITheme _theme;
    private readonly Image _head = new() { X = 24, Y = 36, Width = HeadSize, Height = HeadSize };
    private readonly Image _newBadge;
    private readonly ReadOnlyItemSlot _itemSlot;
    private readonly Label _title;
    private readonly Label _text;
    private readonly DaysLeft _daysLeft;
    private readonly QuestRewardView _rewards;
    private readonly TextButton _claimButton;
    private readonly IconButton _clothesButton;
    private readonly IconButton _mapButton;
    private readonly Image _guideCheckMark;
    /// <summary>
    /// Null until the first Set, so the note must not be tapped before it. Each later Set replaces
    /// it.
    /// </summary>
    private IQuestInstance _quest = null!;

    public QuestNoteView(UITheme theme, Action<IQuestInstance> claim, Action<QuestInstance> toggleGuide)
    {
        _theme = theme;
        TextStyle textStyle = theme.Style("small") with { Size = 28, LineHeight = 32, Color = theme.Color("note") };
        _newBadge = new Image(theme.Picture("badge-dot")) { X = 108, Y = 28 };
        _itemSlot = new ReadOnlyItemSlot(theme, size: 104) { X = TextX, Y = 28 };
        TextStyle titleStyle = theme.Style("answer") with { Size = 32 };
        _title = new Label("", titleStyle) { Y = 19, LongStyle = titleStyle with { Size = 28 } };
        _text = new Label("", textStyle)
        {
            Name = "progress",
            Y = 58,
            LongStyle = textStyle with { Size = 25, LineHeight = 28 },
            LinesBeforeShrink = 3,
        };
        _daysLeft = new DaysLeft(theme) { X = TextXBesideItem, Y = 130 };
        _rewards = new QuestRewardView(theme) { Y = 134 };
        // The lambda reads the field when clicked. Passing the quest itself would tie the button
        // to the one known at construction.
        _claimButton = CreateClaimButton(() => claim(_quest));
        _clothesButton = CreateSmallButton("clothes", x: 600, ShowCostumeHint);
        _mapButton = CreateSmallButton("map", x: 708, () => ToggleGuide(toggleGuide));
        // Lies over the upper right corner of the map button, which spans X 708 to 808. It isn't
        // touchable, so that taps there still reach the button.
        _guideCheckMark = new Image(theme.Icon("check")) { X = 768, Y = 34, Width = 48, Height = 48, IsTouchable = false };
        Children =
        [
            new UIButton { Name = "note", Width = Length.Fill, Height = Length.Fill, Sound = ButtonSound.None, Clicked = OnTap },
            _head,
            _newBadge,
            _itemSlot,
            _title,
            _text,
            _daysLeft,
            _rewards,
            _claimButton,
            _clothesButton,
            _mapButton,
            _guideCheckMark,
        ];
    }

    public void Set(IQuestInstance quest)
    {
        _quest = quest;
        Name = quest.Data.name;
        // A quest counts as done while it waits in QuestsToClaim. This one flag selects the text,
        // hides the days left and swaps the small buttons for the claim button.
        bool isDone = SystemLocator.QuestSystem.QuestsToClaim.Contains(quest);
        ShowContent(QuestNoteContent.Create(quest, isDone));
        _head.Source = quest.Holder?.Data.RenderData.icon ?? _theme.Icon("heart-full"); // a heart if no villager has asked
        // QuestPanel clears this collection when it is hidden, so the badge stays while the board
        // is open and is gone when the note is set again afterwards.
        _newBadge.IsVisible = SystemLocator.NotificationState.Quests.Contains(quest);
        _rewards.Set(quest);
        _daysLeft.Set(isDone ? null : quest as AntagonistQuestInstance);
        UpdateButtons(isDone);
        // Must come last: ShowContent has set the X of the text, and UpdateButtons has decided
        // which buttons take up space. A finished quest without an item gets 832 - 36 - 160 - 200
        // = 436 units; an active one with an item and both small buttons gets 832 - 36 - 284 - 216
        // = 296.
        _title.MaxWidth = _text.MaxWidth = QuestSlot.FixedWidth - RightMargin - _text.X - GetButtonSpace();
    }

    /// <summary>
    /// Called when the player taps the note itself. Presses the button that is available, or else says where to find the item or
    /// the villager.
    /// </summary>
    private void OnTap()
    {
        // The first case that applies wins. A map button that is visible but disabled is passed
        // over, so an appointment on another day can still fall through to the villager's present
        // place.
        if (_claimButton.IsVisible) _claimButton.Click();
        else if (_mapButton is { IsVisible: true, IsEnabled: true }) _mapButton.Click();
        else if (_quest is ItemQuestInstance { Source: { } source })
        {
            ButtonSound.Success.Play();
            ShowSource(source);
        }
        else if (_quest.Holder is { Scene: { } place } holder)
        {
            ButtonSound.Success.Play();
            SystemLocator.UISystem.ShowFeedback(QuestTexts.NowAt.GetText(holder.Name, place.Name), holder.Data.RenderData.icon);
        }
        else
        {
            ButtonSound.Error.Play();
            this.Shake();
        }
    }

    /// <summary>Turns the guide on or off. If the player has to get an item first, also says where.</summary>
    private void ToggleGuide(Action<QuestInstance> toggle)
    {
        // The cast throws for a quest that isn't a QuestInstance, so HasGuide may only accept
        // types derived from it.
        toggle((QuestInstance)_quest);
        // Runs after the callback, so GuideShown is already the new state: turning the guide off
        // shows no message.
        if (_quest is ItemQuestInstance { GuideShown: true, Source: { } source }) ShowSource(source);
    }

    private static void ShowSource(ItemSource source) =>
        SystemLocator.UISystem.ShowFeedback($"{TextFormat.Bold(source.Item.Name)}\n{source.Text}", source.Item.icon);

    private void ShowContent(QuestNoteContent content)
    {
        Source = _theme.Picture(content.Background);
        _itemSlot.IsVisible = content.ItemData is not null;
        _itemSlot.Show(content.ItemData?.icon);
        _title.Text = content.Title;
        _text.Text = content.Text;
        // Title, text and rewards share one left edge, which moves from 160 to 284 to make room
        // for the item slot.
        _title.X = _text.X = _rewards.X = content.ItemData is null ? TextX : TextXBesideItem;
    }

    /// <summary>
    /// Shows the buttons: claiming the reward of a finished quest, or the guide and the clothes that the villager likes.
    /// </summary>
    private void UpdateButtons(bool isDone)
    {
        _claimButton.IsVisible = isDone;
        // Needs clothes to be found for the villager, so an appointment without a matching
        // CostumePoint gets no button.
        _clothesButton.IsVisible = !isDone && GetLikedClothes(_quest) is not null;
        _mapButton.IsVisible = !isDone && HasGuide(_quest);
        // An appointment keeps its map button on other days, but disabled. Every other kind of
        // quest has it enabled whenever it is visible.
        _mapButton.IsEnabled = _quest is not AppointmentQuestInstance || AppointmentQuestInstance.IsToday;
        // Depends on the visibility set above. A finished quest shows no check mark even if its
        // guide is still on.
        _guideCheckMark.IsVisible = _mapButton.IsVisible && _quest is QuestInstance { GuideShown: true };
    }

    /// <summary>
    /// Reads the visibility of the buttons, so it is only right after UpdateButtons. The claim
    /// button excludes the small ones, which leaves 0, 108, 200 or 216 as results.
    /// </summary>
    private float GetButtonSpace()
    {
        float space = _claimButton.IsVisible ? ClaimButtonSpace : 0;
        if (_mapButton.IsVisible) space += SmallButtonSpace;
        if (_clothesButton.IsVisible) space += SmallButtonSpace;
        return space;
    }

    private TextButton CreateClaimButton(Action claim) => new(_theme, QuestTexts.Claim, isMain: true)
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

    private IconButton CreateSmallButton(string icon, float x, Action clicked) => new(_theme, icon)
    {
        Name = icon,
        X = x,
        Y = 48,
        Scale = new Vector2(SmallButtonScale),
        Pivot = Anchor.TopLeft,
        Clicked = clicked,
    };

    /// <summary>
    /// An item quest qualifies in two ways: its source is available today, or the bag already holds
    /// some of the item and the villager is in a scene. With an empty bag and no source today,
    /// there is no map button.
    /// </summary>
    private static bool HasGuide(IQuestInstance quest) => quest is MoveSceneQuestInstance or InvitationInstance
        or AppointmentQuestInstance or BuyAtStoreQuestInstance or SellItemQuest or CostumeQuestTracker or GetOtherJobQuest
        or MoneyGoalQuestInstance or ItemQuestInstance { Source.IsAvailableToday: true }
        or ItemQuestInstance { CountInBag: > 0, Holder.Scene: not null };

    /// <summary>Returns which clothes the villager likes, if the quest is a date with him, or null.</summary>
    private static CostumePoint? GetLikedClothes(IQuestInstance quest) => quest.Data is AppointmentQuest { holderData: { } bachelor }
        ? Stage.Current.Content.Find<CostumePoint>(bachelor.name)
        : null;

    private void ShowCostumeHint()
    {
        // Looks the clothes up again for the current quest, and does nothing if there are none.
        if (GetLikedClothes(_quest) is { } likedClothes) UISystem.GetPopUp<PopUpCostumePoint>().Set(likedClothes);
    }

    /// <summary>Shows how many days are left to meet an antagonist's demand.</summary>
    private sealed class DaysLeft : Element
    {
        private readonly Gauge _gauge;
        private readonly Label _label;

        public DaysLeft(UITheme theme)
        {
            _gauge = new Gauge(theme, "time") { Width = 160 };
            _label = new Label("", theme.Style("small") with { Size = 28, LineHeight = 34 }) { X = 176, Y = 6 };
            Children = [_gauge, _label];
        }

        public void Set(AntagonistQuestInstance? demand)
        {
            // Null means that the quest has no deadline to show or is already done. The element is
            // hidden, and the old values stay in it unseen.
            IsVisible = demand is not null;
            if (demand is null) return;

            // The cast to float keeps the fraction: 2 days left of 5 fill the gauge to 0.4, where
            // whole numbers would give 0.
            _gauge.Value = demand.DaysLeft / (float)((AntagonistQuest)demand.Data).dayCount;
            _label.Text = QuestTexts.DaysLeft.GetText($"{demand.DaysLeft}");
        }
    }
}
