using System.Collections;
using System.Text;
using core;
using gameEvent;
using tovarine.util;

namespace save;

/// <summary>
/// Provides the id under which games are saved. It is random, and created at the first start with this data folder.
/// </summary>
public sealed class CloudAccountSystem : IGameSystem, IUserIdProvider
{
    // Backup of the id in the preferences, as the saved games can't be found without it.
    private const string SecondCopy = "userId";

    public string Alias => "CloudOneInitialize";
    public int Priority => -8;
    public string UserId { get; private set; } = "";

    public bool Matches(string key) => false;

    public IEnumerator Initialize()
    {
        Platform platform = Stage.Current.Platform;
        string copy = platform.Preferences.Get(SecondCopy, "");
        WaitTask<string> search = BackgroundWork.Run(() => Find(platform, copy));
        yield return search;

        UserId = search.Result;
        if (UserId != copy) platform.Preferences.Set(SecondCopy, UserId);
        EVENT.Register<OpenUserFilePanelRequest>(UserFileView.Answer);
    }

    private static string Find(Platform platform, string copy)
    {
        string path = Path.Combine(platform.DataFolder, "user-id.txt");
        string id = IsId(copy) ? copy : Guid.NewGuid().ToString();
        try
        {
            if (File.Exists(path))
            {
                string kept = File.ReadAllText(path);
                if (IsId(kept)) return kept;

                string damaged = Path.ChangeExtension(path, ".damaged.txt");
                File.Move(path, damaged, overwrite: true);
                platform.Log.Warning($"{path} contains no valid user id. It was renamed to {damaged}.");
            }
            AtomicFile.Write(path, Encoding.UTF8.GetBytes(id));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            platform.Log.Warning($"{path} cannot be used: {error.Message}");
        }
        return id;
    }

    private static bool IsId(string text) => Guid.TryParseExact(text, "D", out _);
}
