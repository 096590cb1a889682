using actor;
using audio;
using core;
using environment;
using player;

namespace item;

/// <summary>Any item that needs no class of its own, such as bread, raw fish or soap. Dishes and fruit can be eaten.</summary>
public sealed class BasicItem : Item, ISellable, IConsumable
{
    public bool IsEdible => ItemType is ItemType.Makanan or ItemType.Buah;

    public void Consume()
    {
        if (!IsEdible) return;
        if (GLOBAL.Player.Energy >= SystemLocator.StatSystem.GetMaxEnergy())
        {
            GLOBAL.Player.ShowFloatingText(BagTexts.EnergyFull, GLOBAL.SoundLibrary.buttonError);
            return;
        }

        // The text shows what the food is worth, even if the player needs less to reach the maximum.
        int gain = (int)(Data.energyGain * QualityFactor);
        GLOBAL.Player.Energy += gain;
        GLOBAL.Player.ShowFloatingText(BagTexts.EnergyGained.GetText($"{gain}"), isStillRelevant: GLOBAL.WhileInThisPlace());
        GLOBAL.SoundLibrary.statUp.PlaySound();
        ItemDatabase.ReleaseItem(this);
    }

    private float QualityFactor => Quality switch
    {
        ItemQuality.Biasa => 1,
        ItemQuality.Bagus => 1.2f,
        ItemQuality.Superior => 1.6f,
        ItemQuality.Premium => 2,
        _ => throw new InvalidOperationException($"{this} has an unknown quality: {Quality}."),
    };
}
