using System.Security.Cryptography;
using System.Text.Json;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace online;

/// <summary>
/// The SQLite file of the <see cref="DocumentStore"/>, with a backup beside it. The file is checked before use if it has
/// changed since the last access. A damaged file is moved aside, never overwritten; the backup or a new file replaces it.
/// </summary>
internal sealed class DocumentFile(string path, Log log)
{
    // Without pooling, the file is closed after each request, and the player can copy or move it at any time. The timeout for a
    // locked file is 3 seconds, since callers give up after 5.
    private readonly SqliteConnectionStringBuilder _connectionString = new() { DataSource = path, Pooling = false, DefaultTimeout = 3 };
    private readonly string _backupPath = Path.ChangeExtension(path, ".copy.db");
    private readonly string _checksumPath = Path.ChangeExtension(path, ".copy.sum");
    private readonly string _journalPath = path + "-journal";
    private readonly Lock _lock = new();
    private (long Length, DateTime Written)? _checkedState;

    /// <summary>Whether anything was ever saved. If the disk was full at the first attempt, the file exists but is empty.</summary>
    public bool HasData => ReadState().Length > 0 || File.Exists(_backupPath);

    /// <summary>Runs work that only reads.</summary>
    /// <exception cref="DamagedFileException">The file was damaged, and the work wasn't done.</exception>
    public T Read<T>(Func<SqliteConnection, T> work)
    {
        lock (_lock) return Execute(work);
    }

    /// <summary>Runs work that may write. If it has written anything, updates the backup.</summary>
    /// <exception cref="DamagedFileException">The file was damaged, and the work wasn't done.</exception>
    public T Change<T>(Func<SqliteConnection, T> work)
    {
        lock (_lock)
        {
            (T result, bool isWritten) = Execute(connection =>
                (work(connection), isWritten: ExecuteScalar(connection, "SELECT total_changes()") is not 0L));
            _checkedState = ReadState();
            // Only after a write: a file that could merely be read must not replace its good backup.
            if (isWritten) UpdateBackup();
            return result;
        }
    }

    /// <summary>Creates a command. Its SQL refers to the values by $0, $1 and so on.</summary>
    public static SqliteCommand CreateCommand(SqliteConnection connection, string sql, params ReadOnlySpan<object> values)
    {
        SqliteCommand command = connection.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i}", values[i]);
        return command;
    }

    private T Execute<T>(Func<SqliteConnection, T> work)
    {
        try
        {
            if (_checkedState != ReadState()) CheckAndRepair();
            // Created here, so that it is also disposed if opening fails: Windows can't move a file that is in use.
            using var connection = new SqliteConnection($"{_connectionString}");
            OpenConnection(connection);
            return work(connection);
        }
        catch (Exception error) when (IsDamage(error))
        {
            throw new DamagedFileException(error.Message, hasBackup: ReplaceDamaged(error.Message));
        }
    }

    // A rollback journal, since a write-ahead log would keep part of the data in a second file. EXTRA also syncs the journal's
    // deletion: otherwise, a power failure could undo a save that was already reported as successful. On macOS, only fullfsync
    // empties the cache of the disk itself.
    private static void OpenConnection(SqliteConnection connection)
    {
        connection.Open();
        using SqliteCommand prepare = CreateCommand(connection, """
            PRAGMA journal_mode = DELETE;
            PRAGMA synchronous = EXTRA;
            PRAGMA fullfsync = ON;
            """);
        prepare.ExecuteNonQuery();
    }

    /// <summary>Checks and repairs the file. Creates it, and its backup, if they are missing.</summary>
    /// <exception cref="JsonException">The file is damaged.</exception>
    private void CheckAndRepair()
    {
        if (HasChangedByte()) throw new JsonException("A single byte differs from the last write.");
        using (var connection = new SqliteConnection($"{_connectionString}"))
        {
            OpenConnection(connection);
            if (ExecuteScalar(connection, "PRAGMA page_count") is 0L)
            {
                CreateTable(connection);
            }
            else
            {
                object? checkResult = ExecuteScalar(connection, "PRAGMA quick_check(1)"); // stops at the first fault
                if (checkResult is not "ok") throw new JsonException($"{checkResult}");

                Repair(connection);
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
            byte[] current = File.ReadAllBytes(path), backup = File.ReadAllBytes(_backupPath), checksum = File.ReadAllBytes(_checksumPath);
            if (current.Length != backup.Length || MatchesChecksum(current, checksum) || !MatchesChecksum(backup, checksum)) return false;

            int firstDifference = current.AsSpan().CommonPrefixLength(backup);
            return current.AsSpan(firstDifference + 1).SequenceEqual(backup.AsSpan(firstDifference + 1));
        }
        catch (IOException)
        {
            return false; // missing or locked: left to SQLite
        }
    }

    private static bool MatchesChecksum(byte[] bytes, byte[] checksum) => SHA256.HashData(bytes).AsSpan().SequenceEqual(checksum);

    private (long Length, DateTime Written) ReadState() =>
        new FileInfo(path) is { Exists: true } info ? (info.Length, info.LastWriteTimeUtc) : default;

    private void CreateTable(SqliteConnection connection)
    {
        if (File.Exists(_backupPath)) throw new JsonException("The file is empty, but its backup is not.");
        ExecuteScalar(connection, """
            CREATE TABLE documents (id INTEGER PRIMARY KEY, database TEXT NOT NULL, collection TEXT NOT NULL, document TEXT NOT NULL)
            """);
    }

    /// <summary>Repairs documents with small faults, after copying the original file.</summary>
    private void Repair(SqliteConnection connection)
    {
        var repaired = new List<(long Id, string Json)>();
        using (SqliteCommand select = CreateCommand(connection, "SELECT id, document FROM documents"))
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
            using SqliteCommand update = CreateCommand(connection, "UPDATE documents SET document = $0 WHERE id = $1", json, id);
            update.ExecuteNonQuery();
        }
    }

    private static object? ExecuteScalar(SqliteConnection connection, string sql)
    {
        using SqliteCommand command = CreateCommand(connection, sql);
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

    /// <summary>Moves the damaged file aside, and puts the backup in its place. False if there was no usable backup.</summary>
    private bool ReplaceDamaged(string reason)
    {
        string damagedPath = UnusedDamagedPath();
        if (File.Exists(_journalPath)) File.Move(_journalPath, damagedPath + "-journal"); // needed to repair the file
        File.Move(path, damagedPath);
        bool hasBackup = File.Exists(_backupPath);
        // Moved, not copied: a damaged backup would otherwise be restored again and again.
        if (hasBackup) File.Move(_backupPath, path);
        log.Warning($"{path} is damaged and was moved to {damagedPath}. {(hasBackup ? "Its backup" : "A new file")} replaces it. {reason}");
        return ReadState().Length > 0 && CheckRestored(); // to SQLite, an empty file is valid
    }

    /// <summary>
    /// Checks the restored backup. If it is damaged, it is moved aside, too, and the result is false, as there is no second backup.
    /// </summary>
    private bool CheckRestored()
    {
        try
        {
            CheckAndRepair();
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
            byte[] bytes = File.ReadAllBytes(path);
            AtomicFile.Write(_backupPath, bytes);
            AtomicFile.Write(_checksumPath, SHA256.HashData(bytes));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"Cannot back up {path}: {error.Message}"); // the save itself was successful
        }
    }
}
