/*
 * Checks when two NotificationSets report to the MenuNotificationState they share. The listener
 * records the sum of both counts at the moment of each event, which shows whether the change had
 * been made by then.
 */
namespace phone.tests;

public sealed class NotificationSetTests
{
    [Fact]
    public void Each_change_is_reported_before_it_is_made_but_clearing_afterwards()
    {
        using var testStage = new TestStage(); // logs failing listeners
        var reportedCounts = new List<int>();
        var state = new MenuNotificationState();
        var chats = new NotificationSet<string>(state, unique: true);
        var quests = new NotificationSet<string>(state, unique: false);
        state.Changed += () => reportedCounts.Add(chats.Count + quests.Count);

        chats.Add("Sari");
        chats.Add("Sari"); // ignored
        quests.Add("ikan");
        quests.Add("ikan");
        quests.Remove("ikan");
        quests.Remove("kue"); // reported, although it isn't there
        Assert.True(chats.Contains("Sari"));
        Assert.Equal((1, 1), (chats.Count, quests.Count));

        quests.Clear();
        // The additions report 0, 1 and 2, and the removals 3 and 2. Clear reports 1, the count
        // without "ikan"; before clearing it would be 2.
        Assert.Equal([0, 1, 2, 3, 2, 1], reportedCounts);
    }
}
