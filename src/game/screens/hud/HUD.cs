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
    private const float OpacityOverFace = 0.3f;
    private const float FadeSeconds = 0.22f;
    private const float HeadRadius = 84, FaceRadius = 60;

    // How long the name of the place is visible, and after it an advertising banner.
    private const float PlaceNameSeconds = 3, AdBannerSeconds = 6;
    private const float PlaceNameSlideSeconds = 0.4f;

    // In line with the coins. Lower down, the buttons would cover ground that the player may want to tap.
    private const float ButtonsY = 24;
    private const float ButtonStepY = 112;

    // Centres the sign between the clock and the buttons, which need more room.
    private const float PlaceNameX = -60;

    // Gap between the clock and hints or advertising banners, which cover no villager there.
    private const float HintGap = 14;

    private readonly TimeView _timeView;
    private readonly TitleSign _placeName;
    private readonly FloatingItemBar _itemBar;
    private readonly IconButton _phoneButton;
    private readonly IconButton _furnishButton;
    private readonly Element[] _hudElements;
    private float _secondsSinceOpened;
    private WaitTask<Result>? _adBannerRequest;
    private bool _wasSpeaking;

    public HUD(UITheme theme)
    {
        _timeView = new TimeView(theme);
        _placeName = new TitleSign(theme, "") { Name = "place", X = PlaceNameX, IsTouchable = false }; // taps reach what is behind it
        _itemBar = new FloatingItemBar(theme) { Name = "floatingItemBar" };
        _phoneButton = CreateButton(theme, "phone", x: -488, static () => UISystem.Panels.Push<GamePlayMenu>());
        _phoneButton.Shortcut = Key.Escape;
        IconButton map = CreateButton(theme, "map", x: -600, OpenMap);
        _furnishButton = CreateButton(theme, "furnish", x: -600, static () => RoomEditorUI.Open());
        _furnishButton.Y += ButtonStepY; // below the map button, since hints are shown beside that
        _hudElements = [_placeName, _phoneButton, map, _furnishButton, .. _timeView.HudElements];
        TakesFocus = false;
        Children = [_timeView, _placeName, _itemBar, _phoneButton, map, _furnishButton];
    }

    /// <summary>Whether the name of the place is visible: for some seconds after the HUD was opened, usually on arrival.</summary>
    public bool ShowsPlaceName => _placeName.IsVisible;

    /// <summary>Whether there is an advertising banner. It may still wait for the name of the place to disappear.</summary>
    private bool HasAdBanner => _adBannerRequest is { } request && !request.KeepWaiting(0) && request.Result.success;

    /// <inheritdoc cref="FloatingItemBar.IsSellingTutorial"/>
    internal bool IsSellingTutorial => _itemBar.IsSellingTutorial;

    public override void Show()
    {
        GLOBAL.App.Resume();
        _placeName.Text = GLOBAL.CurrentScene.Name;
        _furnishButton.IsVisible = GLOBAL.CurrentScene.CanBeFurnished;
        _itemBar.Show();
        _wasSpeaking = SystemLocator.DialogSystem.Presenter.IsSpeaking;
        Root.IsVisible = !_wasSpeaking; // a dialogue may have hidden it
        base.Show();
        MapView.PreloadMap(Stage.Theme);
        bool isFirstTime = _secondsSinceOpened == 0;
        if (isFirstTime && !SystemLocator.Get<FirstSteps>()!.IsGuiding) _adBannerRequest = BannerRequestEvent.Request(show: true);
        if (HasAdBanner) SystemLocator.UISystem.Hint = Stage.Canvases.Find("banner");
    }

    public override void Hide()
    {
        _itemBar.Hide();
        HideBanner();
        GLOBAL.App.Pause();
        base.Hide();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _timeView.Subscribe();
        SystemLocator.UISystem.HudElements = [.. _hudElements, _itemBar];
        SystemLocator.DialogSystem.Presenter.SpeakerShown += OnSpeakerShown;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _timeView.Unsubscribe();
        SystemLocator.UISystem.HudElements = [];
        SystemLocator.DialogSystem.Presenter.SpeakerShown -= OnSpeakerShown;
    }

    protected override void OnUpdate()
    {
        bool isSpeaking = SystemLocator.DialogSystem.Presenter.IsSpeaking;
        // Visible again one frame after the last line of a dialogue, since another may follow.
        Root.IsVisible = !isSpeaking && !_wasSpeaking;
        _wasSpeaking = isSpeaking;
        _phoneButton.Badge.Count = SystemLocator.NotificationState.Count;
        _itemBar.UpdatePosition();
        if (!GLOBAL.App.IsInFlow) _secondsSinceOpened += Stage.DeltaSeconds;
        _placeName.SlideUp((_secondsSinceOpened - PlaceNameSeconds) / PlaceNameSlideSeconds);
        if (!Root.IsVisible || SystemLocator.UISystem.Hint is Hint) HideBanner(); // hints are more important
        if (GLOBAL.Player.Locomotion is not { } locomotion) return;

        Vector2 face = FaceBounds.At(locomotion.Position).Center;
        foreach (Element element in _hudElements) FadeOverFace(element, face);
        if (SystemLocator.UISystem.Hint is { IsUsable: true } hint) PositionHint(hint, face);
    }

    /// <summary>
    /// Positions the hint or advertising banner. Both appear after the name of the place; the advertisement disappears after a
    /// while, or when a pop-up opens.
    /// </summary>
    private void PositionHint(Element hint, Vector2 face)
    {
        (hint.X, hint.Y) = (_timeView.ClockRight + HintGap, ButtonsY);
        bool isAdTimeOver = HasAdBanner && (_secondsSinceOpened > PlaceNameSeconds + AdBannerSeconds || UISystem.HasOpenPopUp);
        if (_placeName.IsVisible) hint.Opacity = 0;
        else if (!isAdTimeOver) hint.FadeTo(Covers(hint, face, FaceRadius) ? 0 : 1, FadeSeconds); // half-transparent text is hard to read
        else if (hint.Opacity > 0) hint.FadeTo(0, FadeSeconds);
        else HideBanner();
    }

    private static IconButton CreateButton(UITheme theme, string icon, float x, Action open) => new(theme, icon)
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

    /// <summary>Hides the advertising banner. Only the next HUD, usually in another place, requests one again.</summary>
    private void HideBanner()
    {
        if (_adBannerRequest is null) return;

        _adBannerRequest = null;
        BannerRequestEvent.Request(show: false).LogFailure(Stage.Log);
    }

    /// <summary>Hides the HUD as soon as a dialogue begins. <see cref="OnUpdate"/> would do so a frame too late.</summary>
    private void OnSpeakerShown(SpeakerInfo speaker)
    {
        Root.IsVisible = false;
        HideBanner();
    }

    private void FadeOverFace(Element element, Vector2 face) =>
        element.FadeTo(Covers(element, face, HeadRadius) ? OpacityOverFace : 1, FadeSeconds);

    private bool Covers(Element element, Vector2 face, float radius) =>
        new Rect(default, element.Size).Inset(-radius).Contains(element.FromWindow(Stage.World.View.ToPixels(face)));
}
