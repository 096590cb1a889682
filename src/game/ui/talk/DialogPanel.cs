/*
 * Add builds the box once, on a scene object of its own, ties it to the presenter's events and
 * puts it to sleep. After that the presenter drives it: SpeakerShown sets portraits and name
 * plates and wakes the object, PageShown and TextShown fill the speech box, and Closed switches
 * the object off again. Taps and keys go the other way, through a screen-filling button to
 * presenter.Next.
 */
using core;
using dialog;
using outfit;

namespace userInterface;

/// <summary>
/// The talk box, with whoever speaks behind it: the player at the right, everybody else at the left. It only shows what
/// the <see cref="IDialogPresenter"/> tells it, and hands her taps on.
/// </summary>
public sealed class DialogPanel : Canvas
{
    private const float BustWidth = 608;
    private const float BustHeight = 843;
    /// <summary>
    /// A bust ends at 60 + 843 = 903, below the speech box's upper edge at 776, so the box covers
    /// its lowest 127 units.
    /// </summary>
    private const float BustTop = 60;

    private readonly Image _villager;
    private readonly PlayerAvatarView _player;
    private readonly NamePlate _leftName;
    private readonly NamePlate _rightName;
    private readonly SpeechBox _speech;
    private readonly Button _listener;

    public DialogPanel(Kit kit, IDialogPresenter presenter)
    {
        _villager = new Image { X = 40, Y = BustTop, Width = BustWidth, Height = BustHeight };
        _player = new PlayerAvatarView { IsBust = true, Anchor = Anchor.TopRight, X = -40, Y = BustTop, Width = BustWidth, Height = BustHeight };
        _leftName = new NamePlate(kit, "") { X = 128, Y = 732 };
        _rightName = new NamePlate(kit, "", isPlayer: true) { Anchor = Anchor.TopRight, X = -128, Y = 732 };
        _speech = new SpeechBox(kit) { Name = "speech", X = 72, Y = 776, Width = 1776, Height = 280 };
        _listener = new Button { Name = "talk", Width = Length.Fill, Height = Length.Fill, Clicked = presenter.Next, Shortcut = Key.Space };
        Order = CanvasOrders.Talk;
        Children =
        [
            _listener,
            new Element { Anchor = Anchor.Bottom, Width = 1920, Height = 1080, Children = [_villager, _player, _speech, _leftName, _rightName] },
        ];
    }

    /// <summary>The sleeping box hears who begins to speak, and wakes.</summary>
    public static void Add(Scene scene, Kit kit, IDialogPresenter presenter)
    {
        SceneObject home = scene.Add("Dialog Panel");
        DialogPanel panel = home.Add(new DialogPanel(kit, presenter));
        // These handlers are called even while the object is inactive, which is how ShowSpeaker
        // can wake it.
        presenter.SpeakerShown += panel.ShowSpeaker;
        presenter.PageShown += page => panel._speech.Page = page;
        presenter.TextShown += panel._speech.Write;
        presenter.Closed += () => home.IsActive = false;
        home.IsActive = false;
    }

    private void ShowSpeaker(SpeakerInfo speaker)
    {
        GLOBAL.Player.Locomotion?.Stop();
        // Empties the box first, or the last speaker's words would stand under the new name until
        // the next page comes.
        _speech.Page = "";
        _villager.IsVisible = !speaker.IsPlayer;
        _villager.Piece = speaker.ExpressionSprite;
        _player.IsVisible = speaker.IsPlayer;
        if (speaker.IsPlayer) _player.Draw(speaker.Expression);
        // One plate gets the name and the other null, which hides it, so a change of sides leaves
        // no old name behind.
        Name(_leftName, speaker.IsPlayer ? null : speaker.Name);
        Name(_rightName, speaker.IsPlayer ? speaker.Name : null);
        Object.IsActive = true;
        Stage.Input.Focused = _listener; // so that Enter reads on as well
    }

    private static void Name(NamePlate plate, string? name)
    {
        // A speaker with a null or empty name gets no plate at all.
        plate.IsVisible = !string.IsNullOrEmpty(name);
        plate.Text = name ?? "";
    }
}
