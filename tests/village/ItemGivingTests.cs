/*
 * Drags items from the bar onto a villager's face and checks who gets them. A receiver added
 * through ActorSystem is asked first; an item that it refuses can go on to count as a gift, which
 * GameEvents.ItemGiven reports. SoapReceiver stands on the receiving side and counts the offers,
 * so a test can tell an item that was refused from one that was never offered. Most tests travel
 * to the Warteg first, to meet the villager there.
 */
using actor;
using core;
using item;
using static shared.ItemNames;

namespace village;

/// <summary>Giving items to villagers: as gifts, and to receivers that wait for them, such as quests.</summary>
public sealed class ItemGivingTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame();

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Item_is_offered_to_a_waiting_receiver_before_it_counts_as_a_gift()
    {
        WorldNpcActor nina = GameDriver.Villager("Bu Nina");
        SoapReceiver receiver = AddSoapReceiver(nina);
        List<string> gifts = [];
        GameEvents.ItemGiven += (_, item) => gifts.Add(item.Data.name);
        _driver.AddToBag(Soap, Apple).FastTravelTo("Warteg");

        _driver.Drag(_driver.BarSlotOf(Soap), GameDriver.FaceOf(nina));
        // The receiver takes the soap, so it must not be reported as a gift as well.
        Assert.Equal(1, receiver.Offers);
        Assert.Empty(gifts);

        _driver.Drag(_driver.BarSlotOf(Apple), GameDriver.FaceOf(nina));
        // The apple is offered too, which makes two offers, but it is refused and so becomes a
        // gift.
        Assert.Equal(2, receiver.Offers);
        Assert.Equal([Apple], gifts);
    }

    [Fact]
    public void Story_item_is_offered_to_a_waiting_receiver_but_is_no_gift()
    {
        WorldNpcActor nina = GameDriver.Villager("Bu Nina");
        SoapReceiver receiver = AddSoapReceiver(nina);
        int gifts = 0;
        GameEvents.ItemGiven += (_, _) => gifts++;
        _driver.AddToBag(PlasticChair).FastTravelTo("Warteg").Drag(_driver.BarSlotOf(PlasticChair), GameDriver.FaceOf(nina));

        // One offer that the receiver refused, and still no gift: a story item stops there.
        Assert.Equal((1, 0), (receiver.Offers, gifts));
        _driver.FinishDialog(); // the villager only comments on it
    }

    [Fact]
    public void Item_given_while_the_game_is_paused_is_ignored()
    {
        WorldNpcActor nina = GameDriver.Villager("Bu Nina");
        SoapReceiver receiver = AddSoapReceiver(nina);
        _driver.AddToBag(Soap).FastTravelTo("Warteg");

        GLOBAL.App.Pause();
        // This drag must leave the soap in the bag, because the same drag is repeated after the
        // pause.
        _driver.Drag(_driver.BarSlotOf(Soap), GameDriver.FaceOf(nina));
        GLOBAL.App.Resume();
        Assert.Equal(0, receiver.Offers);

        _driver.Drag(_driver.BarSlotOf(Soap), GameDriver.FaceOf(nina));
        // The same drag now works, which shows that the pause alone held back the first one.
        Assert.Equal(1, receiver.Offers);
    }

    [Fact]
    public void Receiver_that_was_added_twice_gets_one_offer()
    {
        WorldNpcActor nina = GameDriver.Villager("Bu Nina");
        SoapReceiver receiver = AddSoapReceiver(nina);
        // The helper has already added this receiver once. Apple is refused, so a second entry
        // would show up as a second offer.
        ActorSystem.AddItemReceiver(nina, receiver);
        _driver.AddToBag(Apple).FastTravelTo("Warteg").Drag(_driver.BarSlotOf(Apple), GameDriver.FaceOf(nina));

        Assert.Equal(1, receiver.Offers);
    }

    [Fact]
    public void Mother_refuses_the_plastic_chair_as_a_gift()
    {
        _driver.AddToBag(PlasticChair).Drag(_driver.BarSlotOf(PlasticChair), GameDriver.FaceOf(GameDriver.Villager("Mama")));

        // The full number is 300, and 300 - 1 = 299.
        Assert.Contains("299", _driver.ReadDialog()); // with one chair, the mother would buy 299 more
        // The refused chair must still be in the bag.
        Assert.Equal(1, _driver.CountInBag(PlasticChair));
    }

    private static SoapReceiver AddSoapReceiver(WorldNpcActor villager)
    {
        var receiver = new SoapReceiver();
        ActorSystem.AddItemReceiver(villager, receiver);
        return receiver;
    }

    /// <summary>Receiver that accepts only soap.</summary>
    private sealed class SoapReceiver : IItemReceiver
    {
        /// <summary>
        /// Counts refused offers too, since TryAccept raises it before it compares the item.
        /// </summary>
        public int Offers { get; private set; }

        public ItemData? RequestedItem => Stage.Current.Content.Get<ItemData>(Soap);

        public bool TryAccept(IItem item)
        {
            Offers++;
            // Compares the item data, so quality plays no part in the answer.
            return item.Data == RequestedItem;
        }

        /// <summary>
        /// Removes one piece from the bag. TryAccept only answers and leaves the bag as it is.
        /// </summary>
        public void TakeFromBag() => SystemLocator.InventorySystem.RemoveItem(RequestedItem!, 1);
    }
}
