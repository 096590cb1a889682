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
    private readonly UIPicture _paper;
    private readonly WidePhone _phone;
    private readonly Label _coins;
    private readonly Element _places = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly Pin _playerPin;
    private readonly Pin _goal;
    private readonly GuidePin _way;
    private readonly RideOffer _offer;
    private SceneData? _chosen;
    private SceneData? _tutorialGoal;

    public MapView(UITheme theme)
    {
        _theme = theme;
        _map = theme.Stage.Content.All<VillageMap>()[0];
        _paper = theme.Picture("village-map");
        _coins = new Label("", theme.Text("button") with { Size = 34, Color = theme.Color("paper") });
        _playerPin = new Pin(theme, GLOBAL.PlayerData.RenderData.icon);
        _goal = new Pin(theme, theme.Icon("ride")) { IsVisible = false };
        _way = new GuidePin(theme) { Name = "way" };
        _offer = new RideOffer(theme, Ride) { X = 820, Y = 10, IsVisible = false };
        _phone = new WidePhone(theme, PhoneTexts.Map);
        _phone.Add(new Row
        {
            Anchor = Anchor.TopRight,
            X = -96,
            Y = 42,
            Spacing = 10,
            Align = Anchor.Left,
            Children = [new Image(theme.Icon("coin")) { Width = 52, Height = 52 }, _coins],
        });
        _phone.Page.Children = [new Image(_paper), Ground(), _places, _playerPin, _way, _goal, _offer];
        Children = [theme.Shade(), _phone];
    }

    /// <summary>Loads the large picture of the map in advance.</summary>
    public static void PreloadMap(UITheme theme)
    {
        Picture sheet = theme.Picture("village-map").Picture;
        sheet.Pin();
        if (!sheet.HasPixels) sheet.LoadSprite(static _ => { });
    }

    /// <summary>Name of the button that opened the map: the phone has one for finding the way, and one for rides.</summary>
    public string Title { set => _phone.Title = value; }

    private Price Price => _chosen == _tutorialGoal && _tutorialGoal is not null ? default : GLOBAL.PhonePrices.ride;

    /// <summary>Starts a tutorial in which the ride to this place is free.</summary>
    public void SetTutorial(SceneData goal) => _tutorialGoal = goal;

    public override void Show()
    {
        _phone.Time = GLOBAL.CurrentTime.ToString();
        _coins.Text = UITheme.Number(GLOBAL.Player.GetCurrency(Currency.Money));
        _places.Children =
        [
            .. from place in _map.points orderby place.Value.y select new MapPlace(_theme, place.Key, place.Value, Choose),
        ];
        _playerPin.IsVisible = _map.PointOf(GLOBAL.CurrentScene) is not null;
        if (_map.PointOf(GLOBAL.CurrentScene) is { } here) _playerPin.PointAt(here);
        ShowWay();
        base.Show();
        _phone.Rotate();
    }

    protected override void OnUpdate() => _way.Point(-Vector2.UnitY, Stage.Now);

    /// <summary>Shows the guide's marker over the place that it leads to, as in the village.</summary>
    private void ShowWay()
    {
        MapPoint? end = DirectionGuidePool.Goal is { } place ? _map.PointOf(place) : null;
        _way.IsVisible = end is not null && end != _map.PointOf(GLOBAL.CurrentScene);
        if (end is not null) (_way.X, _way.Y) = (end.x, end.y - GuidePin.High);
    }

    /// <summary>Creates the area behind the places. A tap beside the houses selects the nearest street.</summary>
    private UIButton Ground()
    {
        var ground = new UIButton { Name = "ground", Width = Length.Fill, Height = Length.Fill, Sound = ButtonSound.None };
        ground.Clicked = () =>
        {
            Vector2 point = ground.FromWindow(Stage.Input.Pointer);
            (SceneData street, MapPoint mark) = _map.points.Where(static place => place.Key.IsOutdoors).Concat(_map.sights)
                .MinBy(place => Vector2.Distance(point, new Vector2(place.Value.x, place.Value.y)));
            if (Vector2.Distance(point, new Vector2(mark.x, mark.y)) < StreetRadius) Choose(street);
        };
        return ground;
    }

    private void Choose(SceneData place)
    {
        if (place == GLOBAL.CurrentScene) return;

        _chosen = null;
        _goal.IsVisible = false;
        SceneData? locked = MapPlace.LockOf(place);
        if (locked is not null) _offer.Refuse(SystemLocator.EnvironmentSystem.GetLockReason(locked), GLOBAL.PlayerData.RenderData.icon);
        else if (_tutorialGoal is null && SystemLocator.CostumeSystem.Loadout.Missing is not null)
        {
            _offer.RefuseAsDriver(WardrobeTexts.RideBlind);
        }
        else if (SceneGate.GetClosedText(place) is { } sign) _offer.Refuse(sign, _theme.Icon("clock").Picture);
        else
        {
            _chosen = place;
            _goal.PointAt(_map.points[place]);
            _goal.IsVisible = true;
            _offer.Offer(place, Price);
        }
    }

    /// <summary>Pays for the ride and starts it. It ends at the usual entrance of a street, or in front of a house.</summary>
    private void Ride()
    {
        Price price = Price;
        if (_chosen is not { } place) return;
        if (!price.CanAfford())
        {
            ButtonSound.Error.Play();
            _offer.RefuseAsDriver(PhoneTexts.WalkingIsFree);
            return;
        }
        bool isAccepted = place.IsOutdoors || place.Street is not { } street
            ? GLOBAL.App.FastTravel(place, place.defaultSpawnPosition)
            : GLOBAL.App.FastTravel(street, EnvironmentSystem.GetGatePosition(street, place));
        if (!isAccepted) return;

        price.Pay();
        GLOBAL.SoundLibrary.fastTravel.PlaySound();
        GameEvents.RaiseRideBegun();
    }

    /// <summary>A marker whose tip is at a point of the map.</summary>
    private sealed class Pin : Image
    {
        public Pin(UITheme theme, UIPicture? face) : base(theme.Picture("pin"))
        {
            IsTouchable = false;
            Children = [new Image(face) { X = 16, Y = 12, Width = 80, Height = 80 }];
        }

        public void PointAt(MapPoint point) => (X, Y) = (point.x - 56, point.y - 126);
    }
}
