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
    // HUD elements that cover the player character's head become transparent. The village banner, which has to be read, disappears
    // instead, and only if it covers her face.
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

    // Gap between the clock and the village banner, which covers no villager there.
    private const float VillageBannerGap = 14;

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
        _furnishButton.Y += ButtonStepY; // below the map button, since the village banner is shown beside that one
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
        if (HasAdBanner) SystemLocator.UISystem.VillageBanner = Stage.Canvases.Find("banner");
    }

    public override void Hide()
    {
        _itemBar.Hide();
        HideAdBanner();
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
        if (!Root.IsVisible || SystemLocator.UISystem.VillageBanner is TaskBanner) HideAdBanner(); // tasks are more important
        if (GLOBAL.Player.Locomotion is not { } locomotion) return;

        Vector2 face = FaceBounds.At(locomotion.Position).Center;
        foreach (Element element in _hudElements) FadeOverFace(element, face);
        if (SystemLocator.UISystem.VillageBanner is { IsUsable: true } banner) PositionVillageBanner(banner, face);
    }

    /// <summary>
    /// Positions the task banner or advertising banner. Both appear after the name of the place; the advertisement disappears after
    /// a while, or when a pop-up opens.
    /// </summary>
    private void PositionVillageBanner(Element banner, Vector2 face)
    {
        (banner.X, banner.Y) = (_timeView.ClockRight + VillageBannerGap, ButtonsY);
        bool isAdTimeOver = HasAdBanner && (_secondsSinceOpened > PlaceNameSeconds + AdBannerSeconds || UISystem.HasOpenPopUp);
        if (_placeName.IsVisible) banner.Opacity = 0;
        else if (!isAdTimeOver) banner.FadeTo(Covers(banner, face, FaceRadius) ? 0 : 1, FadeSeconds); // 0: pale text is hard to read
        else if (banner.Opacity > 0) banner.FadeTo(0, FadeSeconds);
        else HideAdBanner();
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
    private void HideAdBanner()
    {
        if (_adBannerRequest is null) return;

        _adBannerRequest = null;
        BannerRequestEvent.Request(show: false).LogFailure(Stage.Log);
    }

    /// <summary>Hides the HUD as soon as a dialogue begins. <see cref="OnUpdate"/> would do so a frame too late.</summary>
    private void OnSpeakerShown(SpeakerInfo speaker)
    {
        Root.IsVisible = false;
        HideAdBanner();
    }

    private void FadeOverFace(Element element, Vector2 face) =>
        element.FadeTo(Covers(element, face, HeadRadius) ? OpacityOverFace : 1, FadeSeconds);

    private bool Covers(Element element, Vector2 face, float radius) =>
        new Rect(default, element.Size).Inset(-radius).Contains(element.FromWindow(Stage.World.View.ToPixels(face)));
}
