using System.Numerics;
using actor;
using core;
using dialog;
using environment;
using online;
using phone;
using player;
using tovarine.util;
using tutorial;
using userInterface;

namespace screens;

/// <summary>
/// What stands around the village while she walks about: where she is, how her day goes, the things at hand and her phone.
/// While it is shown the village lives; when a panel covers it, all stands still.
/// </summary>
public sealed class HUD : ContentView
{
    // How clear a sign becomes when she stands behind it, or the name of a house hangs there, and how soon. Of two texts on each other
    // she needs the upper one.
    private const float OverFace = 0.3f, OverName = 0.7f;
    private const float ClearSeconds = 0.22f;
    private const float FaceRadius = 40;

    // As long as she needs to read where she has come to.
    private const float PlaceSeconds = 3;
    private const float PullSeconds = 0.4f;

    // In line with her purse: lower down she may want to walk.
    private const float ButtonsY = 24;

    // In the middle between the hour and the buttons, which need more room.
    private const float PlaceX = -60;

    // From the middle of that to the middle of a house's name beside it.
    private const float NameDistance = 350;

    // Where she reads what she can do: below the hour, and along a street also below what the houses are called.
    private const float BelowHour = 176, BelowNames = 244;

    private readonly TimeView _status;
    private readonly Sign _place;
    private readonly BagStrip _bag;
    private readonly IconButton _phone;
    private readonly IconButton _furnish;
    private readonly Element[] _signs;
    private Vector2[] _names = [];
    private float _secondsHere;
    private WaitTask<Result>? _banner;
    private bool _wasSilent = true;

    public HUD(Kit kit)
    {
        _status = new TimeView(kit);
        _place = new Sign(kit, "") { Name = "place", X = PlaceX, IsTouchable = false }; // what it hangs before can be tapped
        _bag = new BagStrip(kit) { Name = "atHand" };
        _phone = Opener(kit, "phone", x: -488, static () => UISystem.Panels.Push<GamePlayMenu>());
        _phone.Shortcut = Key.Escape;
        IconButton map = Opener(kit, "map", x: -600, OpenMap);
        _furnish = Opener(kit, "furnish", x: -712, static () => RoomEditorUI.Open());
        _signs = [_place, _phone, map, _furnish, .. _status.Signs];
        TakesFocus = false;
        Children = [_status, _place, _bag, _phone, map, _furnish];
    }

    /// <summary>An advertisement hangs above the name of the place.</summary>
    public bool HasBanner => _banner is { } answer && !answer.KeepWaiting(0) && answer.Result.success;

    /// <inheritdoc cref="BagStrip.OffersToSell"/>
    internal bool OffersToSell => _bag.OffersToSell;

    public override void Show()
    {
        GLOBAL.App.Resume();
        _place.Text = GLOBAL.CurrentScene.Name;
        _names = [.. from house in GLOBAL.CurrentScene.layout?.things ?? [] where house.name is not null select house.NameInWorld];
        _furnish.IsVisible = GLOBAL.CurrentScene.CanBeFurnished;
        _bag.Show();
        Root.IsVisible = _wasSilent = !SystemLocator.DialogSystem.Presenter.IsSpeaking; // a talk may have hidden it the last time
        base.Show();
        MapView.Expect(Stage.Kit);
        // In her own house the button to furnish it stands where the banner would hang. Before some others it would push the name of
        // the place down onto theirs.
        bool hasRoom = !_furnish.IsVisible && !_names.Any(IsBelowPlace) && !SystemLocator.Get<FirstSteps>()!.IsLeading;
        if (_secondsHere == 0 && hasRoom) _banner = BannerRequestEvent.Request(show: true);
    }

    public override void Hide()
    {
        _bag.Hide();
        HideBanner();
        GLOBAL.App.Pause();
        base.Hide();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _status.Follow();
        (SystemLocator.UISystem.Signs, SystemLocator.UISystem.Title) = ([.. _signs, _bag], _place);
        SystemLocator.DialogSystem.Presenter.SpeakerShown += MakeRoom;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _status.Leave();
        (SystemLocator.UISystem.Signs, SystemLocator.UISystem.Title) = ([], null);
        SystemLocator.DialogSystem.Presenter.SpeakerShown -= MakeRoom;
    }

    protected override void OnUpdate()
    {
        bool isSilent = !SystemLocator.DialogSystem.Presenter.IsSpeaking;
        Root.IsVisible = isSilent && _wasSilent; // a talk stays for a frame after its last line: another may follow
        _wasSilent = isSilent;
        _phone.Badge.Count = SystemLocator.NotificationState.Count;
        _bag.Follow();
        if (!GLOBAL.App.IsInFlow) _secondsHere += Stage.DeltaSeconds;
        _place.Y = HasBanner ? BannerRequestEvent.Room : 0;
        _place.PullUp((_secondsHere - PlaceSeconds) / PullSeconds);
        if (HasBanner) Stage.Canvases.Find("banner")?.Shift = _place.Shift; // the poster goes up with it
        if (!_place.IsVisible || !Root.IsVisible) HideBanner();

        if (GLOBAL.Player.Locomotion is not { } walk) return;

        Vector2 face = Faces.Over(walk.Position).Middle;
        foreach (Element sign in _signs) LetSeeThrough(sign, face);
        if (SystemLocator.UISystem.Hint is not { IsUsable: true } hint) return;

        Hang(hint, face);
        LetSeeThrough(hint, face);
    }

    /// <summary>Below the hour, and below her purse while she stands behind it there: who wonders wants to read it.</summary>
    private void Hang(Element hint, Vector2 face)
    {
        var usual = new Rect(new Vector2(Hint.EdgeX, _names.Length == 0 ? BelowHour : BelowNames), hint.Size);
        bool isHerPlace = usual.Inset(-FaceRadius).Contains(Stage.Canvases.PointOver(face));
        float x = isHerPlace ? Stage.Canvases.Size.X - usual.Right : usual.X;
        if (x != hint.X) hint.Opacity = 0; // it comes up there, and does not jump
        (hint.X, hint.Y) = (x, isHerPlace ? BelowNames : usual.Y);
    }

    private static IconButton Opener(Kit kit, string icon, float x, Action open) => new(kit, icon)
    {
        Name = icon,
        Anchor = Anchor.TopRight,
        X = x,
        Y = ButtonsY,
        Sound = ButtonSound.Open,
        Clicked = open,
    };

    /// <summary>It lies on her phone, and so does whatever she closes it for.</summary>
    private static void OpenMap()
    {
        UISystem.Panels.Push<GamePlayMenu>();
        UISystem.Panels.Push<MapView>();
    }

    /// <summary>It goes with the name of the place, and does not come back before she goes elsewhere.</summary>
    private void HideBanner()
    {
        if (_banner is null) return;

        _banner = null;
        BannerRequestEvent.Request(show: false).LogFailure(Stage.Log);
    }

    /// <summary>Whoever speaks needs it, and at once: for a frame both would lie on each other.</summary>
    private void MakeRoom(SpeakerInfo speaker) => Root.IsVisible = false;

    private bool IsBelowPlace(Vector2 name) =>
        MathF.Abs(Stage.Canvases.PointOver(name).X - Stage.Canvases.Size.X / 2 - PlaceX) < NameDistance;

    private void LetSeeThrough(Element sign, Vector2 face)
    {
        float goal = 1;
        foreach (Vector2 name in _names) goal = Hides(sign, name, 0) ? OverName : goal;
        if (Hides(sign, face, FaceRadius)) goal = OverFace;
        float step = Stage.DeltaSeconds / ClearSeconds;
        sign.Opacity = Math.Clamp(goal, sign.Opacity - step, sign.Opacity + step);
    }

    private bool Hides(Element sign, Vector2 point, float radius) =>
        new Rect(default, sign.Size).Inset(-radius).Contains(sign.FromWindow(Stage.World.View.ToPixels(point)));
}
