using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using core;
using online;
using tovarine.util;

namespace save;

/// <summary>
/// The player's saved games, and the front door of this folder. The store keeps them in one document, see
/// <see cref="UserData"/>, which is fetched once. What is known here changes only when the store has taken a save.
/// </summary>
public static class UserFileService
{
    private static readonly JsonSerializerOptions s_sparing = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    private static Dictionary<UserFileType, UserFile> s_slots = [];
    private static UserData? s_document; // null until her first save
    private static bool s_mustRefresh = true;
    private static SemaphoreSlim s_turn = new(1);
    private static Originals s_originals = new();

    /// <summary>What is known of her saves since the last <see cref="LoadAll"/>. A place that is missing here is empty.</summary>
    public static IReadOnlyDictionary<UserFileType, UserFile> Slots => s_slots;

    /// <summary>False when they could not be fetched, and may be there all the same.</summary>
    public static bool AreKnown => !s_mustRefresh;

    /// <summary>The program starts. Nothing is known yet.</summary>
    public static void ResetCache()
    {
        s_slots = [];
        s_document = null;
        s_mustRefresh = true;
        s_turn = new SemaphoreSlim(1);
        s_originals = new Originals();
    }

    /// <summary>Fetches her saves, unless they are known already.</summary>
    public static Task<RequestResult> LoadAll(string userId) => InTurn(() => Refresh(userId));

    /// <summary>Saves the game as it is at this moment.</summary>
    public static Task<RequestResult> Save(string playerName, UserFileType fileType, string userId, DateTime dateTime, string? fileName)
    {
        // Play may go on while the store is slow.
        SerializeData systems = SystemRegistry.Snapshot();
        SerializeData shared = SystemRegistry.SnapshotShared();
        return InTurn(async () =>
        {
            RequestResult known = await Refresh(userId);
            if (known.IsFail) return known;
            if ((await s_originals.KeepWaiting()).IsFail) return RequestResult.Fail(SaveTexts.NoRoomForOriginal);

            UserFile file = BuildUserFile(fileType, dateTime, fileName, systems);
            return await Store(userId, file with { playerName = playerName }, shared);
        });
    }

    /// <summary>What stands in this place: an empty record when there is no save.</summary>
    public static UserFile GetFile(UserFileType fileType) =>
        s_slots.GetValueOrDefault(fileType) ?? DefaultUserFile() with { fileType = fileType.ToString() };

    /// <summary>
    /// Puts a copy of this save aside, as it stands in the store: it holds something that could not be used, and her next
    /// save may replace it. It is no misfortune when that fails: the next save tries again, and waits for it.
    /// </summary>
    public static async Task Keep(UserFile file)
    {
        string name = Guid.TryParse(file.guid, out Guid id) ? $"{file.SlotType} {id}" : $"{file.SlotType}";
        await s_originals.Keep(name, file.Original ?? await Background.Run(() => JsonSerializer.SerializeToElement(file, s_sparing)));
    }

    /// <summary>Reads a save of an older version. Its place is for the caller to say.</summary>
    /// <exception cref="JsonException">It is none, or lacks something without which she could not go on.</exception>
    public static UserFile ConvertOldEnvelope(string envelope) => OldSaveFileData.Read(envelope).ToUserFile();

    internal static UserFile DefaultUserFile() => new()
    {
        fileName = "Default",
        playerName = "Player",
        timeLastSave = Write(WebServices.DeviceNow()),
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
            timeLastSave = Write(dateTime),
            guid = previous.guid,
            fileType = fileType.ToString(),
            systemData = systems,
        };
    }

    private static string Write(DateTime time) => time.ToString("G", CultureInfo.InvariantCulture);

    private static async Task<RequestResult> InTurn(Func<Task<RequestResult>> work)
    {
        SemaphoreSlim turn = s_turn;
        await turn.WaitAsync();
        try
        {
            return await work();
        }
        finally
        {
            turn.Release();
        }
    }

    private static async Task<RequestResult> Refresh(string userId)
    {
        if (!s_mustRefresh) return RequestResult.Success(0);
        if (!GLOBAL.IsOnline) return RequestResult.Fail(SaveTexts.Offline);

        ValueRequestResult<UserData?> document = await UserDataStore.FindUserDocument(userId);
        if (!document.success) return document;
        if (document.value is { } known)
        {
            Know(known, known.files);
            await KeepUnread(known);
            return RequestResult.Success(0);
        }
        if (s_slots.Values.Any(static file => !file.isEmpty))
        {
            Know(null, [.. s_slots.Values]); // the store has lost them: her next save brings them back
            return RequestResult.Success(0);
        }
        ValueRequestResult<UserFile[]> older = await UserDataStore.LoadOldDocuments(userId);
        // From another computer she may have brought along only the file of her saves. With her next one they become hers here.
        if (older.value is [] && WebServices.Endpoints.IsLocal) older = await UserDataStore.LoadAnyDocument();
        if (older.success) Know(null, older.value!);
        return older;
    }

    private static void Know(UserData? document, UserFile[] files)
    {
        s_document = document;
        s_slots = [];
        foreach (UserFile file in files.Where(static file => !file.isEmpty)) s_slots[file.SlotType] = file;
        UserFile empty = DefaultUserFile();
        for (UserFileType place = UserFileType.Local_0; place <= UserFileType.Net_2; place++) s_slots.TryAdd(place, empty);
        s_mustRefresh = false;
    }

    private static async Task KeepUnread(UserData document)
    {
        if (!document.IsTidy) await s_originals.Keep("all", document.Original!.Value);
        foreach (UserFile file in document.files.Where(static file => !file.IsOurs)) await Keep(file);
    }

    private static async Task<RequestResult> Store(string userId, UserFile file, SerializeData shared)
    {
        var slots = new Dictionary<UserFileType, UserFile>(s_slots) { [file.SlotType] = file };
        IEnumerable<UserFile> elsewhere = (s_document?.files ?? []).Where(static file => !file.HasPlace); // a newer version has more places
        UserFile[] files = [.. slots.Values.Where(static file => file.HasPlace), .. elsewhere];
        UserData document = new UserData(userId, Join(shared, s_document?.sharedData), files).WithoutEmptyFiles();

        s_mustRefresh = true; // a save that fails may have arrived all the same
        RequestResult stored = await (s_document switch
        {
            null => UserDataStore.Insert(document),
            // Members that are not known here would stay behind in the file, beside the new ones.
            { IsTidy: true } when s_slots.GetValueOrDefault(file.SlotType) is { isEmpty: false, IsOurs: true } =>
                UserDataStore.Update(document, file),
            _ => UserDataStore.UpdateAll(document),
        });
        if (stored.IsFail) return stored;

        Know(document, document.files);
        return RequestResult.Success(0);
    }

    /// <summary>What a newer version keeps for all her games stays, though this one has no use for it.</summary>
    private static SerializeData Join(SerializeData ours, SerializeData? stored) =>
        new([
            .. ours.systemData,
            .. (stored?.systemData ?? []).ExceptBy(ours.systemData.Select(static part => part.name), static part => part.name),
        ]);
}
