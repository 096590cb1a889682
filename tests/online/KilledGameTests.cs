using System.Diagnostics;
using System.Text.Json;
using tovarine.util;

namespace online.tests;

/// <summary>Kills processes that save the game again and again, each save with a diary of another letter.</summary>
public sealed class KilledGameTests : IDisposable
{
    private const int GameCount = 12;
    private const int SaveCount = 17; // per game, 200 in all
    private const int DiaryLength = 2_000_000;
    private const char FirstLetter = 'a'; // the first diary consists of this letter, the second of the next one
    private const string SavedPrefix = "saved "; // of the line that the child process writes after each save
    private const string FolderSetting = "PELUNDI_TEST_FOLDER";

    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Process_killed_during_a_save_leaves_the_last_save_intact()
    {
        string[] games = [.. Enumerable.Range(0, GameCount).Select(i => Directory.CreateDirectory(Path.Combine(_folder, $"{i}")).FullName)];
        int[] lastSaves = await Task.WhenAll(games.Select((folder, i) => KillWhileSaving(folder, whileItWrites: i % 2 == 0)));

        foreach ((string folder, int lastSave) in games.Zip(lastSaves))
        {
            string diary = await Load(folder);
            Assert.Equal(DiaryLength, diary.Length);
            bool isFromOneSave = !diary.AsSpan().ContainsAnyExcept(diary[0]);
            Assert.True(isFromOneSave, "The diary contains pages of several saves.");
            int foundSave = diary[0] - FirstLetter;
            Assert.InRange(foundSave, lastSave, lastSave + 1); // the last one may not be reported yet
        }
    }

    /// <summary>Runs in a process of its own, which the test above starts and kills.</summary>
    [Fact(Explicit = true)]
    public async Task Child_process_saves_until_it_is_killed()
    {
        using Stage stage = Start(Environment.GetEnvironmentVariable(FolderSetting) ?? _folder);
        await Post(DataApiClient.InsertData, new { collection = "Data", database = "User", document = new { userId = "Ayu" } });
        for (int i = 0; i < SaveCount; i++)
        {
            var update = new Dictionary<string, object> { ["$set"] = new { diary = new string((char)(FirstLetter + i), DiaryLength) } };
            await Post(DataApiClient.UpdateData, new { collection = "Data", database = "User", update = update });
            Console.WriteLine(SavedPrefix + i);
        }
    }

    /// <summary>Starts the process, and kills it during a save. Returns the number of the last completed save.</summary>
    private static async Task<int> KillWhileSaving(string folder, bool whileItWrites)
    {
        var random = new Random();
        int saveToInterrupt = random.Next(1, SaveCount - 1);
        int lastSave = -1;
        long saveStart = Stopwatch.GetTimestamp();
        string[] arguments = ["-noLogo", "-noColor", "-explicit", "only", "-method", $"*.{nameof(Child_process_saves_until_it_is_killed)}"];
        string program = Path.ChangeExtension(typeof(KilledGameTests).Assembly.Location, null);
        using Process process = Process.Start(new ProcessStartInfo(program, arguments)
        {
            RedirectStandardOutput = true,
            Environment = { [FolderSetting] = folder },
        })!;
        while (await process.StandardOutput.ReadLineAsync() is { } line)
        {
            if (!line.StartsWith(SavedPrefix, StringComparison.Ordinal)) continue;

            lastSave = int.Parse(line[SavedPrefix.Length..]);
            if (lastSave == saveToInterrupt)
            {
                TimeSpan saveTime = Stopwatch.GetElapsedTime(saveStart);
                WaitInsideSave(folder, whileItWrites ? saveTime * 3 : saveTime * random.NextDouble(), whileItWrites);
                process.Kill();
            }
            saveStart = Stopwatch.GetTimestamp();
        }
        Assert.InRange(lastSave, saveToInterrupt, SaveCount);
        return lastSave;
    }

    /// <summary>
    /// Waits for the given time, or until the file of the saves changes, when a crash is most dangerous. A timer
    /// would be too coarse for both.
    /// </summary>
    private static void WaitInsideSave(string folder, TimeSpan maxWait, bool untilItWrites)
    {
        string file = Path.Combine(folder, "saves.db");
        DateTime written = File.GetLastWriteTimeUtc(file);
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < maxWait && !(untilItWrites && File.GetLastWriteTimeUtc(file) != written))
        {
            Thread.SpinWait(10);
        }
    }

    private static async Task<string> Load(string folder)
    {
        using Stage stage = Start(folder);
        using JsonDocument response = JsonDocument.Parse(await Post(DataApiClient.GetData, new { collection = "Data", database = "User" }));
        return response.RootElement.GetProperty("document").GetProperty("diary").GetString()!;
    }

    private static Stage Start(string folder)
    {
        var stage = new Stage(new Platform { DataFolder = folder });
        WebServices.Open(stage.Platform);
        return stage;
    }

    private static async Task<string> Post(string action, object body)
    {
        ValueRequestResult<string> response = await DataApiClient.Post(WebServices.Endpoints.BaseUrl + action, body);
        Assert.True(response.success, response.message);
        return response.value!;
    }
}
