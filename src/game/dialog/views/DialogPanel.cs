using System.Numerics;
using actor;
using asset;
using core;
using outfit;
using relation;
using userInterface;

namespace dialog;

/// <summary>
/// The dialogue box, and behind it the speakers: the villager at the left, the player character at the right. Shows what the
/// <see cref="IDialogPresenter"/> tells it, and passes taps on to it. The answers are in <see cref="Answers"/>.
/// </summary>
public sealed class DialogPanel : Canvas
{
    /// <summary>Distance of the portraits from the left or right side of the window.</summary>
    internal const float PortraitMargin = 34;

    /// <summary>Upper edge of the portraits. The dialogue box covers their lower ends.</summary>
    internal const float PortraitTop = 43;

    /// <summary>Upper edge of the row with the speaker's name.</summary>
    internal const float NameTop = 732;

    private readonly IDialogPresenter _presenter;
    private readonly Backdrop _backdrop;
    private readonly VillagerPortrait _villager = new() { X = PortraitMargin, Y = PortraitTop };
    private readonly VideoCall _call;
    private readonly PlayerAvatarView _player = new() { IsPortrait = true, Anchor = Anchor.TopRight, X = -PortraitMargin, Y = PortraitTop };
    private readonly NamePlate _villagerName;
    private readonly NamePlate _playerName;
    private readonly HeartView _hearts;
    private readonly AntagonistBar _patience;
    private readonly Row _villagerHeader;
    private readonly SpeechBox _speech;
    private readonly Answers _answers;
    private readonly Button _tapArea;
    private readonly OutsideArea _outsideArea;

    // Whether no text was shown in the last frame.
    private bool _wasSilent = true;

    public DialogPanel(UITheme theme, IDialogPresenter presenter)
    {
        _presenter = presenter;
        _backdrop = theme.CreateBackdrop();
        _call = new VideoCall(theme.Stage.Pictures) { X = PortraitMargin, Y = PortraitTop, IsVisible = false };
        _villagerName = new NamePlate(theme, "");
        _hearts = new HeartView(theme) { Name = "hearts" };
        _patience = new AntagonistBar(theme) { Name = "patience" };
        _villagerHeader = new Row { X = 128, Y = NameTop, Spacing = 20, Children = [_villagerName, _hearts, _patience] };
        _playerName = new NamePlate(theme, "", isPlayer: true) { Anchor = Anchor.TopRight, X = -128, Y = NameTop };
        _speech = new SpeechBox(theme) { Name = "speech", X = 72, Y = 776, Width = 1776, Height = 280 };
        _answers = new Answers(theme, presenter.Hide);
        _tapArea = new ContinueButton(presenter.Next, () => _speech.IsTyping) { Name = "talk" };
        Element content = CreatePage(_villager, _call, _player, _speech, _villagerHeader, _playerName);
        content.IsTouchable = false; // a tap on the text also goes on
        Order = CanvasOrders.Dialog;
        _outsideArea = new OutsideArea(_speech, _answers, CancelQuestion) { Width = Length.Fill, Height = Length.Fill };
        Children = [_backdrop, _tapArea, _outsideArea, content, CreatePage(_answers)];
    }

    /// <summary>
    /// Adds the dialogue box to a scene. It is visible for one frame behind the boot screen, so that all its pictures are drawn
    /// in advance, and then hidden until the first speaker.
    /// </summary>
    public static void Add(Scene scene, UITheme theme, IDialogPresenter presenter)
    {
        SceneObject root = scene.Add("Dialog Panel");
        DialogPanel panel = root.Add(new DialogPanel(theme, presenter));
        presenter.SpeakerShown += panel.ShowSpeaker;
        presenter.PageShown += page => panel._speech.Page = page;
        presenter.TextShown += panel._speech.Reveal;
        presenter.ChoicesShown += panel.ShowChoices;
        presenter.ChoiceTimeProgress += remaining => panel._answers.Time = remaining;
        presenter.Closed += panel._answers.Hide;
        UISystem.Panels.Opened += panel.HideBackdrop;
    }

    /// <summary>Loads the portraits in advance, when the player character has come near a villager with this look.</summary>
    public static void PreloadFaces(ActorRenderData look)
    {
        look.portrait.LoadSprite(static _ => { });
        PlayerAvatarView.GetPicture(Expression.Normal).LoadSprite(static _ => { });
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Stage.Input.KeyPressed += CancelByWalkKey;
    }

    protected override void OnDisable()
    {
        Stage.Input.KeyPressed -= CancelByWalkKey;
        base.OnDisable();
    }

    // Hides the dialogue box only after a second frame without a text. The next line often follows at once, or when a coroutine
    // goes on in this frame, and the box would flicker.
    protected override void OnUpdate()
    {
        _speech.UpdateTapHint(_tapArea.IsEnabled);
        bool isOver = _wasSilent && !_presenter.IsSpeaking;
        _wasSilent = !_presenter.IsSpeaking;
        if (!isOver) return;

        _answers.Hide();
        Object.IsActive = false;
    }

    /// <summary>
    /// Hides the backdrop if a panel opens after the dialogue. The panel has its own, and both together would darken the village for
    /// a moment.
    /// </summary>
    private void HideBackdrop() => _backdrop.IsVisible &= _presenter.IsSpeaking;

    /// <summary>Aligns the parts with the lower edge of the screen in a narrow window.</summary>
    private static ScreenPage CreatePage(params Element[] parts) => new() { Anchor = Anchor.Bottom, Children = parts };

    private void ShowSpeaker(SpeakerInfo speaker)
    {
        if (!GLOBAL.App.BlocksPlayer) GLOBAL.Player.Locomotion?.Stop(); // cutscenes may let the player walk
        if (!Object.IsActive) OpenDialog();
        if (speaker.IsPlayer) _player.Draw(speaker.Expression);
        else ShowVillager(speaker);
        if (speaker is { IsPlayer: false, IsInCutscene: true }) _player.Draw(CurrentPlayerExpression);
        _backdrop.IsVisible = !speaker.IsCovered;
        _villager.IsVisible &= !speaker.IsCovered;
        _call.IsVisible &= !speaker.IsCovered;
        // A text without a speaker, such as a sign at a door, is shown without the player character.
        _player.IsVisible = !speaker.IsCovered && (speaker.IsPlayer || (_villagerName.IsVisible && !speaker.IsPlayerAway));
        _playerName.IsVisible = speaker.IsPlayer;
        _villagerHeader.IsVisible = !speaker.IsPlayer;
        _tapArea.IsEnabled = true;
        _outsideArea.IsVisible = false;
    }

    private void OpenDialog()
    {
        _speech.Page = "";
        _villager.IsVisible = _call.IsVisible = false;
        _player.Draw(CurrentPlayerExpression);
        PlayerAvatarView.GetPicture(Expression.Normal).LoadSprite(static _ => PreloadOtherFaces()); // afterwards, or they would delay it
        _playerName.Text = GLOBAL.Player.Name;
        Object.IsActive = true;
    }

    /// <summary>
    /// The current expression of the player character in the village. In a cutscene, it may have lasted since an earlier line.
    /// Faces up to <see cref="Face.Senang"/> are also expressions.
    /// </summary>
    private static Expression CurrentPlayerExpression => GLOBAL.Player.SceneObject?.Get<PersonFigure>()?.Face is { } face and <= Face.Senang
        ? (Expression)face
        : Expression.Normal;

    private static void PreloadOtherFaces()
    {
        foreach (Expression face in Expressions.Awake) PlayerAvatarView.GetPicture(face).LoadSprite(static _ => { });
    }

    private void ShowVillager(SpeakerInfo speaker)
    {
        _villager.Show(speaker);
        _villager.IsVisible &= !speaker.IsInVideoCall;
        _call.Show(speaker);
        _villagerName.IsVisible = !string.IsNullOrEmpty(speaker.Name);
        _villagerName.Text = speaker.Name ?? "";
        _hearts.Set(speaker.Actor);
        _patience.Set(speaker.Actor);
    }

    /// <summary>
    /// Shows the answers, and the names of both speakers. Without a question of its own, the last text stays as the question.
    /// </summary>
    private void ShowChoices(SpeakerInfo speaker, DialogChoiceSet choices)
    {
        _answers.IsAtRight = speaker.IsCovered || speaker.IsBesideProp;
        _player.IsVisible = !_answers.IsAtRight; // the answers need its space
        _playerName.IsVisible = true;
        _villagerHeader.IsVisible |= _villager.IsVisible || _call.IsVisible;
        if (!string.IsNullOrWhiteSpace(choices.Question)) _speech.Page = choices.Question;
        _speech.Reveal(_speech.Page);
        _answers.Offer(choices);
        _tapArea.IsEnabled = false; // still keeps taps from the village
        _outsideArea.IsVisible = choices.IsCancelable;
    }

    /// <summary>Leaves the question when the player presses a letter key for walking. The arrow keys select answers.</summary>
    private void CancelByWalkKey(Key key)
    {
        if (key is Key.W or Key.A or Key.S or Key.D) CancelQuestion();
    }

    private void CancelQuestion()
    {
        if (_answers.CanCancel) _presenter.Hide();
    }

    /// <summary>
    /// Leaves the question when the player taps beside the answers, but not on the text. A tap that just misses an answer does
    /// nothing.
    /// </summary>
    private sealed class OutsideArea(Element speech, Answers answers, Action tapped) : Element
    {
        private const float MissDistance = 32;

        public override bool OnTouch(in Touch touch)
        {
            if (touch.Kind == TouchKind.Click && IsOutside(touch.Point)) tapped();
            return touch.Kind != TouchKind.Hold; // a slow tap counts, too
        }

        protected override bool HitTest(Vector2 point) => true;

        private bool IsOutside(Vector2 point) =>
            !speech.BoundsIn(this).Contains(point) && !answers.ColumnBoundsIn(this).Inset(-MissDistance).Contains(point);
    }
}
