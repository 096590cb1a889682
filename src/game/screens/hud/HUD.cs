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
/// The HUD: clock, name of the place, item bar, and buttons for phone, map and furnishing. Game time runs while it is visible,
/// and pauses while a panel covers it.
/// </summary>
public sealed class HUD : ContentView
{
    // HUD elements that cover the player character's head become transparent. Hints, which have to be read, disappear instead,
    // and only if they cover her face.
    private const float OverFace = 0.3f;
    private const float ClearSeconds = 0.22f;
    private const float HeadRadius = 84, FaceRadius = 60;

    // How long the name of the place is visible, and after it an advertising banner.
    private const float PlaceSeconds = 3, PosterSeconds = 6;
    private const float PullSeconds = 0.4f;

    // In line with the coins. Lower down, the buttons would cover ground that the player may want to tap.
    private const float ButtonsY = 24;

    // Centres the sign between the clock and the buttons, which need more room.
    private const float PlaceX = -60;

    // Position of hints and advertising banners: right of the clock, where they cover no villager.
    private const float BesideHour = 560;

    private readonly TimeView _status;
    private readonly TitleSign _place;
    private readonly FloatingItemBar _bag;
    private readonly IconButton _phone;
    private readonly IconButton _furnish;
    private readonly Element[] _signs;
    private float _secondsHere;
    private WaitTask<Result>? _banner;
    private bool _wasSilent = true;

    public HUD(UITheme theme)
    {
        _status = new TimeView(theme);
        _place = new TitleSign(theme, "") { Name = "place", X = PlaceX, IsTouchable = false }; // taps reach what is behind it
        _bag = new FloatingItemBar(theme) { Name = "atHand" };
        _phone = Opener(theme, "phone", x: -488, static () => UISystem.Panels.Push<GamePlayMenu>());
        _phone.Shortcut = Key.Escape;
        IconButton map = Opener(theme, "map", x: -600, OpenMap);
        _furnish = Opener(theme, "furnish", x: -600, static () => RoomEditorUI.Open());
        // Below the map button, since hints are shown beside that.
        _furnish.Y += 112;
        _signs = [_place, _phone, map, _furnish, .. _status.Signs];
        TakesFocus = false;
        Children = [_status, _place, _bag, _phone, map, _furnish];
    }

    /// <summary>Whether the name of the place is visible, because the player character has just arrived.</summary>
    public bool NamesPlace => _place.IsVisible;

    /// <summary>Whether there is an advertising banner. It may still wait for the name of the place to disappear.</summary>
    private bool HasBanner => _banner is { } answer && !answer.KeepWaiting(0) && answer.Result.success;

    /// <inheritdoc cref="FloatingItemBar.OffersToSell"/>
    internal bool OffersToSell => _bag.OffersToSell;

    public override void Show()
    {
        GLOBAL.App.Resume();
        _place.Text = GLOBAL.CurrentScene.Name;
        _furnish.IsVisible = GLOBAL.CurrentScene.CanBeFurnished;
        _bag.Show();
        Root.IsVisible = _wasSilent = !SystemLocator.DialogSystem.Presenter.IsSpeaking; // a dialogue may have hidden it
        base.Show();
        MapView.PreloadMap(Stage.Theme);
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
        SystemLocator.DialogSystem.Presenter.SpeakerShown += OnSpeakerShown;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _status.Leave();
        SystemLocator.UISystem.Signs = [];
        SystemLocator.DialogSystem.Presenter.SpeakerShown -= OnSpeakerShown;
    }

    protected override void OnUpdate()
    {
        bool isSilent = !SystemLocator.DialogSystem.Presenter.IsSpeaking;
        // Visible again one frame after the last line of a dialogue, since another may follow.
        Root.IsVisible = isSilent && _wasSilent;
        _wasSilent = isSilent;
        _phone.Badge.Count = SystemLocator.NotificationState.Count;
        _bag.Follow();
        if (!GLOBAL.App.IsInFlow) _secondsHere += Stage.DeltaSeconds;
        _place.PullUp((_secondsHere - PlaceSeconds) / PullSeconds);
        if (!Root.IsVisible || SystemLocator.UISystem.Hint is Hint) HideBanner(); // hints are more important
        if (GLOBAL.Player.Locomotion is not { } walk) return;

        Vector2 face = FaceBounds.Over(walk.Position).Middle;
        foreach (Element sign in _signs) LetSeeThrough(sign, face);
        if (SystemLocator.UISystem.Hint is { IsUsable: true } hint) PlaceHint(hint, face);
    }

    /// <summary>
    /// Positions the hint or advertising banner. Both appear after the name of the place; the advertisement disappears after a
    /// while, or when a pop-up opens.
    /// </summary>
    private void PlaceHint(Element hint, Vector2 face)
    {
        (hint.X, hint.Y) = (BesideHour, ButtonsY);
        bool isOver = HasBanner && (_secondsHere > PlaceSeconds + PosterSeconds || UISystem.HasOpenPopUp);
        if (_place.IsVisible) hint.Opacity = 0;
        else if (!isOver) hint.FadeTo(Hides(hint, face, FaceRadius) ? 0 : 1, ClearSeconds); // half-transparent text is hard to read
        else if (hint.Opacity > 0) hint.FadeTo(0, ClearSeconds);
        else HideBanner();
    }

    private static IconButton Opener(UITheme theme, string icon, float x, Action open) => new(theme, icon)
    {
        Name = icon,
        Anchor = Anchor.TopRight,
        X = x,
        Y = ButtonsY,
        Sound = ButtonSound.Open,
        Clicked = open,
    };

    /// <summary>Opens the map on top of the phone, which is visible again when the player closes the map.</summary>
    private static void OpenMap()
    {
        UISystem.Panels.Push<GamePlayMenu>();
        UISystem.Panels.Push<MapView>();
    }

    /// <summary>Hides the advertising banner until the player character goes to another place.</summary>
    private void HideBanner()
    {
        if (_banner is null) return;

        _banner = null;
        BannerRequestEvent.Request(show: false).LogFailure(Stage.Log);
    }

    /// <summary>Hides the HUD as soon as a dialogue begins. <see cref="OnUpdate"/> would do so a frame too late.</summary>
    private void OnSpeakerShown(SpeakerInfo speaker)
    {
        Root.IsVisible = false;
        HideBanner();
    }

    private void LetSeeThrough(Element sign, Vector2 face) => sign.FadeTo(Hides(sign, face, HeadRadius) ? OverFace : 1, ClearSeconds);

    private bool Hides(Element sign, Vector2 face, float radius) =>
        new Rect(default, sign.Size).Inset(-radius).Contains(sign.FromWindow(Stage.World.View.ToPixels(face)));
}
