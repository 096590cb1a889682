using engine.tests;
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
    public void User_id_survives_a_lost_or_damaged_file(string? damaged)
    {
        string first = Start();
        Assert.Equal(first, Start());

        if (damaged is null) File.Delete(IdFile);
        else File.WriteAllText(IdFile, damaged);

        Assert.Equal(first, Start());
        Assert.Equal(first, File.ReadAllText(IdFile));
        Assert.Equal(damaged is null ? [] : [damaged], Directory.GetFiles(_testStage.Folder, "*.damaged.*").Select(File.ReadAllText));
    }

    private string Start()
    {
        _testStage.Restart();
        EVENT.Create();
        var system = new CloudAccountSystem();
        RoutineInstance start = RoutineRunner.Run(system.Initialize(), "Start");
        _testStage.StepUntil(() => start.IsComplete);
        return system.UserId;
    }
}
