using actor;
using core;
using userInterface;

namespace minigame;

/// <summary>Note with the portrait of an employer and what he says.</summary>
internal sealed class KeeperNote : Image
{
    private const float FaceSize = 84;
    private const float VisibleSeconds = 6, FadeSeconds = 0.4f;

    private readonly Label _label;

    public KeeperNote(UITheme theme, ActorData keeper, float width) : base(theme.Picture("sheet"))
    {
        _label = new Label("", theme.Style("small")) { Name = "keeperSays", Width = Length.Fill };
        Width = width;
        Padding = new Edges(16, 10, 28, 10);
        IsTouchable = false;
        Children =
        [
            new Row
            {
                Width = Length.Fill,
                Spacing = 18,
                Align = Anchor.Left,
                Children = [new Image(GLOBAL.PersonPictures.Icon(keeper.look)) { Width = FaceSize, Height = FaceSize }, _label],
            },
        ];
    }

    /// <summary>Text of a note that is always visible. Otherwise, use <see cref="Say"/>.</summary>
    public string Text { set => _label.Text = value; }

    /// <summary>Shows the note for some seconds, or permanently.</summary>
    public void Say(string text, bool isPermanent = false)
    {
        Text = text;
        IsVisible = true;
        Opacity = 1;
        TweenRunner tweens = this.Tweens;
        tweens.Stop(this);
        this.PopUp();
        if (!isPermanent) tweens.Run(1, 0, FadeSeconds, opacity => Opacity = opacity).After(VisibleSeconds).Named(this);
    }
}
