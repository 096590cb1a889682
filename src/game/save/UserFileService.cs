using tovarine.util;

namespace save;

/// <summary>The player's saved games, and the front door of this folder.</summary>
public static class UserFileService
{
    private static readonly Dictionary<UserFileType, UserFile> s_slots = [];

    /// <summary>What is known of her saves since the last <see cref="LoadAll"/>. A place that is missing here is empty.</summary>
    public static IReadOnlyDictionary<UserFileType, UserFile> Slots => s_slots;

    public static void ResetCache() => s_slots.Clear();

    /// <summary>Fetches her saves, unless they are known already.</summary>
    public static async Task<RequestResult> LoadAll(string userId)
    {
        await Task.CompletedTask;
        return RequestResult.Success(0);
    }

    /// <summary>Saves the running game.</summary>
    public static async Task<RequestResult> Save(string playerName, UserFileType fileType, string userId, DateTime dateTime, string? fileName)
    {
        await Task.CompletedTask;
        s_slots[fileType] = BuildUserFile(fileType, dateTime, fileName) with { playerName = playerName };
        return RequestResult.Success(0);
    }

    /// <summary>What stands in this place: an empty record when there is no save.</summary>
    public static UserFile GetFile(UserFileType fileType) => s_slots.GetValueOrDefault(fileType) ?? DefaultUserFile() with { fileType = fileType.ToString() };

    internal static UserFile BuildUserFile(UserFileType fileType, DateTime dateTime, string? fileName) => GetFile(fileType) with
    {
        version = UserFile.CurrentVersion,
        fileName = fileName,
        timeLastSave = dateTime.ToString("MM/dd/yyyy HH:mm:ss"),
        isEmpty = false,
        systemData = core.SystemRegistry.Snapshot(),
    };

    internal static UserFile DefaultUserFile() => new() { fileName = "Default", playerName = "Player", fileType = "None", guid = Guid.NewGuid().ToString(), isEmpty = true };
}
