using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using core;
using online;
using tovarine.util;

namespace save;

/// <summary>
/// The player's saved games. Start reading here. The store keeps them in one document, <see cref="UserData"/>, which is cached. It is
/// fetched when it is first needed, and again after a failed save, which may have arrived all the same.
/// </summary>
public static class UserFileService
{
    private static readonly JsonSerializerOptions s_jsonOptions = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    private static Dictionary<UserFileType, UserFile> s_slots = [];
    private static UserData? s_document; // null if the store has none yet
    private static bool s_mustRefresh = true;
    private static SemaphoreSlim s_semaphore = new(1);
    private static UnreadableDataBackup s_backup = new();

    /// <summary>Cached saves by slot. A missing slot is empty.</summary>
    public static IReadOnlyDictionary<UserFileType, UserFile> Slots => s_slots;

    /// <summary>Whether the cache is valid. If not, there may be saves that couldn't be fetched.</summary>
    public static bool IsCacheValid => !s_mustRefresh;

    /// <summary>Clears the cache when the program starts.</summary>
    public static void ResetCache()
    {
        s_slots = [];
        s_document = null;
        s_mustRefresh = true;
        s_semaphore = new SemaphoreSlim(1);
        s_backup = new UnreadableDataBackup();
    }

    /// <summary>Fetches the saves, unless they are cached.</summary>
    public static Task<RequestResult> LoadAll(string userId) => RunExclusively(() => Refresh(userId));

    /// <summary>Saves the game in its current state.</summary>
    public static Task<RequestResult> Save(string playerName, UserFileType fileType, string userId, DateTime dateTime, string? fileName)
    {
        // Captured first, since the game may go on while the store is slow.
        SerializeData systems = SystemRegistry.Snapshot();
        SerializeData shared = SystemRegistry.SnapshotShared();
        return RunExclusively(async () =>
        {
            RequestResult refreshed = await Refresh(userId);
            if (refreshed.IsFail) return refreshed;
            if ((await s_backup.WritePending()).IsFail) return RequestResult.Fail(SaveTexts.BackupFailed);

            UserFile file = BuildUserFile(fileType, dateTime, fileName, systems);
            return await Store(userId, file with { playerName = playerName }, shared);
        });
    }

    /// <summary>The save in this slot; an empty record if there is none.</summary>
    public static UserFile GetFile(UserFileType fileType) =>
        s_slots.GetValueOrDefault(fileType) ?? DefaultUserFile() with { fileType = fileType.ToString() };

    /// <summary>
    /// Backs up a save from which something couldn't be loaded, since the next save may replace it. If that fails, the next save
    /// tries again, and doesn't start before it has succeeded.
    /// </summary>
    public static async Task BackUp(UserFile file)
    {
        string name = Guid.TryParse(file.guid, out Guid id) ? $"{file.SlotType} {id}" : $"{file.SlotType}";
        JsonElement json = file.Original ?? await BackgroundWork.Run(() => JsonSerializer.SerializeToElement(file, s_jsonOptions));
        await s_backup.BackUp(name, json);
    }

    /// <summary>Converts a save of an older version. The caller sets the slot.</summary>
    /// <exception cref="JsonException">Not a save, or data is missing without which the game can't continue.</exception>
    public static UserFile ConvertOldEnvelope(string envelope) => OldSaveFileData.Read(envelope).ToUserFile();

    internal static UserFile DefaultUserFile() => new()
    {
        fileName = "Default",
        playerName = UserFile.UnnamedPlayer,
        timeLastSave = FormatTime(WebServices.DeviceNow()),
        guid = Guid.NewGuid().ToString(),
        fileType = nameof(UserFileType.None),
        isEmpty = true,
        systemData = new SerializeData([]),
    };

    private static UserFile BuildUserFile(UserFileType fileType, DateTime dateTime, string? fileName, SerializeData systems)
    {
        UserFile previous = GetFile(fileType);
        return new UserFile
        {
            version = UserFile.CurrentVersion,
            fileName = fileName ?? previous.fileName,
            timeLastSave = FormatTime(dateTime),
            guid = previous.guid,
            fileType = fileType.ToString(),
            systemData = systems,
        };
    }

    private static string FormatTime(DateTime time) => time.ToString("G", CultureInfo.InvariantCulture);

    private static async Task<RequestResult> RunExclusively(Func<Task<RequestResult>> operation)
    {
        SemaphoreSlim semaphore = s_semaphore;
        await semaphore.WaitAsync();
        try
        {
            return await operation();
        }
        finally
        {
            semaphore.Release();
        }
    }

    private static async Task<RequestResult> Refresh(string userId)
    {
        if (!s_mustRefresh) return RequestResult.Success(0);
        if (!GLOBAL.IsOnline) return RequestResult.Fail(SaveTexts.Offline);

        ValueRequestResult<UserData?> document = await UserDataStore.FindUserDocument(userId);
        if (!document.success) return document;
        if (document.value is { } found)
        {
            UpdateCache(found, found.files);
            await BackUpUnreadable(found);
            return RequestResult.Success(0);
        }
        if (s_slots.Values.Any(static file => !file.isEmpty))
        {
            UpdateCache(null, [.. s_slots.Values]); // lost by the store; the next save writes them again
            return RequestResult.Success(0);
        }
        ValueRequestResult<UserFile[]> older = await UserDataStore.LoadOldDocuments(userId);
        // The player may have copied only the store from another computer, where the user id was different. The next save takes
        // its games over.
        if (older.value is [] && WebServices.Endpoints.IsLocal) older = await UserDataStore.LoadAnyDocument();
        if (older.success) UpdateCache(null, older.value!);
        return older;
    }

    private static void UpdateCache(UserData? document, UserFile[] files)
    {
        s_document = document;
        s_slots = [];
        foreach (UserFile file in files.Where(static file => !file.isEmpty)) s_slots[file.SlotType] = file;
        UserFile empty = DefaultUserFile();
        for (UserFileType slot = UserFileType.Local_0; slot <= UserFileType.Net_2; slot++) s_slots.TryAdd(slot, empty);
        s_mustRefresh = false;
    }

    private static async Task BackUpUnreadable(UserData document)
    {
        if (!document.HasValidFiles) await s_backup.BackUp("all", document.Original!.Value);
        foreach (UserFile file in document.files.Where(static file => !file.CanBeRewritten)) await BackUp(file);
    }

    private static async Task<RequestResult> Store(string userId, UserFile file, SerializeData shared)
    {
        var slots = new Dictionary<UserFileType, UserFile>(s_slots) { [file.SlotType] = file };
        // A newer version has more slots.
        IEnumerable<UserFile> filesInUnknownSlots = (s_document?.files ?? []).Where(static file => !file.HasKnownSlot);
        UserFile[] files = [.. slots.Values.Where(static file => file.HasKnownSlot), .. filesInUnknownSlots];
        UserData document = new UserData(userId, MergeShared(shared, s_document?.sharedData), files).WithoutEmptyFiles();

        s_mustRefresh = true; // a save can have arrived although it was reported as failed
        RequestResult stored = await (s_document switch
        {
            null => UserDataStore.Insert(document),
            // An update in place would keep members that this build doesn't know, next to the new ones.
            { HasValidFiles: true } when s_slots.GetValueOrDefault(file.SlotType) is { isEmpty: false, CanBeRewritten: true } =>
                UserDataStore.Update(document, file),
            _ => UserDataStore.UpdateAll(document),
        });
        if (stored.IsFail) return stored;

        UpdateCache(document, document.files);
        return RequestResult.Success(0);
    }

    /// <summary>Keeps shared data of a newer version that this build doesn't use.</summary>
    private static SerializeData MergeShared(SerializeData current, SerializeData? stored) =>
        new([
            .. current.systemData,
            .. (stored?.systemData ?? []).ExceptBy(current.systemData.Select(static part => part.name), static part => part.name),
        ]);
}
