using actor;
using core;
using userInterface;

namespace minigame;

/// <summary>Note with the portrait of an employer and what he says.</summary>
internal sealed class KeeperNote : Image
{
    private const float FaceSize = 84;
    private const float StaySeconds = 6, FadeSeconds = 0.4f;

    private readonly Label _words;

    public KeeperNote(UITheme theme, ActorData keeper, float width) : base(theme.Picture("sheet"))
    {
        _words = new Label("", theme.Text("small")) { Width = Length.Fill };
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
                Children = [new Image(GLOBAL.PersonPictures.Icon(keeper.look)) { Width = FaceSize, Height = FaceSize }, _words],
            },
        ];
    }

    public string Words { set => _words.Text = value; }

    /// <summary>Shows the note for some seconds, or permanently.</summary>
    public void Say(string words, bool stays = false)
    {
        Words = words;
        IsVisible = true;
        Opacity = 1;
        TweenRunner tweens = this.Tweens;
        tweens.Stop(this);
        this.PopUp();
        if (!stays) tweens.Run(1, 0, FadeSeconds, share => Opacity = share).After(StaySeconds).Named(this);
    }
}
