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
    /// <summary>How many hearts of affection the shopkeeper demands before he sells it. 0 if it is available.</summary>
    public int Hearts { get; init; }

    /// <summary>Whether the player owns it and needs no second one.</summary>
    public abstract bool IsHers { get; }

    public bool CanAfford => Price.CanAfford();

    /// <summary>Pays for the ware and gives it to the player, without asking.</summary>
    public abstract void Buy();

    /// <summary>Returns what a shop sells today, without duplicates. Locked wares come last.</summary>
    public static IReadOnlyList<Ware> In(ShopOffer offer)
    {
        IEnumerable<Ware> today =
            [.. offer.Items.Select(static item => new Thing(item)), .. offer.Costumes.Select(static piece => new Garment(piece))];
        IEnumerable<Ware> later = offer.Locked.SelectMany(static locked => (Ware[])
        [
            .. locked.Entry.items.Select(item => new Thing(item) { Hearts = locked.Hearts }),
            .. locked.Entry.AllCostumes.Select(piece => new Garment(piece) { Hearts = locked.Hearts })
                .Where(static garment => !garment.IsHers),
        ]);
        return [.. today.Concat(later).DistinctBy(static ware => (ware.GetType(), ware.Name))];
    }

    public sealed record Thing(ItemData Item)
        : Ware(Item.Name, Item.Description, Item.icon, new Price(Item.price.Money, Item.price.Ticket))
    {
        /// <summary>A bag counts as owned if the player's current one has at least as many slots.</summary>
        public override bool IsHers =>
            Item is ScriptedItem bag && SystemLocator.InventorySystem.BagSlots.Count(static slot => !slot.Locked) >= bag.slotCapacity;

        public override void Buy() => SystemLocator.EconomySystem.Buy(Item, ItemQuality.Biasa);
    }

    public sealed record Garment(CostumeData Costume)
        : Ware(Costume.costumeName, "", GLOBAL.PersonPictures.CostumeIcon(Costume.id), Costume.price)
    {
        public const int MinutesForHair = 60;

        public override bool IsHers => SystemLocator.CostumeSystem.OwnedCostumes.Contains(Costume);

        public override void Buy()
        {
            if (Costume.type == CostumeType.Hair && !BeginHaircut()) return;

            // Before the payment, which refreshes the shop.
            SystemLocator.CostumeSystem.AddCostume(Costume);
            Price.Pay();
            GLOBAL.SoundLibrary.earnCoins.PlaySound();
        }

        /// <summary>Lets an hour pass, then changes the hair. False if another flow is running.</summary>
        private bool BeginHaircut() => GLOBAL.App.ForwardTime(MinutesForHair, ShopTexts.Haircut, onCompleteBeforeFadeOut: () =>
        {
            GLOBAL.Player.EquipCostume(CostumeType.Hair, Costume);
            GLOBAL.Player.DressAnew();
        });
    }
}
