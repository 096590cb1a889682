using quest;
using userInterface;

namespace relation;

/// <summary>Pop-up that tells the player the consequences of a forgotten demand.</summary>
public sealed class PopUpFailAntagonistQuest : NotePopUp
{
    private const float HeadSize = 192;

    private readonly UITheme _theme;
    private readonly Image _actorPortrait;
    private readonly Row _loss = new() { Spacing = 12, Align = Anchor.Left };

    public PopUpFailAntagonistQuest(UITheme theme) : base(theme, spacing: 32)
    {
        _theme = theme;
        // The upper half of the portrait is above the window's edge, and the text begins below the portrait.
        _actorPortrait = new Image { Anchor = Anchor.Top, Y = -HeadSize, Width = HeadSize, Height = HeadSize };
        Window!.Padding = Window.Padding with { Top = HeadSize / 2 + 36 };
        Window.Add(_actorPortrait);
        CloseButton.IsVisible = false; // can only be confirmed
        Offer(_loss, new TextButton(theme, MenuTexts.Ok, isMain: true) { Name = "ok", Width = 344, Clicked = Hide, Shortcut = Key.Enter });
    }

    /// <param name="quest">The forgotten demand.</param>
    /// <param name="close">Called when the player has closed the pop-up.</param>
    public PopUpFailAntagonistQuest Set(AntagonistQuestInstance quest, Action close)
    {
        Serve(() => Fill(quest), close);
        return this;
    }

    private void Fill(AntagonistQuestInstance quest)
    {
        var demand = (AntagonistQuest)quest.Data;
        _actorPortrait.Source = quest.Holder?.Data.RenderData.icon;
        string failure = string.Format(demand.failure, UITheme.Number(quest.Bill));
        Words.Text = $"{RelationTexts.Failed.GetText(quest.Target?.Name ?? "")}\n{failure}";
        _loss.Children = quest.Bill > 0
            ? [LossOf("coin", quest.Bill)]
            : [.. demand.punishment.OfType<ActorRelationModifier>().Select(loss => LossOf("heart-friend", -loss.value))];
    }

    private PriceTag LossOf(string icon, int amount)
    {
        var loss = new PriceTag(_theme, amount, icon) { Width = 152 };
        loss.Show(-amount, isMet: false);
        return loss;
    }
}
