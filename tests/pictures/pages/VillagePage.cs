using actor;
using environment;
using screens;
using time;
using userInterface;

namespace pictures;

/// <summary>A rainy evening in the lane under lamps, with the HUD around it.</summary>
internal sealed class VillagePage : Canvas
{
    private readonly People _people;
    public VillagePage(Kit kit, People people)
    {
        _people = people;
        var day = new DayCard(kit) { X = 28, Y = 22, Time = "19:45", Date = "Selasa, 12 Maret" };
        day.ShowPhase("night", "Malam");
        var energy = new EnergyChip(kit) { X = 1456, Y = 136, Width = 436 };
        energy.Show(78, 100);
        var phone = new IconButton(kit, "phone") { X = 1328, Y = 24 };
        phone.Badge.Count = 3;
        Children =
        [
            day,
            new Sign(kit, "Gang Kenanga"),
            new Chip(kit, "coin") { X = 1456, Y = 32, Width = 228, Amount = 1250 },
            new Chip(kit, "ticket") { X = 1708, Y = 32, Width = 184, Amount = 12 },
            energy,
            phone,
            new IconButton(kit, "map") { X = 1216, Y = 24 },
            Tray(kit),
            new IconButton(kit, "bag", "button-round") { X = 434, Y = 916 },
        ];
    }

    protected override void OnCreate()
    {
        new GameClock().Set(new Time(19, 45), new Date(12, Month.Mar, 1));
        new Lane(Object.Scene, _people).Build(1200);
        PlaceLights.Add(Object.Scene, Stage.Content.Get<SceneData>("so_Scene - Area 1").layout!);
        Object.Scene.Add("rain").Add(new Rain { Strength = 0.7f });
    }

    private static Tray Tray(Kit kit)
    {
        ItemSlot[] slots = [.. Enumerable.Range(0, 5).Select(_ => new ItemSlot(kit))];
        slots[0].IsChosen = true;
        slots[0].Show(kit.Stage.Pictures.Get("items/022-joran-bambu"));
        slots[1].Show(kit.Stage.Pictures.Get("items/020-gembor"));
        slots[2].Show(kit.Stage.Pictures.Get("items/088-nasi-goreng"), count: 2, quality: 3);
        slots[3].Show(kit.Stage.Pictures.Get("items/058-cabai"), count: 12, quality: 2);
        return new Tray(kit, slots) { X = 504, Y = 912, Width = 912 };
    }
}
