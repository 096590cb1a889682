/*
 * Checks that CloudAccountSystem settles on one user id across starts, even after user-id.txt in
 * the test folder is lost or damaged. Start restarts the stage, runs the Initialize routine to its
 * end and returns the id, so calling it twice compares two sessions over the same folder.
 */
using flows;
using gameEvent;
using tovarine.util;

namespace save.tests;

public sealed class CloudAccountSystemTests : IDisposable
{
    private readonly TestStage _testStage = new();

    private string IdFile => Path.Combine(_testStage.Folder, "user-id.txt");

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("../\0\0\0")]
    public void User_id_survives_a_lost_or_damaged_file(string? damagedText)
    {
        string first = Start();
        if (damagedText is null) File.Delete(IdFile);
        else File.WriteAllText(IdFile, damagedText);

        Assert.Equal(first, Start());
        // The returned id alone could hide a file that is still missing or damaged, so its text
        // must be restored too.
        Assert.Equal(first, File.ReadAllText(IdFile));
    }

    [Fact]
    public void Damaged_file_of_the_user_id_is_kept_under_another_name()
    {
        Start();
        File.WriteAllText(IdFile, "../");

        Start();

        Assert.Equal("../", File.ReadAllText(Assert.Single(Directory.GetFiles(_testStage.Folder, "*.damaged.*"))));
    }

    [Fact]
    public void User_id_is_the_same_after_a_restart() => Assert.Equal(Start(), Start());

    private string Start()
    {
        _testStage.Restart();
        EVENT.Create();
        var system = new CloudAccountSystem();
        // Initialize runs as a routine that advances with the stage; UserId is read after it has
        // completed.
        RoutineInstance start = RoutineRunner.Run(system.Initialize(), "Start");
        _testStage.StepUntil(() => start.IsComplete);
        return system.UserId;
    }
}
