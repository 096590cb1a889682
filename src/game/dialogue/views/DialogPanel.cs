using System.Numerics;
using actor;
using asset;
using core;
using outfit;
using relation;
using userInterface;

namespace dialog;

/// <summary>
/// The talk box, and behind it those who talk: the villager at the left, the player at the right. It only shows what the
/// <see cref="IDialogPresenter"/> tells it, and hands her taps on. What she can say stands in <see cref="Answers"/>.
/// </summary>
public sealed class DialogPanel : Canvas
{
    // Their feet are behind the box.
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

    public DialogPanel(Kit kit, IDialogPresenter presenter)
    {
        _presenter = presenter;
        _shade = kit.Shade();
        _call = new VideoCall(kit.Stage.Pictures) { X = 34, Y = BustTop, IsVisible = false };
        _villagerName = new NamePlate(kit, "");
        _hearts = new HeartView(kit) { Name = "hearts" };
        _patience = new AntagonistBar(kit) { Name = "patience" };
        _villagerSign = new Row { X = 128, Y = NameTop, Spacing = 20, Children = [_villagerName, _hearts, _patience] };
        _playerName = new NamePlate(kit, "", isPlayer: true) { Anchor = Anchor.TopRight, X = -128, Y = NameTop };
        _speech = new SpeechBox(kit) { Name = "speech", X = 72, Y = 776, Width = 1776, Height = 280 };
        _answers = new Answers(kit, presenter.Hide);
        _listener = ReadOnButton.Create(presenter.Next);
        _listener.Name = "talk";
        Element scene = OnScreen(_villager, _call, _player, _speech, _villagerSign, _playerName);
        scene.IsTouchable = false; // a tap on the words reads on as well
        Order = CanvasOrders.Talk;
        _elsewhere = new Elsewhere(_speech, TurnAway) { Width = Length.Fill, Height = Length.Fill };
        Children = [_shade, _listener, _elsewhere, scene, OnScreen(_answers)];
    }

    /// <summary>
    /// Falls asleep after a single frame, and hears who begins to speak. In that frame, behind the boot screen, all that it
    /// is made of is drawn for the first time.
    /// </summary>
    public static void Add(Scene scene, Kit kit, IDialogPresenter presenter)
    {
        SceneObject home = scene.Add("Dialog Panel");
        DialogPanel panel = home.Add(new DialogPanel(kit, presenter));
        presenter.SpeakerShown += panel.ShowSpeaker;
        presenter.PageShown += page => panel._speech.Page = page;
        presenter.TextShown += panel._speech.Write;
        presenter.ChoicesShown += panel.ShowChoices;
        presenter.ChoiceTimeProgress += left => panel._answers.Time = left;
        presenter.Closed += panel._answers.Withdraw;
        UISystem.Panels.Opened += panel.LeaveShade;
    }

    /// <summary>She has come near somebody who looks like this. If they talk, their faces should be there at once.</summary>
    public static void Expect(ActorRenderData look)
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

    // Not as soon as it is closed: the next line mostly follows at once, or as soon as a routine goes on in this frame, and
    // nobody must blink between the two.
    protected override void OnUpdate()
    {
        _speech.Invite(_listener.IsEnabled);
        bool isOver = _wasSilent && !_presenter.IsSpeaking;
        _wasSilent = !_presenter.IsSpeaking;
        if (!isOver) return;

        _answers.Withdraw();
        Object.IsActive = false;
    }

    /// <summary>A panel that follows the talk brings a shade of its own: under both the village would flash dark.</summary>
    private void LeaveShade() => _shade.IsVisible &= _presenter.IsSpeaking;

    /// <summary>In a narrow window all of it stands on the lower edge.</summary>
    private static ScreenPage OnScreen(params Element[] parts) => new() { Anchor = Anchor.Bottom, Children = parts };

    private void ShowSpeaker(SpeakerInfo speaker)
    {
        if (!GLOBAL.App.IsBusy) GLOBAL.Player.Locomotion?.Stop(); // in a scene she may talk as she walks
        if (!Object.IsActive) Wake();
        if (speaker.IsPlayer) _player.Draw(speaker.Expression);
        else ShowVillager(speaker);
        if (speaker is { IsPlayer: false, IsInScene: true }) _player.Draw(FaceInTheVillage);
        _shade.IsVisible = !speaker.IsUnseen;
        _villager.IsVisible &= !speaker.IsUnseen;
        _call.IsVisible &= !speaker.IsUnseen;
        // A sign at a door is read, and nobody speaks.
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
        PlayerAvatarView.FaceOf(Expression.Normal).LoadSprite(static _ => DrawOtherFaces()); // only then, or they would hold it up
        _playerName.Text = GLOBAL.Player.Name;
        Object.IsActive = true;
    }

    /// <summary>What she has said before a pause, or felt in it, may still be seen in her face.</summary>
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

    /// <summary>He who asks and she who thinks are both named. Without a question of its own, what was said last is the question.</summary>
    private void ShowChoices(SpeakerInfo speaker, DialogChoiceSet choices)
    {
        _answers.IsAside = speaker.IsUnseen || speaker.IsBesideThing;
        _player.IsVisible = !_answers.IsAside; // they stand in her place
        _playerName.IsVisible = true;
        _villagerSign.IsVisible |= _villager.IsVisible || _call.IsVisible;
        if (!string.IsNullOrWhiteSpace(choices.Question)) _speech.Page = choices.Question;
        _speech.Write(_speech.Page);
        _answers.Offer(choices);
        _listener.IsEnabled = false; // it still lies over the village: a tap beside the answers does nothing there
        _elsewhere.IsVisible = choices.CanBeLeft;
    }

    /// <summary>The arrows choose between the answers; these keys only walk.</summary>
    private void WalkAway(Key key)
    {
        if (key is Key.W or Key.A or Key.S or Key.D) TurnAway();
    }

    private void TurnAway()
    {
        if (_answers.CanBeLeft) _presenter.Hide();
    }

    /// <summary>All that lies beside the answers. Who taps the words wants to read on, and not to leave.</summary>
    private sealed class Elsewhere(Element words, Action tapped) : Element
    {
        public override bool OnTouch(in Touch touch)
        {
            if (touch.Kind == TouchKind.Click && !words.SeenFrom(this).Contains(touch.Point)) tapped();
            return touch.Kind != TouchKind.Hold; // a slow finger taps, too
        }

        protected override bool Covers(Vector2 point) => true;
    }
}
