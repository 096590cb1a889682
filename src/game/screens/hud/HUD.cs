using System.Numerics;
using actor;
using core;
using dialog;
using environment;
using item;
using userInterface;

namespace screens;

/// <summary>
/// What stands around the village while she walks about: where she is, how her day goes, the things at hand and her phone.
/// While it is shown the village lives; when a panel covers it, all stands still.
/// </summary>
public sealed class HUD : ContentView
{
    private const float BagSeconds = 0.22f;

    // Down over the edge of the screen.
    private const float BagWay = 270;

    // Whoever stands lower than this on the screen would be behind the strip, and so would the way out at her feet.
    private const float BagRoom = 232;

    // How clear a sign becomes when she stands behind it, and where her face is, in world units over her feet.
    private const float SeeThrough = 0.3f;
    private const float FaceHeight = 2.8f;
    private const float FaceRadius = 40;

    private readonly TimeView _status;
    private readonly Sign _place;
    private readonly PlayerBagView _bag;
    private readonly WayOut _wayOut;
    private readonly IconButton _phone;
    private readonly Element[] _signs;
    private bool _isBagAway;

    public HUD(Kit kit)
    {
        _status = new TimeView(kit);
        _place = new Sign(kit, "");
        _bag = new PlayerBagView(kit) { Name = "atHand" };
        _wayOut = _bag.Add(new WayOut(kit));
        _phone = new IconButton(kit, "phone", "button-round")
        {
            Name = "phone",
            Anchor = Anchor.BottomRight,
            X = -28,
            Y = -174,
            Sound = ButtonSound.Open,
            Type = ButtonType.Push,
            TargetType = typeof(GamePlayMenu),
            Shortcut = Key.Escape,
        };
        var map = new SoonButton(kit, "map", "button-round") { Name = "map", Anchor = Anchor.BottomRight, X = -28, Y = -18 };
        _signs = [_place, _phone, map, .. _status.Children];
        TakesFocus = false;
        Children =
        [
            _status,
            _place,
            _bag,
            _phone,
            map,
        ];
    }

    public override void Show()
    {
        GLOBAL.App.Resume();
        _place.Text = GLOBAL.CurrentScene.Name;
        _bag.Set(SystemLocator.InventorySystem.BagSlots);
        LayBag(IsBagInTheWay());
        base.Show();
    }

    public override void Hide()
    {
        _bag.Unset();
        GLOBAL.App.Pause();
        base.Hide();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _status.Follow();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _status.Leave();
    }

    protected override void OnUpdate()
    {
        Root.IsVisible = !SystemLocator.DialogSystem.Presenter.IsSpeaking; // whoever speaks needs the room
        _phone.Badge.Count = SystemLocator.NotificationState.Count;
        if (IsBagInTheWay() != _isBagAway) SlideBag(!_isBagAway);
        _wayOut.Follow();

        if (GLOBAL.Player.Locomotion is not { } walk) return;

        Vector2 face = Stage.World.View.ToPixels(walk.Position + new Vector2(0, FaceHeight));
        foreach (Element sign in _signs) LetHerBeSeen(sign, face);
    }

    private void LetHerBeSeen(Element sign, Vector2 face)
    {
        bool isBehind = new Rect(default, sign.Size).Inset(-FaceRadius).Contains(sign.FromWindow(face));
        sign.Opacity = Math.Clamp(sign.Opacity + (isBehind ? -1 : 1) * Stage.DeltaSeconds / BagSeconds, SeeThrough, 1);
    }

    private bool IsBagInTheWay()
    {
        if (SystemLocator.InventorySystem.Bag.IsEmpty) return true; // nothing to see, and perhaps a way out below it
        if (GLOBAL.Player.Locomotion is not { } walk) return false;

        float feet = Stage.World.View.ToPixels(walk.Position).Y / PixelsPerUnit;
        return walk.Velocity != Vector2.Zero || feet > Root.Size.Y - BagRoom;
    }

    /// <summary>Nobody has seen it elsewhere: it need not slide.</summary>
    private void LayBag(bool away)
    {
        _isBagAway = away;
        Stage.Tweens.Stop(_bag);
        _bag.Shift = new Vector2(0, away ? BagWay : 0);
    }

    // From where it is: she may stop, or set out again, before it has arrived.
    private void SlideBag(bool away)
    {
        _isBagAway = away;
        Stage.Tweens.Stop(_bag);
        Stage.Tweens.Run(_bag.Shift.Y, away ? BagWay : 0, BagSeconds, y => _bag.Shift = new Vector2(0, y)).With(Ease.Out).Named(_bag);
    }
}
