using System.Text.Json;

namespace core.tests;

public sealed class GameLogTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    private string LogPath => Path.Combine(_folder, "pelundi_log.pln");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Report_contains_errors_of_this_session_and_the_previous_one()
    {
        using (Stage first = await Start())
        {
            first.Log.Error("the well is dry");
            first.Log.Warning("the well is low");
            GameLog.Log("the well is deep");
            GameLog.Record("Memory Low");
        }

        using Stage second = await Start();
        GameLog.Record("the bridge is out");

        Assert.Equal("- the well is dry\n\n- Memory Low\n- the bridge is out\n", GameLog.GetReport());
        GameLog.Clear();
        Assert.Equal("", GameLog.GetReport());

        // After clearing, the same fault is recorded once more.
        for (int frame = 0; frame < 2; frame++) second.Log.Error("the well is dry");
        Assert.Equal("- the well is dry\n\n", GameLog.GetReport());
    }

    [Fact]
    public async Task Lines_recorded_while_the_log_loads_follow_the_older_ones()
    {
        File.WriteAllText(LogPath, JsonSerializer.Serialize(new { lines = Enumerable.Range(1, 25).Select(number => $"{number}") }));

        using Stage stage = new(new Platform { DataFolder = _folder });
        Task reading = GameLog.Init();
        GameLog.Record("26");
        GameLog.Record("27");
        await reading;

        Assert.Equal(Enumerable.Range(7, 21).Select(number => $"- {number}"), GameLog.GetReport().Split('\n')[..^1]);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"lines\":[\"a\"")]
    [InlineData("{}")]
    [InlineData("null")]
    public async Task Damaged_log_file_is_replaced(string damaged)
    {
        File.WriteAllText(LogPath, damaged);
        using Stage stage = await Start();
        Assert.Equal("", GameLog.GetReport());

        stage.Dispose();

        Assert.Equal("{\"lines\":[]}", File.ReadAllText(LogPath));
    }

    [Fact]
    public async Task Newest_log_line_is_written_last()
    {
        using (Stage stage = await Start())
        {
            Parallel.For(0, 200, number => GameLog.Record($"{number}"));
            GameLog.Record("last");
        }

        Assert.EndsWith("\"last\"]}", File.ReadAllText(LogPath));
    }

    private async Task<Stage> Start()
    {
        var stage = new Stage(new Platform { DataFolder = _folder });
        await GameLog.Init();
        return stage;
    }
}
