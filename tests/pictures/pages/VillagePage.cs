/*
 * Sets a HUD with fixed values over a lane at night. The constructor builds the interface from the
 * theme, while OnCreate prepares the world, which needs the scene and the stage: first the clock,
 * then the background, the lamps and animations, and the rain. The HUD does not read the game
 * clock or the player's state, so its numbers are plain display values.
 */
using actor;
using environment;
using screens;
using time;
using userInterface;

namespace pictures;

/// <summary>A rainy evening in the lane under lamps, with the HUD around it.</summary>
internal sealed class VillagePage : Canvas
{
    private readonly PersonPictures _personPictures;

    public VillagePage(UITheme theme, PersonPictures personPictures)
    {
        _personPictures = personPictures;
        // Time and date are typed in as text. They match the clock set in OnCreate, 19:45 on 12
        // March, and have to be changed together with it.
        var day = new ClockView(theme) { X = 28, Y = 22, Time = "19:45", Date = "Selasa, 12 Maret" };
        day.ShowPhase("night", "Malam");
        var energy = new EnergyChip(theme) { X = 1456, Y = 136, Width = 436 };
        energy.Show(78, 100);
        var phone = new IconButton(theme, "phone") { X = 1328, Y = 24 };
        phone.Badge.Count = 3;
        Children =
        [
            day,
            new TitleSign(theme, "Gang Kenanga"),
            new Chip(theme, "coin") { X = 1456, Y = 32, Width = 228, Amount = 1250 },
            new Chip(theme, "ticket") { X = 1708, Y = 32, Width = 184, Amount = 12 },
            energy,
            phone,
            new IconButton(theme, "map") { X = 1216, Y = 24 },
            Tray(theme),
            new IconButton(theme, "bag", "button-round") { X = 434, Y = 916 },
        ];
    }

    protected override void OnCreate()
    {
        // Set before lights and animations are added, so that these find an evening hour.
        new GameClock().Set(new Time(19, 45), new Date(12, Month.Mar, 1));
        new MainMenuBackground(Object.Scene, _personPictures).Build(cameraX: 1200);
        PlaceLights.Add(Object.Scene, Stage.Content.Get<SceneData>("Area 1").layout!);
        PlaceAnimations.FollowTimeAndWeather(Object.Scene);
        // The strength is given directly to the rain object; the shared rain state is not
        // advanced, so no later page has to end this rain.
        Object.Scene.Add("rain").Add(new Rain { Strength = 0.7f });
    }

    private static Tray Tray(UITheme theme)
    {
        // Five slots are created but only four get an item, so the last one shows how an empty
        // slot looks. The first is highlighted as the chosen one.
        ItemSlot[] slots = [.. Enumerable.Range(0, 5).Select(_ => new ItemSlot(theme))];
        slots[0].IsHighlighted = true;
        slots[0].Show(theme.Stage.Pictures.Get("items/022-joran-bambu"));
        slots[1].Show(theme.Stage.Pictures.Get("items/020-gembor"));
        slots[2].Show(theme.Stage.Pictures.Get("items/088-nasi-goreng"), count: 2, quality: 3);
        slots[3].Show(theme.Stage.Pictures.Get("items/058-cabai"), count: 12, quality: 2);
        // Spans 504 to 1416 and is thus centred on X 960, with the bag button to its left.
        return new Tray(theme, slots) { X = 504, Y = 912, Width = 912 };
    }
}
