using System.Diagnostics;
using System.Text.Json;
using tovarine.util;

namespace online.tests;

public sealed class KilledGameTests : IDisposable
{
    private const int GameCount = 12;
    private const int SaveCount = 17; // of each game: 200 in all
    private const int PageCount = 50_000;
    private const string Said = "saved ";
    private const string FolderSetting = "PELUNDI_TEST_FOLDER";

    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task A_game_that_is_killed_while_it_saves_leaves_its_last_save_whole()
    {
        string[] games = [.. Enumerable.Range(0, GameCount).Select(i => Directory.CreateDirectory(Path.Combine(_folder, $"{i}")).FullName)];
        int[] lastSaves = await Task.WhenAll(games.Select(KillWhileSaving));

        foreach ((string folder, int last) in games.Zip(lastSaves))
        {
            int[] save = await Load(folder);
            Assert.Equal(Enumerable.Repeat(save[0], PageCount), save);
            Assert.InRange(save[0], last, last + 1); // it may have died just before it could say so
        }
    }

    /// <summary>Is played in a process of its own: the test above starts and kills it.</summary>
    [Fact(Explicit = true)]
    public async Task Saves_until_it_is_killed()
    {
        using Stage game = Start(Environment.GetEnvironmentVariable(FolderSetting) ?? _folder);
        await Post(DataApiClient.InsertData, new { collection = "Data", database = "User", document = new { files = Array.Empty<int>() } });
        for (int i = 0; i < SaveCount; i++)
        {
            var change = new Dictionary<string, object> { ["$set"] = new { files = Enumerable.Repeat(i, PageCount) } };
            await Post(DataApiClient.UpdateData, new { collection = "Data", database = "User", update = change });
            Console.WriteLine(Said + i);
        }
    }

    /// <summary>Returns the number of the last save that was done for the game.</summary>
    private static async Task<int> KillWhileSaving(string folder)
    {
        var chance = new Random();
        int moment = chance.Next(1, SaveCount - 1);
        int last = -1;
        long before = 0;
        using Process game = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["-noLogo", "-explicit", "only", "-method", $"*.{nameof(Saves_until_it_is_killed)}"])
        {
            RedirectStandardOutput = true,
            Environment = { [FolderSetting] = folder },
        })!;
        while (await game.StandardOutput.ReadLineAsync() is { } line)
        {
            if (!line.StartsWith(Said, StringComparison.Ordinal)) continue;

            last = int.Parse(line[Said.Length..]);
            if (last == moment) KillWithin(game, Stopwatch.GetElapsedTime(before) * chance.NextDouble());
            before = Stopwatch.GetTimestamp();
        }
        Assert.InRange(last, moment, SaveCount);
        return last;
    }

    /// <summary>Somewhere in the next save. A timer would be too coarse for that.</summary>
    private static void KillWithin(Process game, TimeSpan time)
    {
        long start = Stopwatch.GetTimestamp();
        SpinWait.SpinUntil(() => Stopwatch.GetElapsedTime(start) >= time);
        game.Kill();
    }

    private static async Task<int[]> Load(string folder)
    {
        using Stage game = Start(folder);
        using JsonDocument answer = JsonDocument.Parse(await Post(DataApiClient.GetData, new { collection = "Data", database = "User" }));
        return answer.RootElement.GetProperty("document").GetProperty("files").Deserialize<int[]>()!;
    }

    private static Stage Start(string folder)
    {
        var stage = new Stage(new Machine { DataFolder = folder });
        WebServices.Open(stage.Machine);
        return stage;
    }

    private static async Task<string> Post(string action, object body)
    {
        ValueRequestResult<string> answer = await DataApiClient.Post(WebServices.Endpoints.BaseUrl + action, body);
        Assert.True(answer.success, answer.message);
        return answer.value!;
    }
}
