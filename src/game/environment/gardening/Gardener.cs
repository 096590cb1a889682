using actor;
using audio;
using core;
using cutscene;
using item;
using localization;
using outfit;
using player;
using rules;
using tovarine.util;
using userInterface;

namespace environment;

/// <summary>
/// Carries out the tasks of <see cref="GardenChores"/>: sows, waters and harvests. Each adds experience to the gardening skill.
/// </summary>
internal sealed class Gardener(WorldGrid garden)
{
    private readonly GardeningData _words = Stage.Current.Content.Get<GardeningData>(GardeningData.Only);
    private readonly HashSet<BilingualText> _said = [];

    // Harvested crops and the experience gained by them, until they are shown to the player.
    private readonly Dictionary<ItemData, int> _basket = [];
    private int _learnt;

    public bool HasBasket => _basket.Count > 0;

    /// <summary>Whether an item can be used in a garden.</summary>
    public static bool CanUse(ItemData thing) =>
        thing is PlantData or MixedSeeds or ToolData { toolType: ToolType.WaterCan or ToolType.ScissorsPlant };

    /// <summary>Whether this tool has an effect on the plant now.</summary>
    public static bool CanTend(PlantInstance plant, ToolData tool) => tool.toolType switch
    {
        ToolType.WaterCan => !plant.isWatering,
        ToolType.ScissorsPlant => plant.IsRipe,
        _ => false,
    };

    /// <summary>
    /// Whether a seed can be sown there. The cells around must be free, too, so that the player character can walk between
    /// plants.
    /// </summary>
    public bool IsFree(GridPoint cell)
    {
        if (!garden.area.IsInside(cell) || garden.area[cell] is not { IsValid: true, IsExtension: false }) return false;

        for (int x = -1; x <= 1; x++)
        {
            for (int y = -1; y <= 1; y++)
            {
                if (garden.IsOccupiedBy(cell + new GridPoint(x, y), GridLayer.Property, GridLayer.Plant, GridLayer.Wall)) return false;
            }
        }
        return true;
    }

    /// <summary>Plays the sound for starting the work.</summary>
    public void Begin(ItemData thing)
    {
        Sound sound = thing switch
        {
            ToolData { toolType: ToolType.WaterCan } => _words.watering,
            ToolData => _words.cutting,
            _ => _words.sowing,
        };
        sound.PlaySound();
    }

    /// <summary>Applies the result of the work, if that is still possible.</summary>
    public void Use(ItemData thing, GridPoint cell)
    {
        if (thing is not ToolData tool) Sow(thing, cell);
        else if (garden[GridLayer.Plant, cell] is PlantInstance plant && CanTend(plant, tool)) Tend(plant, tool);
    }

    /// <summary>Shows a pop-up with all crops harvested since the last one.</summary>
    public void ShowBasket()
    {
        if (!HasBasket) return;

        PopUpGetItem popUp = UISystem.GetPopUp<PopUpGetItem>();
        string hint = Stage.Current.Random.Pick(_words.hints);
        List<(IItem Sample, int Count)> crops =
            [.. _basket.Select(static crop => (ItemDatabase.CreateItem(crop.Key, ItemQuality.Biasa)!, crop.Value))];
        if (crops is [var (crop, count)]) popUp.Set(crop, count, Close, hint);
        else popUp.Set(crops, Close, hint);
        crops.ForEach(static entry => ItemDatabase.ReleaseItem(entry.Sample));
        _basket.Clear();

        void Close()
        {
            Tell(_words.harvested, _learnt);
            _learnt = 0;
        }
    }

    private void Sow(ItemData seed, GridPoint cell)
    {
        if (!IsFree(cell) || TakeOutOfBag(seed) is not { } piece) return;

        garden.Place(Unpack(piece), cell);
        Tell(_words.sown, Learn());
    }

    private void Tend(PlantInstance plant, ToolData tool)
    {
        if (tool.toolType == ToolType.ScissorsPlant)
        {
            Harvest(plant);
            return;
        }
        Tell(_words.watered, Learn());
        plant.Water();
    }

    private void Harvest(PlantInstance plant)
    {
        Dictionary<ItemData, MinMaxInt> crops = plant.plantData.harvestItem;
        if (!garden.Remove(plant, processRelease: true)) return;

        ItemDatabase.ReleaseItem(plant);
        foreach ((ItemData crop, MinMaxInt amount) in crops)
        {
            int count = amount.Get();
            SystemLocator.InventorySystem.AddItem(crop, ItemQuality.Biasa, count);
            _basket[crop] = _basket.GetValueOrDefault(crop) + count;
        }
        _learnt += Learn();
    }

    private static IItem? TakeOutOfBag(ItemData thing)
    {
        List<IItem> pieces = [];
        SystemLocator.InventorySystem.Bag.CollectItems(pieces, thing);
        if (pieces.Count == 0) return null;

        SystemLocator.InventorySystem.RemoveItem(pieces[0]);
        return pieces[0];
    }

    private static PlantInstance Unpack(IItem seed)
    {
        if (seed is PlantInstance plant) return plant;

        var mixed = (MixedSeeds)seed.Data;
        ItemDatabase.ReleaseItem(seed);
        return (PlantInstance)ItemDatabase.CreateItem(Stage.Current.Random.Pick(mixed.oneOf), ItemQuality.Biasa)!;
    }

    /// <summary>
    /// Adds experience for one task. It depends on intelligence and on the bonus of the clothes, and can be 0 at first.
    /// </summary>
    private static int Learn()
    {
        int gain = GLOBAL.Player.GetStatLevel(StatType.Intelligence).level + SystemLocator.CostumeSystem.GetBonus(SkillType.Gardening);
        if (gain < 0) gain = 1;
        SystemLocator.SkillSystem.AddExp(SkillType.Gardening, gain);
        return gain;
    }

    private void Tell(BilingualText remark, int gain)
    {
        if (SystemLocator.CutsceneSystem.IsPlaying) return; // a cutscene has its own texts

        if (_said.Add(remark)) GLOBAL.Player.ShowFloatingText(remark);
        if (gain == 0) return;

        GLOBAL.Player.ShowFloatingText(SkillType.Gardening.GetGainText(TextFormat.Signed(gain)), GLOBAL.SoundLibrary.statUp);
    }
}
