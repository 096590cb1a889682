using System.Numerics;
using actor;
using asset;
using audio;
using core;
using economy;
using environment;
using outfit;
using time;
using userInterface;

namespace phone;

/// <summary>Map app: shows the village, and offers a ride to the place that the player taps.</summary>
public sealed class MapView : ContentView
{
    // Largest distance of a tap from a street's name, or from a sight that belongs to it, such as a pier or a pond.
    private const float StreetRadius = 230;

    private readonly UITheme _theme;
    private readonly VillageMap _map;
    private readonly UIPicture _mapPicture;
    private readonly WidePhone _phone;
    private readonly Label _coinsLabel;
    private readonly Element _placeButtons = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly Pin _playerPin;
    private readonly Pin _targetPin;
    private readonly GuidePin _guidePin;
    private readonly RideOffer _rideOffer;
    private SceneData? _selectedPlace;
    private SceneData? _tutorialTarget;

    public MapView(UITheme theme)
    {
        _theme = theme;
        _map = theme.Stage.Content.All<VillageMap>()[0];
        _mapPicture = theme.Picture("village-map");
        _coinsLabel = new Label("", theme.Style("button") with { Size = 34, Color = theme.Color("paper") });
        _playerPin = new Pin(theme, GLOBAL.PlayerData.RenderData.icon);
        _targetPin = new Pin(theme, theme.Icon("ride")) { IsVisible = false };
        _guidePin = new GuidePin(theme) { Name = "guidePin" };
        _rideOffer = new RideOffer(theme, Ride) { X = 820, Y = 10, IsVisible = false };
        _phone = new WidePhone(theme, PhoneTexts.Map);
        _phone.Add(new Row
        {
            Anchor = Anchor.TopRight,
            X = -96,
            Y = 42,
            Spacing = 10,
            Align = Anchor.Left,
            Children = [new Image(theme.Icon("coin")) { Width = 52, Height = 52 }, _coinsLabel],
        });
        _phone.Page.Children = [new Image(_mapPicture), CreateGround(), _placeButtons, _playerPin, _guidePin, _targetPin, _rideOffer];
        Children = [theme.CreateBackdrop(), _phone];
    }

    /// <summary>Loads the large picture of the map in advance.</summary>
    public static void PreloadMap(UITheme theme)
    {
        Picture map = theme.Picture("village-map").Picture;
        map.Pin();
        if (!map.HasPixels) map.LoadSprite(static _ => { });
    }

    /// <summary>Name of the button that opened the map: the phone has one for finding the way, and one for rides.</summary>
    public string Title { set => _phone.Title = value; }

    private bool IsRideFree => _tutorialTarget is not null && _selectedPlace == _tutorialTarget;
    private Price Price => IsRideFree ? default : GLOBAL.PhonePrices.ride;

    /// <summary>
    /// Starts a tutorial in which the ride to this place is free. Mang Pepeng then also drives a player character who isn't fully
    /// dressed.
    /// </summary>
    public void SetTutorial(SceneData target) => _tutorialTarget = target;

    public override void Show()
    {
        _phone.Time = GLOBAL.CurrentTime.ToString();
        _coinsLabel.Text = UITheme.FormatNumber(GLOBAL.Player.GetCurrency(Currency.Money));
        _placeButtons.Children =
        [
            .. from place in _map.points orderby place.Value.y select new MapPlace(_theme, place.Key, place.Value, SelectPlace),
        ];
        _playerPin.IsVisible = _map.GetPoint(GLOBAL.CurrentScene) is not null;
        if (_map.GetPoint(GLOBAL.CurrentScene) is { } playerPoint) _playerPin.PointAt(playerPoint);
        ShowGuideTarget();
        base.Show();
        _phone.Rotate();
    }

    protected override void OnUpdate() => _guidePin.Point(-Vector2.UnitY, Stage.Now);

    /// <summary>Shows the guide's marker over the place that it leads to, as in the village.</summary>
    private void ShowGuideTarget()
    {
        MapPoint? point = DirectionGuidePool.Goal is { } place ? _map.GetPoint(place) : null;
        _guidePin.IsVisible = point is not null && point != _map.GetPoint(GLOBAL.CurrentScene);
        if (point is not null) (_guidePin.X, _guidePin.Y) = (point.x, point.y - GuidePin.TargetDistance);
    }

    /// <summary>Creates the area behind the places. A tap beside the houses selects the nearest street.</summary>
    private UIButton CreateGround()
    {
        var ground = new UIButton { Name = "ground", Width = Length.Fill, Height = Length.Fill, Sound = ButtonSound.None };
        ground.Clicked = () =>
        {
            Vector2 point = ground.FromWindow(Stage.Input.Pointer);
            (SceneData street, MapPoint streetPoint) = _map.points.Where(static place => place.Key.IsStreet).Concat(_map.sights)
                .MinBy(place => Vector2.Distance(point, new Vector2(place.Value.x, place.Value.y)));
            if (Vector2.Distance(point, new Vector2(streetPoint.x, streetPoint.y)) < StreetRadius) SelectPlace(street);
        };
        return ground;
    }

    private void SelectPlace(SceneData place)
    {
        if (place == GLOBAL.CurrentScene) return;

        _selectedPlace = null;
        _targetPin.IsVisible = false;
        if (MapPlace.FindLocked(place) is { } locked)
        {
            _rideOffer.Refuse(SystemLocator.EnvironmentSystem.GetLockReason(locked), GLOBAL.PlayerData.RenderData.icon);
        }
        else if (_tutorialTarget is null && SystemLocator.CostumeSystem.Loadout.Missing is not null)
        {
            _rideOffer.RefuseAsDriver(WardrobeTexts.RideRefusedUndressed);
        }
        else if (SceneGate.GetClosedText(place) is { } closedText) _rideOffer.Refuse(closedText, _theme.Icon("clock").Picture);
        else
        {
            _selectedPlace = place;
            _targetPin.PointAt(_map.points[place]);
            _targetPin.IsVisible = true;
            _rideOffer.Offer(place, Price);
        }
    }

    /// <summary>Pays for the ride and starts it. It ends at the usual entrance of a street, or in front of a house.</summary>
    private void Ride()
    {
        if (_selectedPlace is not { } place) return;

        Price price = Price;
        if (!price.CanAfford())
        {
            ButtonSound.Error.Play();
            _rideOffer.RefuseAsDriver(PhoneTexts.RideTooExpensive);
            return;
        }
        bool isAccepted = place.IsStreet || place.Street is not { } street
            ? GLOBAL.App.FastTravel(place, place.defaultSpawnPosition)
            : GLOBAL.App.FastTravel(street, EnvironmentSystem.GetGatePosition(street, place));
        if (!isAccepted) return;

        price.Pay();
        GLOBAL.SoundLibrary.fastTravel.PlaySound();
        GameEvents.RaiseRideStarted();
    }

    /// <summary>A marker whose tip is at a point of the map.</summary>
    private sealed class Pin : Image
    {
        // Position of the tip in the picture.
        private const float TipX = 56, TipY = 126;

        public Pin(UITheme theme, UIPicture? icon) : base(theme.Picture("pin"))
        {
            IsTouchable = false;
            Children = [new Image(icon) { X = 16, Y = 12, Width = 80, Height = 80 }];
        }

        public void PointAt(MapPoint point) => (X, Y) = (point.x - TipX, point.y - TipY);
    }
}
