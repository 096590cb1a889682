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
    // The dialogue box covers the lower ends of the portraits.
    private const float BustTop = 43;
    private const float NameTop = 732;

    private readonly IDialogPresenter _presenter;
    private readonly Backdrop _shade;
    private readonly VillagerPortrait _villager = new() { X = 34, Y = BustTop };
    private readonly VideoCall _call;
    private readonly PlayerAvatarView _player = new() { IsBust = true, Anchor = Anchor.TopRight, X = -34, Y = BustTop };
    private readonly NamePlate _villagerName;
    private readonly NamePlate _playerName;
    private readonly HeartView _hearts;
    private readonly AntagonistBar _patience;
    private readonly Row _villagerSign;
    private readonly SpeechBox _speech;
    private readonly Answers _answers;
    private readonly Button _listener;
    private readonly Elsewhere _elsewhere;
    private bool _wasSilent = true;

    public DialogPanel(UITheme theme, IDialogPresenter presenter)
    {
        _presenter = presenter;
        _shade = theme.Shade();
        _call = new VideoCall(theme.Stage.Pictures) { X = 34, Y = BustTop, IsVisible = false };
        _villagerName = new NamePlate(theme, "");
        _hearts = new HeartView(theme) { Name = "hearts" };
        _patience = new AntagonistBar(theme) { Name = "patience" };
        _villagerSign = new Row { X = 128, Y = NameTop, Spacing = 20, Children = [_villagerName, _hearts, _patience] };
        _playerName = new NamePlate(theme, "", isPlayer: true) { Anchor = Anchor.TopRight, X = -128, Y = NameTop };
        _speech = new SpeechBox(theme) { Name = "speech", X = 72, Y = 776, Width = 1776, Height = 280 };
        _answers = new Answers(theme, presenter.Hide);
        _listener = new ContinueButton(presenter.Next, () => _speech.IsWriting) { Name = "talk" };
        Element scene = OnScreen(_villager, _call, _player, _speech, _villagerSign, _playerName);
        scene.IsTouchable = false; // a tap on the text also goes on
        Order = CanvasOrders.Talk;
        _elsewhere = new Elsewhere(_speech, TurnAway) { Width = Length.Fill, Height = Length.Fill };
        Children = [_shade, _listener, _elsewhere, scene, OnScreen(_answers)];
    }

    /// <summary>
    /// Adds the dialogue box to a scene. It is visible for one frame behind the boot screen, so that all its pictures are drawn
    /// in advance, and then hidden until the first speaker.
    /// </summary>
    public static void Add(Scene scene, UITheme theme, IDialogPresenter presenter)
    {
        SceneObject home = scene.Add("Dialog Panel");
        DialogPanel panel = home.Add(new DialogPanel(theme, presenter));
        presenter.SpeakerShown += panel.ShowSpeaker;
        presenter.PageShown += page => panel._speech.Page = page;
        presenter.TextShown += panel._speech.Write;
        presenter.ChoicesShown += panel.ShowChoices;
        presenter.ChoiceTimeProgress += left => panel._answers.Time = left;
        presenter.Closed += panel._answers.Hide;
        UISystem.Panels.Opened += panel.LeaveShade;
    }

    /// <summary>Loads the portraits in advance, when the player character has come near a villager with this look.</summary>
    public static void PreloadFaces(ActorRenderData look)
    {
        look.portrait.LoadSprite(static _ => { });
        PlayerAvatarView.FaceOf(Expression.Normal).LoadSprite(static _ => { });
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Stage.Input.KeyPressed += WalkAway;
    }

    protected override void OnDisable()
    {
        Stage.Input.KeyPressed -= WalkAway;
        base.OnDisable();
    }

    // Hides the dialogue box only after a second frame without a text. The next line often follows at once, or when a coroutine
    // goes on in this frame, and the box would flicker.
    protected override void OnUpdate()
    {
        _speech.Invite(_listener.IsEnabled);
        bool isOver = _wasSilent && !_presenter.IsSpeaking;
        _wasSilent = !_presenter.IsSpeaking;
        if (!isOver) return;

        _answers.Hide();
        Object.IsActive = false;
    }

    /// <summary>
    /// Hides the shade if a panel opens after the dialogue. The panel has its own, and both together would darken the village for
    /// a moment.
    /// </summary>
    private void LeaveShade() => _shade.IsVisible &= _presenter.IsSpeaking;

    /// <summary>Aligns the parts with the lower edge of the screen in a narrow window.</summary>
    private static ScreenPage OnScreen(params Element[] parts) => new() { Anchor = Anchor.Bottom, Children = parts };

    private void ShowSpeaker(SpeakerInfo speaker)
    {
        if (!GLOBAL.App.IsBusy) GLOBAL.Player.Locomotion?.Stop(); // cutscenes may let the player walk
        if (!Object.IsActive) Wake();
        if (speaker.IsPlayer) _player.Draw(speaker.Expression);
        else ShowVillager(speaker);
        if (speaker is { IsPlayer: false, IsInScene: true }) _player.Draw(FaceInTheVillage);
        _shade.IsVisible = !speaker.IsUnseen;
        _villager.IsVisible &= !speaker.IsUnseen;
        _call.IsVisible &= !speaker.IsUnseen;
        // A text without a speaker, such as a sign at a door, is shown without the player character.
        _player.IsVisible = !speaker.IsUnseen && (speaker.IsPlayer || (_villagerName.IsVisible && !speaker.IsSheAway));
        _playerName.IsVisible = speaker.IsPlayer;
        _villagerSign.IsVisible = !speaker.IsPlayer;
        _listener.IsEnabled = true;
        _elsewhere.IsVisible = false;
    }

    private void Wake()
    {
        _speech.Page = "";
        _villager.IsVisible = _call.IsVisible = false;
        _player.Draw(FaceInTheVillage);
        PlayerAvatarView.FaceOf(Expression.Normal).LoadSprite(static _ => DrawOtherFaces()); // afterwards, or they would delay it
        _playerName.Text = GLOBAL.Player.Name;
        Object.IsActive = true;
    }

    /// <summary>
    /// The current expression of the player character in the village. In a cutscene, it may have lasted since an earlier line.
    /// </summary>
    private static Expression FaceInTheVillage => GLOBAL.Player.SceneObject?.Get<PersonFigure>()?.Face is { } face and <= Face.Senang
        ? (Expression)face
        : Expression.Normal;

    private static void DrawOtherFaces()
    {
        foreach (Expression face in Expressions.Awake) PlayerAvatarView.FaceOf(face).LoadSprite(static _ => { });
    }

    private void ShowVillager(SpeakerInfo speaker)
    {
        _villager.Show(speaker);
        _villager.IsVisible &= !speaker.IsCalling;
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
        _answers.IsAside = speaker.IsUnseen || speaker.IsBesideThing;
        _player.IsVisible = !_answers.IsAside; // the answers need its space
        _playerName.IsVisible = true;
        _villagerSign.IsVisible |= _villager.IsVisible || _call.IsVisible;
        if (!string.IsNullOrWhiteSpace(choices.Question)) _speech.Page = choices.Question;
        _speech.Write(_speech.Page);
        _answers.Offer(choices);
        _listener.IsEnabled = false; // still keeps taps from the village
        _elsewhere.IsVisible = choices.CanBeLeft;
    }

    /// <summary>Leaves the question when the player presses a letter key for walking. The arrow keys select answers.</summary>
    private void WalkAway(Key key)
    {
        if (key is Key.W or Key.A or Key.S or Key.D) TurnAway();
    }

    private void TurnAway()
    {
        if (_answers.CanBeLeft) _presenter.Hide();
    }

    /// <summary>Leaves the question when the player taps beside the answers, but not on the text.</summary>
    private sealed class Elsewhere(Element words, Action tapped) : Element
    {
        public override bool OnTouch(in Touch touch)
        {
            if (touch.Kind == TouchKind.Click && !words.SeenFrom(this).Contains(touch.Point)) tapped();
            return touch.Kind != TouchKind.Hold; // a slow tap counts, too
        }

        protected override bool HitTest(Vector2 point) => true;
    }
}
