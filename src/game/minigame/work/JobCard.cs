using userInterface;

namespace minigame;

/// <summary>Entry in the list of jobs, with a picture and the pay. It is pale if the player doesn't meet the requirements.</summary>
internal sealed class JobCard : UIButton
{
    private const float PictureScale = 0.38f, PaleOpacity = 0.5f;

    private readonly Image _frame;
    private readonly UIPicture _normalFrame, _selectedFrame;

    public JobCard(UITheme theme, Work work)
    {
        Work = work;
        PictureStore pictures = theme.Stage.Pictures;
        _normalFrame = pictures.Get("minigames/jobs/job");
        _selectedFrame = pictures.Get("minigames/jobs/job-on");
        _frame = new Image(_normalFrame) { Anchor = Anchor.TopLeft };
        Name = work.name;
        Sound = ButtonSound.None;
        Width = _normalFrame.Size.X;
        Height = _normalFrame.Size.Y;
        Opacity = work.MeetsRequirements() ? 1 : PaleOpacity;
        Align = Anchor.TopLeft;
        Children =
        [
            new WorkPicture(work, PictureScale, hiddenTop: 110) { X = 20, Y = 34, Width = 424, Height = 238 },
            _frame,
            new Label(work.workName, theme.Style("answer"))
            {
                X = 34,
                Y = 292,
                MaxWidth = 268,
                LongStyle = theme.Style("answer") with { Size = 30 },
            },
            new PriceTag(theme, work.moneyMake) { Anchor = Anchor.TopRight, X = -28, Y = 282 },
        ];
    }

    public Work Work { get; }
    public bool IsSelected { set => _frame.Source = value ? _selectedFrame : _normalFrame; }
}

/// <summary>Picture of the player character at work, with rounded corners.</summary>
internal sealed class WorkPicture : Mask
{
    /// <summary>
    /// Creates a picture with this scale compared to the mini-game. A strip as high as <paramref name="hiddenTop"/>, in units of the
    /// mini-game, is cut off at the upper edge.
    /// </summary>
    public WorkPicture(Work work, float scale, float hiddenTop)
    {
        Shape = new UIPicture(Stage.Current.Theme.Picture("card").Picture, 36);
        IsTouchable = false;
        Children = [new Workplace(work, scale) { Anchor = Anchor.Top, Y = -hiddenTop * scale, IsMoving = true }];
    }
}
