using actor;
using audio;
using core;
using economy;
using item;
using outfit;

namespace screens;

/// <summary>Something that a shop has for her: a thing for her bag, or something to wear.</summary>
internal abstract record Ware(string Name, string Description, Picture Icon, Price Price)
{
    /// <summary>The keeper only shows it to whoever has so many of his hearts; 0 when she can have it.</summary>
    public int Hearts { get; init; }

    /// <summary>She has it, and one is enough.</summary>
    public abstract bool IsHers { get; }

    public bool CanAfford => Price.CanAfford();

    /// <summary>Pays for it. She has been asked whether she wants it.</summary>
    public abstract void Buy();

    /// <summary>All that she finds in a shop today. What the keeper does not show her yet comes last, and nothing comes twice.</summary>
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
        /// <summary>Of bags it is the room that counts.</summary>
        public override bool IsHers =>
            Item is ScriptedItem bag && SystemLocator.InventorySystem.BagSlots.Count(static slot => !slot.Locked) >= bag.slotCapacity;

        public override void Buy() => SystemLocator.EconomySystem.Buy(Item, ItemQuality.Biasa);
    }

    public sealed record Garment(CostumeData Costume)
        : Ware(Costume.costumeName, "", GLOBAL.People.CostumeIcon(Costume.id), Costume.price)
    {
        public const int MinutesForHair = 60;

        public override bool IsHers => SystemLocator.CostumeSystem.OwnedCostumes.Contains(Costume);

        public override void Buy()
        {
            if (Costume.type == CostumeType.Hair && !BeginHaircut()) return;

            SystemLocator.CostumeSystem.AddCostume(Costume); // before she pays: the shop looks again as soon as her purse changes
            Price.Pay();
            GLOBAL.SoundLibrary.earnCoins.PlaySound();
        }

        /// <summary>That takes an hour, and she leaves with it on her head.</summary>
        private bool BeginHaircut() => GLOBAL.App.ForwardTime(MinutesForHair, ShopTexts.Haircut, onCompleteBeforeFadeOut: () =>
        {
            GLOBAL.Player.EquipCostume(CostumeType.Hair, Costume);
            GLOBAL.Player.DressAnew();
        });
    }
}
