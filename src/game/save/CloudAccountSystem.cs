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
    private const string BackupPreference = "userId";

    public string Alias => "CloudOneInitialize";
    /// <summary>Before the systems that need the player's id.</summary>
    public int Priority => -8;
    public string UserId { get; private set; } = "";

    public bool Matches(string key) => false;

    public IEnumerator Initialize()
    {
        Platform platform = Stage.Current.Platform;
        string backupId = platform.Preferences.Get(BackupPreference, "");
        WaitTask<string> search = BackgroundWork.Run(() => FindUserId(platform, backupId));
        yield return search;

        UserId = search.Result;
        if (UserId != backupId) platform.Preferences.Set(BackupPreference, UserId);
        EVENT.Register<OpenUserFilePanelRequest>(UserFileView.ShowFor);
    }

    private static string FindUserId(Platform platform, string backupId)
    {
        string path = Path.Combine(platform.DataFolder, "user-id.txt");
        string id = IsId(backupId) ? backupId : Guid.NewGuid().ToString();
        try
        {
            if (File.Exists(path))
            {
                string savedId = File.ReadAllText(path);
                if (IsId(savedId)) return savedId;

                string damagedPath = Path.ChangeExtension(path, ".damaged.txt");
                File.Move(path, damagedPath, overwrite: true);
                platform.Log.Warning($"{path} contains no valid user id. It was renamed to {damagedPath}.");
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
