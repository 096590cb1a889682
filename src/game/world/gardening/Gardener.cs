using actor;
using audio;
using core;
using cutscene;
using item;
using localization;
using outfit;
using player;
using userInterface;

namespace environment;

/// <summary>What she does with her own hands in one garden, and what it teaches her.</summary>
internal sealed class Gardener(WorldGrid garden)
{
    private readonly GardeningData _words = Stage.Current.Content.Get<GardeningData>(GardeningData.Only);
    private readonly HashSet<Wording> _said = [];

    /// <summary>Whether a thing is of use in a garden.</summary>
    public static bool CanUse(ItemData thing) =>
        thing is PlantData or MixedSeeds or ToolData { toolType: ToolType.WaterCan or ToolType.ScissorsPlant };

    /// <summary>Whether this tool is what a plant waits for.</summary>
    public static bool Needs(PlantInstance plant, ToolData tool) => tool.toolType switch
    {
        ToolType.WaterCan => !plant.isWatering,
        ToolType.ScissorsPlant => plant.IsRipe,
        _ => false,
    };

    /// <summary>Whether a seed can go there. It needs room all round, or she could not get past.</summary>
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

    /// <summary>Does it, if it can still be done.</summary>
    public void Use(ItemData thing, GridPoint cell)
    {
        if (thing is not ToolData tool) Sow(thing, cell);
        else if (garden[GridLayer.Plant, cell] is PlantInstance plant && Needs(plant, tool)) Tend(plant, tool);
    }

    private void Sow(ItemData seed, GridPoint cell)
    {
        if (!IsFree(cell) || TakeOutOfBag(seed) is not { } piece) return;

        garden.Place(Unpack(piece), cell);
        GLOBAL.SoundLibrary.onDropBag.PlaySound();
        Learn(_words.sown);
    }

    private void Tend(PlantInstance plant, ToolData tool)
    {
        if (tool.toolType == ToolType.ScissorsPlant)
        {
            Harvest(plant);
            return;
        }
        Learn(_words.watered);
        plant.Water();
    }

    private void Harvest(PlantInstance plant)
    {
        PlantData data = plant.plantData;
        if (!garden.Remove(plant, processRelease: true)) return;

        ItemDatabase.ReleaseItem(plant);
        (ItemData Crop, int Count)[] basket = [.. data.harvestItem.Select(static crop => (crop.Key, crop.Value.Get()))];
        foreach ((ItemData crop, int count) in basket) SystemLocator.InventorySystem.AddItem(crop, ItemQuality.Biasa, count);
        Show(basket);
        Learn(_words.harvested);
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
        return (PlantInstance)ItemDatabase.CreateItem(Stage.Current.Chance.Pick(mixed.oneOf), ItemQuality.Biasa)!;
    }

    private void Show((ItemData Crop, int Count)[] basket)
    {
        IItem[] samples = [.. basket.Select(static entry => ItemDatabase.CreateItem(entry.Crop, ItemQuality.Biasa)!)];
        string hint = Stage.Current.Chance.Pick(_words.hints);
        UISystem.GetPopUp<PopUpGetItem>().Set(samples.Zip(basket, static (sample, entry) => (sample, entry.Count)), hint: hint);
        Array.ForEach(samples, ItemDatabase.ReleaseItem);
    }

    /// <summary>The cleverer she is and the better she is dressed for it, the more she learns. At first that is nothing.</summary>
    private void Learn(Wording remark)
    {
        int gain = GLOBAL.Player.GetStatLevel(StatType.Intelligence).level + SystemLocator.CostumeSystem.GetBonus(SkillType.Gardening);
        if (gain < 0) gain = 1;
        // In a scene of her story she has other things to say.
        if (!SystemLocator.CutsceneSystem.IsPlaying && _said.Add(remark)) GLOBAL.Player.ShowFloatingText(remark, sound: null);
        if (gain == 0) return;

        SystemLocator.SkillSystem.AddExp(SkillType.Gardening, gain);
        string news = $"{SkillType.Gardening.SkillSpriteTag()}{SkillType.Gardening.GetSkillLabel()} {gain}";
        GLOBAL.Player.ShowFloatingText(news, GLOBAL.SoundLibrary.statUp);
    }
}
