/*
 * Runs the developer commands of NetworkTester with no test server and checks the text that each
 * returns. In the save test the order of calls matters: TestGetSave yields "no save" until
 * TestSave has written one.
 */
namespace online.tests;

/// <summary>The developer commands that try out a server.</summary>
public sealed class NetworkTesterTests
{
    [Fact]
    public async Task Network_test_commands_report_success()
    {
        using var fixture = new OnlineFixture();

        Assert.Equal("success", await NetworkTester.TestInsertOne());
        Assert.Equal("success", await NetworkTester.TestUpdate());
        Assert.NotEqual("", await NetworkTester.TestFindOne());
    }

    [Fact]
    public async Task Network_test_save_is_found_after_it_was_written()
    {
        using var fixture = new OnlineFixture();
        Assert.Equal("no save", await NetworkTester.TestGetSave());

        Assert.Equal("success", await NetworkTester.TestSave()); // inserts the save
        Assert.Equal("success", await NetworkTester.TestSave()); // updates it

        Assert.Contains("alalalalalalal", await NetworkTester.TestGetSave());
        // One document after two writes shows that the second call changed the first save instead
        // of adding another.
        Assert.Single((await WebServices.Find("User", "SaveData")).value!);
    }
}
