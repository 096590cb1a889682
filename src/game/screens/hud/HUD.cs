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
    // How clear a sign becomes when she stands behind it, and how soon. Her hair counts, too, unless there is something to read.
    private const float OverFace = 0.3f;
    private const float ClearSeconds = 0.22f;
    private const float HeadRadius = 84, FaceRadius = 60;

    // As long as she needs to read where she has come to, and then a poster.
    private const float PlaceSeconds = 3, PosterSeconds = 6;
    private const float PullSeconds = 0.4f;

    // In line with her purse: lower down she may want to walk.
    private const float ButtonsY = 24;

    // In the middle between the hour and the buttons, which need more room.
    private const float PlaceX = -60;

    // Right of the hour, and there alone, hangs what she can do, or a poster: nobody stands so high that it would hide him.
    private const float BesideHour = 560;

    private readonly TimeView _status;
    private readonly Sign _place;
    private readonly BagStrip _bag;
    private readonly IconButton _phone;
    private readonly IconButton _furnish;
    private readonly Element[] _signs;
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
        _furnish = Opener(kit, "furnish", x: -600, static () => RoomEditorUI.Open());
        _furnish.Y += 112; // below the map: beside it hangs what she can do
        _signs = [_place, _phone, map, _furnish, .. _status.Signs];
        TakesFocus = false;
        Children = [_status, _place, _bag, _phone, map, _furnish];
    }

    /// <summary>She has just come here, and reads where she is.</summary>
    public bool NamesPlace => _place.IsVisible;

    /// <summary>An advertisement hangs beside the hour, or will when she has read that.</summary>
    private bool HasBanner => _banner is { } answer && !answer.KeepWaiting(0) && answer.Result.success;

    /// <inheritdoc cref="BagStrip.OffersToSell"/>
    internal bool OffersToSell => _bag.OffersToSell;

    public override void Show()
    {
        GLOBAL.App.Resume();
        _place.Text = GLOBAL.CurrentScene.Name;
        _furnish.IsVisible = GLOBAL.CurrentScene.CanBeFurnished;
        _bag.Show();
        Root.IsVisible = _wasSilent = !SystemLocator.DialogSystem.Presenter.IsSpeaking; // a talk may have hidden it the last time
        base.Show();
        MapView.Expect(Stage.Kit);
        if (_secondsHere == 0 && !SystemLocator.Get<FirstSteps>()!.IsLeading) _banner = BannerRequestEvent.Request(show: true);
        if (HasBanner) SystemLocator.UISystem.Hint = Stage.Canvases.Find("banner");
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
        SystemLocator.UISystem.Signs = [.. _signs, _bag];
        SystemLocator.DialogSystem.Presenter.SpeakerShown += MakeRoom;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _status.Leave();
        SystemLocator.UISystem.Signs = [];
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
        _place.PullUp((_secondsHere - PlaceSeconds) / PullSeconds);
        if (!Root.IsVisible || SystemLocator.UISystem.Hint is Hint) HideBanner(); // what she can do is more urgent
        if (GLOBAL.Player.Locomotion is not { } walk) return;

        Vector2 face = Faces.Over(walk.Position).Middle;
        foreach (Element sign in _signs) LetSeeThrough(sign, face);
        if (SystemLocator.UISystem.Hint is { IsUsable: true } hint) Hang(hint, face);
    }

    /// <summary>It comes up when she has read where she is. A poster goes when she has read it, or is asked something.</summary>
    private void Hang(Element hint, Vector2 face)
    {
        (hint.X, hint.Y) = (BesideHour, ButtonsY);
        bool isOver = HasBanner && (_secondsHere > PlaceSeconds + PosterSeconds || UISystem.HasOpenPopUp);
        if (_place.IsVisible) hint.Opacity = 0;
        else if (!isOver) hint.FadeTo(Hides(hint, face, FaceRadius) ? 0 : 1, ClearSeconds); // what is clear nobody can read
        else if (hint.Opacity > 0) hint.FadeTo(0, ClearSeconds);
        else HideBanner();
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

    /// <summary>It does not come back before she goes elsewhere.</summary>
    private void HideBanner()
    {
        if (_banner is null) return;

        _banner = null;
        BannerRequestEvent.Request(show: false).LogFailure(Stage.Log);
    }

    /// <summary>Whoever speaks needs it, and at once: for a frame both would lie on each other.</summary>
    private void MakeRoom(SpeakerInfo speaker)
    {
        Root.IsVisible = false;
        HideBanner();
    }

    private void LetSeeThrough(Element sign, Vector2 face) => sign.FadeTo(Hides(sign, face, HeadRadius) ? OverFace : 1, ClearSeconds);

    private bool Hides(Element sign, Vector2 face, float radius) =>
        new Rect(default, sign.Size).Inset(-radius).Contains(sign.FromWindow(Stage.World.View.ToPixels(face)));
}
