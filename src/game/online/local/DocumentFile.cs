using System.Security.Cryptography;
using System.Text.Json;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace online;

/// <summary>
/// The SQLite file of the <see cref="DocumentStore"/>, with a backup copy beside it. The file is checked before use if it has
/// changed since the last access. A damaged file is moved aside, never overwritten; the copy or a new file replaces it.
/// </summary>
internal sealed class DocumentFile(string path, Log log)
{
    // Without pooling, the file is closed after each request, and the player can copy or move it at any time. The timeout for a
    // locked file is 3 seconds, since callers give up after 5.
    private readonly SqliteConnectionStringBuilder _connection = new() { DataSource = path, Pooling = false, DefaultTimeout = 3 };
    private readonly string _backupPath = Path.ChangeExtension(path, ".copy.db");
    private readonly string _checksumPath = Path.ChangeExtension(path, ".copy.sum");
    private readonly string _journalPath = path + "-journal";
    private readonly Lock _lock = new();
    private (long Length, DateTime Written)? _checkedState;

    /// <summary>Whether anything was ever saved. If the disk was full at the first attempt, the file exists but is empty.</summary>
    public bool HasData => ReadState().Length > 0 || File.Exists(_backupPath);

    /// <exception cref="DamagedFileException">The file was damaged, and the work wasn't done.</exception>
    public T Read<T>(Func<SqliteConnection, T> work)
    {
        lock (_lock) return Execute(work);
    }

    /// <inheritdoc cref="Read"/>
    public T Change<T>(Func<SqliteConnection, T> work)
    {
        lock (_lock)
        {
            (T result, bool isWritten) = Execute(file => (work(file), ExecuteScalar(file, "SELECT total_changes()") is not 0L));
            _checkedState = ReadState();
            // Only after a write: a file that could merely be read must not replace its good copy.
            if (isWritten) UpdateBackup();
            return result;
        }
    }

    /// <summary>Creates a command. Its SQL refers to the values by $0, $1 and so on.</summary>
    public static SqliteCommand CreateCommand(SqliteConnection file, string sql, params ReadOnlySpan<object> values)
    {
        SqliteCommand command = file.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i}", values[i]);
        return command;
    }

    private T Execute<T>(Func<SqliteConnection, T> work)
    {
        try
        {
            if (_checkedState != ReadState()) Check();
            // Created here, so that it is also disposed if opening fails: Windows can't move a file that is in use.
            using var file = new SqliteConnection($"{_connection}");
            OpenConnection(file);
            return work(file);
        }
        catch (Exception error) when (IsDamage(error))
        {
            throw new DamagedFileException(error.Message, hasBackup: ReplaceDamaged(error.Message));
        }
    }

    // A rollback journal, since a write-ahead log would keep part of the data in a second file. EXTRA also syncs the journal's
    // deletion: otherwise, a power failure could undo a save that was already reported as successful. On macOS, only fullfsync
    // empties the cache of the disk itself.
    private static void OpenConnection(SqliteConnection file)
    {
        file.Open();
        using SqliteCommand prepare = CreateCommand(file, """
            PRAGMA journal_mode = DELETE;
            PRAGMA synchronous = EXTRA;
            PRAGMA fullfsync = ON;
            """);
        prepare.ExecuteNonQuery();
    }

    /// <summary>Checks and repairs the file. Creates it, and its backup, if they are missing.</summary>
    /// <exception cref="JsonException">The file is damaged.</exception>
    private void Check()
    {
        if (HasChangedByte()) throw new JsonException("A single byte differs from the last write.");
        using (var file = new SqliteConnection($"{_connection}"))
        {
            OpenConnection(file);
            if (ExecuteScalar(file, "PRAGMA page_count") is 0L)
            {
                CreateTable(file);
            }
            else
            {
                object? checkResult = ExecuteScalar(file, "PRAGMA quick_check(1)"); // stops at the first fault
                if (checkResult is not "ok") throw new JsonException($"{checkResult}");

                Repair(file);
            }
        }
        _checkedState = ReadState();
        if (!File.Exists(_backupPath)) UpdateBackup();
    }

    /// <summary>
    /// Whether the disk has changed a single byte. Normal writes change more, since SQLite also counts them in the file. SQLite
    /// may not notice such a fault, for example in the name of a member. The checksum tells which of the two is damaged.
    /// </summary>
    private bool HasChangedByte()
    {
        if (File.Exists(_journalPath) || !File.Exists(_backupPath) || !File.Exists(_checksumPath)) return false;

        try
        {
            byte[] file = File.ReadAllBytes(path), backup = File.ReadAllBytes(_backupPath), checksum = File.ReadAllBytes(_checksumPath);
            if (file.Length != backup.Length || MatchesChecksum(file, checksum) || !MatchesChecksum(backup, checksum)) return false;

            int firstDifference = file.AsSpan().CommonPrefixLength(backup);
            return file.AsSpan(firstDifference + 1).SequenceEqual(backup.AsSpan(firstDifference + 1));
        }
        catch (IOException)
        {
            return false; // missing or locked: left to SQLite
        }
    }

    private static bool MatchesChecksum(byte[] bytes, byte[] checksum) => SHA256.HashData(bytes).AsSpan().SequenceEqual(checksum);

    private (long Length, DateTime Written) ReadState() =>
        new FileInfo(path) is { Exists: true } file ? (file.Length, file.LastWriteTimeUtc) : default;

    private void CreateTable(SqliteConnection file)
    {
        if (File.Exists(_backupPath)) throw new JsonException("The file is empty, but its backup is not.");
        ExecuteScalar(file, """
            CREATE TABLE documents (id INTEGER PRIMARY KEY, database TEXT NOT NULL, collection TEXT NOT NULL, document TEXT NOT NULL)
            """);
    }

    /// <summary>Repairs documents with small faults, after copying the original file.</summary>
    private void Repair(SqliteConnection file)
    {
        var repaired = new List<(long Id, string Json)>();
        using (SqliteCommand select = CreateCommand(file, "SELECT id, document FROM documents"))
        using (SqliteDataReader rows = select.ExecuteReader())
        {
            while (rows.Read())
            {
                long id = rows.GetInt64(0);
                string json = rows.GetString(1);
                string repairedJson = DocumentText.Repair(json);
                if (repairedJson != json) repaired.Add((id, repairedJson));
            }
        }
        if (repaired.Count == 0) return;

        string damagedPath = UnusedDamagedPath();
        File.Copy(path, damagedPath);
        log.Warning($"Damaged documents in {path} were repaired. The original file is kept as {damagedPath}.");
        foreach ((long id, string json) in repaired)
        {
            using SqliteCommand update = CreateCommand(file, "UPDATE documents SET document = $0 WHERE id = $1", json, id);
            update.ExecuteNonQuery();
        }
    }

    private static object? ExecuteScalar(SqliteConnection file, string sql)
    {
        using SqliteCommand command = CreateCommand(file, sql);
        return command.ExecuteScalar();
    }

    /// <summary>
    /// Whether an error means that the file is damaged. A full disk, a locked folder or a file in use are only temporary.
    /// </summary>
    private bool IsDamage(Exception error) => error switch
    {
        JsonException => true,
        SqliteException { SqliteErrorCode: raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB or raw.SQLITE_ERROR } => true,
        SqliteException { SqliteExtendedErrorCode: raw.SQLITE_IOERR_SHORT_READ or raw.SQLITE_IOERR_READ } => true,
        // Damage to the header can make SQLite treat the file as read-only.
        SqliteException { SqliteErrorCode: raw.SQLITE_READONLY } => !new FileInfo(path).IsReadOnly,
        // The file's schema doesn't match its data.
        InvalidOperationException or InvalidCastException => true,
        _ => false,
    };

    /// <summary>Moves the damaged file aside. False if there was no usable copy to replace it.</summary>
    private bool ReplaceDamaged(string reason)
    {
        string damagedPath = UnusedDamagedPath();
        if (File.Exists(_journalPath)) File.Move(_journalPath, damagedPath + "-journal"); // needed to repair the file
        File.Move(path, damagedPath);
        bool hasBackup = File.Exists(_backupPath);
        // Moved, not copied: a damaged copy would otherwise be restored again and again.
        if (hasBackup) File.Move(_backupPath, path);
        log.Warning($"{path} is damaged and was moved to {damagedPath}. {(hasBackup ? "Its backup" : "A new file")} replaces it. {reason}");
        return ReadState().Length > 0 && IsUsable(); // to SQLite, an empty file is valid
    }

    /// <summary>Whether the restored copy can be read. If not, it is moved aside, too.</summary>
    private bool IsUsable()
    {
        try
        {
            Check();
            return true;
        }
        catch (Exception error) when (IsDamage(error))
        {
            return ReplaceDamaged(error.Message);
        }
    }

    private string UnusedDamagedPath()
    {
        string damagedPath = Path.ChangeExtension(path, ".damaged.db");
        for (int number = 2; File.Exists(damagedPath); number++) damagedPath = Path.ChangeExtension(path, $".damaged {number}.db");
        return damagedPath;
    }

    private void UpdateBackup()
    {
        try
        {
            byte[] file = File.ReadAllBytes(path);
            AtomicFile.Write(_backupPath, file);
            AtomicFile.Write(_checksumPath, SHA256.HashData(file));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"Cannot back up {path}: {error.Message}"); // the save itself was successful
        }
    }
}
