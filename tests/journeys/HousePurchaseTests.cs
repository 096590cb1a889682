/*
 * Follows the sale from the offer to the move. The constructor starts the quest and fulfils the
 * requirement of beauty, so that money and cooking are what the tests still vary. GoToOffice
 * brings the player before Pak Broto at an hour when he is in his office, and the quest's name
 * serves as the key of the button with his offer.
 */
using actor;
using core;
using dialog;
using economy;
using environment;
using player;
using quest;

namespace journeys;

/// <summary>Buying a house from Pak Broto, who sells it in his office.</summary>
public sealed class HousePurchaseTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame().UnlockAllVillagers();
    private readonly ScriptedQuest _house;

    public HousePurchaseTests()
    {
        _house = (ScriptedQuest)_driver.StartQuest("Rumah Jalan Kamboja");
        SystemLocator.StatSystem.AddStat(StatType.Beauty, 300); // one of the requirements
    }

    private int Price => _house.buyHouseData!.moneyCount;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void House_is_offered_only_in_office()
    {
        // At this hour he is in the street, where he can be spoken to but must not offer the
        // house.
        _driver.SetTime("07:00").FastTravelTo("Area 2").TapVillager("Pak Broto").Wait(seconds: 2);
        Assert.False(_driver.CanUse(_house.questName));

        GoToOffice().WaitFor<Widget>(_house.questName);
    }

    [Fact]
    public void Offer_of_house_tells_missing_coins()
    {
        // One coin short of the price, so the button has to name exactly 1.
        GLOBAL.Player.SetCurrency(Currency.Money, Price - 1);
        GoToOffice().Tap(_house.questName).Wait(seconds: 0.1f);
        Assert.Equal("Koinmu kurang 1.", _driver.WaitFor<ChoiceButton>(_house.questName).Text); // "Coins still missing: 1"
    }

    [Fact]
    public void House_is_sold_once_player_can_cook_and_becomes_home()
    {
        GLOBAL.Player.SetCurrency(Currency.Money, Price);
        GoToOffice().Tap(_house.questName);
        // Money and beauty suffice here, so cooking is the only thing that holds up the sale.
        Assert.StartsWith($"{_house.questDescription}\n", _driver.ReadDialog()); // and then where to learn to cook
        Assert.False(SystemLocator.QuestSystem.IsCompleted(_house));

        SystemLocator.SkillSystem.AddExp(SkillType.Cooking, 100);
        // The dialog was read to its end, so he has to be spoken to again before the offer can be
        // tapped.
        _driver.TapVillager("Pak Broto").Tap(_house.questName).WaitUntil(() => SystemLocator.QuestSystem.IsCompleted(_house));

        // The cutscene takes the money, and ends in the player's own house.
        _driver.PlayCutscene();
        // She had exactly the price, so zero shows that it was taken in full.
        Assert.Equal(0, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.CurrentScene);
        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.HomeScene);
        Assert.All(GLOBAL.HomeScene.doors, static door => Assert.False(SystemLocator.EnvironmentSystem.IsLocked(door.to))); // to the garden
    }

    private GameDriver GoToOffice() => _driver.SetTime("15:00").FastTravelTo("Kantor Pemerintahan").TapVillager("Pak Broto");
}
