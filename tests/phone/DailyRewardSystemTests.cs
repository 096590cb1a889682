/*
 * Checks the daily reward from the request to the player's belongings. Each test begins a game
 * with GameDriver, calls RequestRewards and then Take, and compares CountOwned before and after.
 * Both calls return tasks, which ResultOf completes by driving the game. LoadState chooses the
 * list and the number of rewards already taken from it.
 */
using actor;
using core;
using economy;
using item;
using tovarine.util;

namespace phone.tests;

public sealed class DailyRewardSystemTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each one begins its own
    /// game.
    /// </summary>
    private readonly GameDriver _driver = new GameDriver().BeginGame();

    private static DailyRewardSystem Rewards => SystemLocator.Get<DailyRewardSystem>()!;

    public void Dispose() => _driver.Dispose();

    // The rewards are those of content/downloads/rewards, seven in each list.
    [Theory]
    [InlineData(false, 0, 40, "coins")]
    [InlineData(false, 1, 2, "Apel")]
    [InlineData(false, 6, 2, "tickets")]
    [InlineData(false, 7, 80, "coins")] // the special list begins
    [InlineData(true, 2, 2, "Kopi Susu")]
    [InlineData(true, 7, 40, "coins")] // the normal list begins again
    public void Each_day_gives_the_next_reward_of_the_two_lists(bool isSpecialList, int takenCount, int amount, string kind)
    {
        // A count of 7 means that the current list is used up, so the first reward of the other
        // list follows: 80 coins after the normal list, 40 after the special one.
        LoadState(isSpecialList, takenCount);
        // An item that isn't in the bag has no entry, so its count before is taken as 0.
        // Afterwards the entry must exist.
        int before = CountOwned().GetValueOrDefault(kind);

        Assert.True(ResultOf(Rewards.RequestRewards()).success);
        Assert.True(ResultOf(Rewards.Take()).success);

        Assert.Equal(amount, CountOwned()[kind] - before);
        Assert.NotEqual("", Rewards.Note);
    }

    [Fact]
    public void Daily_reward_can_be_taken_once_a_day()
    {
        LoadState(isSpecialList: false, takenCount: 0);
        Assert.True(ResultOf(Rewards.RequestRewards()).success);
        Assert.True(ResultOf(Rewards.Take()).success);
        Dictionary<string, int> owned = CountOwned();

        // A second Take fails, but a new request still succeeds. Whether a reward is due is told
        // by CanTake, not by the result of the request.
        Assert.False(ResultOf(Rewards.Take()).success);
        Assert.True(ResultOf(Rewards.RequestRewards()).success);
        Assert.False(Rewards.CanTake);
        Assert.Equal(owned, CountOwned());
    }

    [Fact]
    public void Daily_reward_that_arrives_after_a_new_game_has_begun_is_not_given()
    {
        Assert.True(ResultOf(Rewards.RequestRewards()).success);
        Dictionary<string, int> before = CountOwned();

        // The task is deliberately not completed here: NewGame must run while the reward is still
        // on its way. Waiting first would hand it out to the old game.
        Task<Result> takeRequest = Rewards.Take();
        Rewards.NewGame();

        Assert.False(ResultOf(takeRequest).success);
        Assert.Equal(before, CountOwned());
    }

    /// <summary>Loads a state in which the last reward was taken on another day.</summary>
    private static void LoadState(bool isSpecialList, int takenCount)
    {
        // Formatting the bool directly would give "True" or "False", which is not valid JSON.
        string isSpecial = isSpecialList ? "true" : "false";
        Rewards.Load($$"""{ "special": {{isSpecial}}, "taken": {{takenCount}}, "lastDate": "2026-02-14" }""");
    }

    private Result ResultOf(Task<Result> request)
    {
        // The game is driven on while waiting, because merely blocking on the task would also halt
        // the game.
        _driver.WaitUntil(() => request.IsCompleted);
        return request.ToWait().Result;
    }

    /// <summary>Returns the number of coins, of tickets, and of each item in the bag.</summary>
    private static Dictionary<string, int> CountOwned() =>
        SystemLocator.InventorySystem.BagSlots.Where(static slot => slot.Count > 0)
            .GroupBy(static slot => slot.Items[0].Data.name, static slot => slot.Count)
            .Select(static counts => KeyValuePair.Create(counts.Key, counts.Sum()))
            .Append(KeyValuePair.Create("coins", GLOBAL.Player.GetCurrency(Currency.Money)))
            .Append(KeyValuePair.Create("tickets", GLOBAL.Player.GetCurrency(Currency.Ticket)))
            .ToDictionary();
}
