using System.Text.Json;
using tovarine.util;

namespace save;

/// <summary>The player's saved games, and the front door of this folder.</summary>
public static class UserFileService
{
    private static readonly Dictionary<UserFileType, UserFile> s_slots = [];
    private static Originals s_originals = new();

    /// <summary>What is known of her saves since the last <see cref="LoadAll"/>. A place that is missing here is empty.</summary>
    public static IReadOnlyDictionary<UserFileType, UserFile> Slots => s_slots;

    /// <summary>The program starts. Nothing is known yet.</summary>
    public static void ResetCache()
    {
        s_slots.Clear();
        s_originals = new Originals();
    }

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

    /// <summary>
    /// Puts a copy of this save aside, as it stands in the store: it holds something that could not be used, and her next
    /// save may replace it. It is no misfortune when that fails: the next save tries again, and waits for it.
    /// </summary>
    public static async Task Keep(UserFile file)
    {
        JsonElement original = file.Original ?? await Background.Run(() => JsonSerializer.SerializeToElement(file));
        Result kept = await s_originals.Keep(NameOf(file), original);
        if (kept.IsFail) Stage.Current.Log.Warning($"A save cannot be put aside yet: {kept.message}");
    }

    private static string NameOf(UserFile file) => Guid.TryParse(file.guid, out Guid id) ? $"{file.SlotType} {id}" : $"{file.SlotType}";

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
