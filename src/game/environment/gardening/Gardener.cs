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
/// Carries out the tasks of <see cref="GardenTaskQueue"/>: sows, waters and harvests. Each adds experience to the gardening skill.
/// </summary>
internal sealed class Gardener(WorldGrid garden)
{
    private readonly GardeningData _data = Stage.Current.Content.Get<GardeningData>(GardeningData.FileName);
    private readonly HashSet<BilingualText> _shownTexts = [];

    // Harvested crops and the experience gained by them, until they are shown to the player.
    private readonly Dictionary<ItemData, int> _harvest = [];
    private int _harvestExperience;

    public bool HasHarvest => _harvest.Count > 0;

    /// <summary>Whether an item can be used in a garden.</summary>
    public static bool CanUse(ItemData itemData) =>
        itemData is PlantData or MixedSeeds or ToolData { toolType: ToolType.WaterCan or ToolType.ScissorsPlant };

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
    public bool HasRoomForPlant(GridPoint cell)
    {
        bool isSoil = garden.area.IsInside(cell) && garden.area[cell] is { IsValid: true, IsExtension: false };
        return isSoil && !cell.WithNeighbors().Any(IsOccupied);

        bool IsOccupied(GridPoint near) => garden.IsOccupiedBy(near, GridLayer.Property, GridLayer.Plant, GridLayer.Wall);
    }

    /// <summary>Plays the sound for starting the work.</summary>
    public void PlayStartSound(ItemData seedOrTool)
    {
        Sound sound = seedOrTool switch
        {
            ToolData { toolType: ToolType.WaterCan } => _data.watering,
            ToolData => _data.cutting,
            _ => _data.sowing,
        };
        sound.PlaySound();
    }

    /// <summary>Applies the result of the work, if that is still possible.</summary>
    public void ApplyTask(ItemData seedOrTool, GridPoint cell)
    {
        if (seedOrTool is not ToolData tool) Sow(seedOrTool, cell);
        else if (garden[GridLayer.Plant, cell] is PlantInstance plant && CanTend(plant, tool)) Tend(plant, tool);
    }

    /// <summary>Shows a pop-up with all crops harvested since the last one.</summary>
    public void ShowHarvest()
    {
        if (!HasHarvest) return;

        PopUpGetItem popUp = UISystem.GetPopUp<PopUpGetItem>();
        string hint = Stage.Current.Random.Pick(_data.hints);
        List<(IItem Sample, int Count)> crops =
            [.. _harvest.Select(static crop => (ItemDatabase.CreateItem(crop.Key, ItemQuality.Biasa)!, crop.Value))];
        if (crops is [var (crop, count)]) popUp.Set(crop, count, Close, hint);
        else popUp.Set(crops, Close, hint);
        crops.ForEach(static entry => ItemDatabase.ReleaseItem(entry.Sample));
        _harvest.Clear();

        void Close()
        {
            ShowProgress(_data.harvested, _harvestExperience);
            _harvestExperience = 0;
        }
    }

    private void Sow(ItemData seed, GridPoint cell)
    {
        if (!HasRoomForPlant(cell) || RemoveFromBag(seed) is not { } seedItem) return;

        garden.Place(CreatePlant(seedItem), cell);
        ShowProgress(_data.sown, AddExperience());
    }

    private void Tend(PlantInstance plant, ToolData tool)
    {
        if (tool.toolType == ToolType.ScissorsPlant)
        {
            Harvest(plant);
            return;
        }
        ShowProgress(_data.watered, AddExperience());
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
            _harvest[crop] = _harvest.GetValueOrDefault(crop) + count;
        }
        _harvestExperience += AddExperience();
    }

    private static IItem? RemoveFromBag(ItemData itemData)
    {
        List<IItem> items = [];
        SystemLocator.InventorySystem.Bag.CollectItems(items, itemData);
        if (items.Count == 0) return null;

        SystemLocator.InventorySystem.RemoveItem(items[0]);
        return items[0];
    }

    private static PlantInstance CreatePlant(IItem seed)
    {
        if (seed is PlantInstance plant) return plant;

        var mixed = (MixedSeeds)seed.Data;
        ItemDatabase.ReleaseItem(seed);
        return (PlantInstance)ItemDatabase.CreateItem(Stage.Current.Random.Pick(mixed.oneOf), ItemQuality.Biasa)!;
    }

    /// <summary>
    /// Adds experience for one task: the level of intelligence and the bonus of the clothes, which can be negative. A sum of 0
    /// gives nothing, but one below 0 gives 1.
    /// </summary>
    private static int AddExperience()
    {
        int gain = GLOBAL.Player.GetStatLevel(StatType.Intelligence).level + SystemLocator.CostumeSystem.GetBonus(SkillType.Gardening);
        if (gain < 0) gain = 1;
        SystemLocator.SkillSystem.AddExp(SkillType.Gardening, gain);
        return gain;
    }

    private void ShowProgress(BilingualText text, int gain)
    {
        if (SystemLocator.CutsceneSystem.IsPlaying) return; // a cutscene has its own texts

        if (_shownTexts.Add(text)) GLOBAL.Player.ShowFloatingText(text);
        if (gain == 0) return;

        GLOBAL.Player.ShowFloatingText(SkillType.Gardening.GetGainText(TextFormat.Signed(gain)), GLOBAL.SoundLibrary.statUp);
    }
}
