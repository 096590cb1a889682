using quest;
using userInterface;

namespace relation;

/// <summary>Pop-up that tells the player the consequences of a forgotten demand.</summary>
public sealed class PopUpFailAntagonistQuest : NotePopUp
{
    private const float PortraitSize = 192;

    private readonly UITheme _theme;
    private readonly Image _actorPortrait;
    private readonly Row _lossTags = new() { Spacing = 12, Align = Anchor.Left };

    public PopUpFailAntagonistQuest(UITheme theme) : base(theme, spacing: 32)
    {
        _theme = theme;
        // The upper half of the portrait is above the window's edge, and the text begins below the portrait.
        _actorPortrait = new Image { Anchor = Anchor.Top, Y = -PortraitSize, Width = PortraitSize, Height = PortraitSize };
        Window!.Padding = Window.Padding with { Top = PortraitSize / 2 + 36 };
        Window.Add(_actorPortrait);
        CloseButton.IsVisible = false; // can only be confirmed
        AddBelowMessage(_lossTags,
            new TextButton(theme, MenuTexts.Ok, isMain: true) { Name = "ok", Width = 344, Clicked = Hide, Shortcut = Key.Enter });
    }

    /// <summary>Opens the pop-up for a forgotten demand, and calls back when the player has closed it.</summary>
    public PopUpFailAntagonistQuest Set(AntagonistQuestInstance quest, Action onClosed)
    {
        OpenOrEnqueue(() => Fill(quest), onClosed);
        return this;
    }

    private void Fill(AntagonistQuestInstance quest)
    {
        var demand = (AntagonistQuest)quest.Data;
        _actorPortrait.Source = quest.Holder?.Data.RenderData.icon;
        string failure = string.Format(demand.failure, UITheme.FormatNumber(quest.Bill));
        MessageLabel.Text = $"{RelationTexts.DemandFailed.GetText(quest.Target?.Name ?? "")}\n{failure}";
        _lossTags.Children = quest.Bill > 0
            ? [NewLossTag("coin", quest.Bill)]
            : [.. demand.punishment.OfType<ActorRelationModifier>().Select(modifier => NewLossTag("heart-friend", -modifier.value))];
    }

    private PriceTag NewLossTag(string icon, int amount)
    {
        var priceTag = new PriceTag(_theme, amount, icon) { Width = 152 };
        priceTag.Show(-amount, canAfford: false);
        return priceTag;
    }
}
