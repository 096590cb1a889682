/*
 * Checks what the quest list in the phone shows and does: progress, order, claiming a reward and
 * the way to a quest's place. Each test first puts quests in place, by Quests.Load with JSON or by
 * StartQuest, and then opens the board, since it is read only after that. The game has begun and
 * the villagers are unlocked before a test body runs.
 */
using actor;
using core;
using quest;

namespace journeys;

/// <summary>The notice board in the phone, which lists the quests.</summary>
public sealed class NoticeBoardTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame().UnlockAllVillagers();

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Progress_of_wanted_items_is_shown()
    {
        int fulfilled = _driver.Stage.Content.Get<QuestData>("Telur Pertama").id; // for one egg
        int inProgress = _driver.Stage.Content.Get<QuestData>("Telur untuk Bang Togar").id; // for six eggs
        // Double braces insert the ids, single ones belong to the JSON. The progress data is
        // itself JSON within a string, hence the escaped quotes.
        Quests.Load($$"""
            { "claim": [{ "id": {{fulfilled}} }], "progress": [{ "id": {{inProgress}}, "data": "{\"countLeft\":2}" }] }
            """);

        _driver.OpenNoticeBoard();
        // Six eggs are wanted and two are left to bring: 6 - 2 = 4.
        Assert.StartsWith("4/6 ", _driver.ProgressOf(Quests.ActiveQuests.OfType<ItemQuestInstance>().Single()));
        Assert.StartsWith("1/1 ", _driver.ProgressOf(Quests.QuestsToClaim.Single()));
    }

    [Fact]
    public void Claimed_reward_is_named_in_notification()
    {
        Quests.Load($$"""{ "claim": [{ "id": {{_driver.Stage.Content.Get<QuestData>("Telur Pertama").id}} }] }""");

        _driver.OpenNoticeBoard().Tap("claim");
        Assert.Equal("Kamu dapat: Resep Tumis Kangkung!", _driver.NotificationText); // "You get: recipe for fried water spinach!"
    }

    [Fact]
    public void Savings_goal_comes_first()
    {
        const string request = "Kursi Pulang", savingsGoal = "Meja Panjang";
        // The savings goal is started last, so the order of starting cannot be what puts it first.
        foreach (string quest in (string[])[request, savingsGoal]) _driver.StartQuest(quest);

        _driver.OpenNoticeBoard();
        Assert.Equal(savingsGoal, _driver.Stage.Canvases.Find("note")!.Parent!.Name);
    }

    [Theory]
    [InlineData("Lunasi Utang Ibu", "Bank")] // not where Pak Danu is in the evening
    [InlineData("Rumah Jalan Kamboja", "Kantor Pemerintahan")]
    [InlineData("Cari Kerja Lain", "Toserba")]
    public void Map_button_guides_to_place_of_quest(string quest, string place)
    {
        _driver.StartQuest(quest);
        _driver.SetTime("10:00").OpenNoticeBoard().Tap("map");
        Assert.Equal(_driver.Place(place), DirectionGuidePool.Goal);
    }
}
