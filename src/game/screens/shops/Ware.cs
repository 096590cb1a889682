using actor;
using audio;
using core;
using economy;
using item;
using outfit;

namespace screens;

/// <summary>Something that a shop sells: an item or a garment.</summary>
internal abstract record Ware(string Name, string Description, Picture Icon, Price Price)
{
    /// <summary>How many hearts of affection the shopkeeper demands before selling the ware. 0 if the player can buy it now.</summary>
    public int Hearts { get; init; }

    /// <summary>Whether the player owns the ware and needs no second one. False for most items.</summary>
    public abstract bool IsOwned { get; }

    public bool CanAfford => Price.CanAfford();

    /// <summary>
    /// Pays for the ware and gives it to the player, without asking. Does nothing for a haircut while another flow is running.
    /// </summary>
    public abstract void Buy();

    /// <summary>
    /// Returns what a shop sells today, without duplicates. Locked wares come last, without garments that the player owns already.
    /// </summary>
    public static IReadOnlyList<Ware> GetWares(ShopOffer offer)
    {
        IEnumerable<Ware> items = offer.Items.Select(static item => new ItemWare(item));
        IEnumerable<Ware> garments = offer.Costumes.Select(static costume => new Garment(costume));
        IEnumerable<Ware> lockedWares = offer.Locked.SelectMany(static locked => (Ware[])
        [
            .. locked.Entry.items.Select(item => new ItemWare(item) { Hearts = locked.Hearts }),
            .. locked.Entry.AllCostumes.Select(costume => new Garment(costume) { Hearts = locked.Hearts })
                .Where(static garment => !garment.IsOwned),
        ]);
        return [.. items.Concat(garments).Concat(lockedWares).DistinctBy(static ware => (ware.GetType(), ware.Name))];
    }

    public sealed record ItemWare(ItemData Item)
        : Ware(Item.Name, Item.Description, Item.icon, Item.price.ToPrice())
    {
        /// <summary>Whether the item is a bag with no more slots than the player's current one. False for all other items.</summary>
        public override bool IsOwned =>
            Item is ScriptedItem bag && SystemLocator.InventorySystem.BagSlots.Count(static slot => !slot.Locked) >= bag.slotCapacity;

        public override void Buy() => SystemLocator.EconomySystem.Buy(Item, ItemQuality.Biasa);
    }

    public sealed record Garment(CostumeData Costume)
        : Ware(Costume.costumeName, "", GLOBAL.PersonPictures.CostumeIcon(Costume.id), Costume.price)
    {
        public const int HaircutMinutes = 60;

        public override bool IsOwned => SystemLocator.CostumeSystem.OwnedCostumes.Contains(Costume);

        public override void Buy()
        {
            if (Costume.type == CostumeType.Hair && !BeginHaircut()) return;

            // Before the payment, which refreshes the shop.
            SystemLocator.CostumeSystem.AddCostume(Costume);
            Price.Pay();
            GLOBAL.SoundLibrary.earnCoins.PlaySound();
        }

        /// <summary>Lets an hour pass, then changes the hair. False if nothing happens, because another flow is running.</summary>
        private bool BeginHaircut() => GLOBAL.App.ForwardTime(HaircutMinutes, ShopTexts.Haircut, onCompleteBeforeFadeOut: () =>
        {
            GLOBAL.Player.EquipCostume(CostumeType.Hair, Costume);
            GLOBAL.Player.UpdateClothes();
        });
    }
}
