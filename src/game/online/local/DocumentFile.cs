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
    private readonly string _copy = Path.ChangeExtension(path, ".copy.db");
    private readonly string _checksum = Path.ChangeExtension(path, ".copy.sum");
    private readonly string _journal = path + "-journal";
    private readonly Lock _access = new();
    private (long Length, DateTime Written)? _checkedState;

    /// <summary>Whether anything was ever saved. If the disk was full at the first attempt, the file exists but is empty.</summary>
    public bool IsBegun => ReadState().Length > 0 || File.Exists(_copy);

    /// <exception cref="DamagedFileException">The file was damaged, and the work wasn't done.</exception>
    public T Read<T>(Func<SqliteConnection, T> work)
    {
        lock (_access) return Use(work);
    }

    /// <inheritdoc cref="Read"/>
    public T Change<T>(Func<SqliteConnection, T> work)
    {
        lock (_access)
        {
            (T result, bool isWritten) = Use(file => (work(file), QueryValue(file, "SELECT total_changes()") is not 0L));
            _checkedState = ReadState();
            // Only after a write: a file that could merely be read must not replace its good copy.
            if (isWritten) UpdateCopy();
            return result;
        }
    }

    /// <summary>Creates a command. Its SQL refers to the values by $0, $1 and so on.</summary>
    public static SqliteCommand Command(SqliteConnection file, string sql, params ReadOnlySpan<object> values)
    {
        SqliteCommand command = file.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i}", values[i]);
        return command;
    }

    private T Use<T>(Func<SqliteConnection, T> work)
    {
        try
        {
            if (_checkedState != ReadState()) Check();
            // Created here, so that it is also disposed if opening fails: Windows can't move a file that is in use.
            using var file = new SqliteConnection($"{_connection}");
            Open(file);
            return work(file);
        }
        catch (Exception error) when (IsDamage(error))
        {
            throw new DamagedFileException(error.Message, hasCopy: Replace(error.Message));
        }
    }

    // A rollback journal, since a write-ahead log would keep part of the data in a second file. EXTRA also syncs the journal's
    // deletion: otherwise, a power failure could undo a save that was already reported as successful. On macOS, only fullfsync
    // empties the cache of the disk itself.
    private static void Open(SqliteConnection file)
    {
        file.Open();
        using SqliteCommand prepare = Command(file, """
            PRAGMA journal_mode = DELETE;
            PRAGMA synchronous = EXTRA;
            PRAGMA fullfsync = ON;
            """);
        prepare.ExecuteNonQuery();
    }

    private void Check()
    {
        if (HasChangedByte()) throw new JsonException("A single byte differs from the last write.");
        using (var file = new SqliteConnection($"{_connection}"))
        {
            Open(file);
            if (QueryValue(file, "PRAGMA page_count") is 0L) CreateTable(file);
            else if (QueryValue(file, "PRAGMA quick_check(1)") is not "ok" and var fault) throw new JsonException($"{fault}");
            else Repair(file);
        }
        _checkedState = ReadState();
        if (!File.Exists(_copy)) UpdateCopy();
    }

    /// <summary>
    /// Whether the disk has changed a single byte. Normal writes change more, since SQLite also counts them in the file. SQLite
    /// may not notice such a fault, for example in the name of a member. The checksum tells whether the file or the copy is
    /// affected.
    /// </summary>
    private bool HasChangedByte()
    {
        if (File.Exists(_journal) || !File.Exists(_copy) || !File.Exists(_checksum)) return false;

        try
        {
            byte[] file = File.ReadAllBytes(path), copy = File.ReadAllBytes(_copy), sum = File.ReadAllBytes(_checksum);
            if (file.Length != copy.Length || IsSumOf(file, sum) || !IsSumOf(copy, sum)) return false;

            int odd = file.AsSpan().CommonPrefixLength(copy);
            return file.AsSpan(odd + 1).SequenceEqual(copy.AsSpan(odd + 1));
        }
        catch (IOException)
        {
            return false; // missing or locked: left to SQLite
        }
    }

    private static bool IsSumOf(byte[] bytes, byte[] sum) => SHA256.HashData(bytes).AsSpan().SequenceEqual(sum);

    private (long Length, DateTime Written) ReadState() =>
        new FileInfo(path) is { Exists: true } file ? (file.Length, file.LastWriteTimeUtc) : default;

    private void CreateTable(SqliteConnection file)
    {
        if (File.Exists(_copy)) throw new JsonException("The file is empty, but its backup is not.");
        QueryValue(file, """
            CREATE TABLE documents (id INTEGER PRIMARY KEY, database TEXT NOT NULL, collection TEXT NOT NULL, document TEXT NOT NULL)
            """);
    }

    /// <summary>Repairs documents with small faults, after copying the original file.</summary>
    private void Repair(SqliteConnection file)
    {
        var mended = new List<(long Id, string Json)>();
        using (SqliteCommand select = Command(file, "SELECT id, document FROM documents"))
        using (SqliteDataReader rows = select.ExecuteReader())
        {
            while (rows.Read())
            {
                long id = rows.GetInt64(0);
                string json = rows.GetString(1);
                if (DocumentText.Repair(json) is var better && better != json) mended.Add((id, better));
            }
        }
        if (mended.Count == 0) return;

        string original = FreePath();
        File.Copy(path, original);
        log.Warning($"Damaged documents in {path} were repaired. The original file is kept as {original}.");
        foreach ((long id, string json) in mended)
        {
            using SqliteCommand update = Command(file, "UPDATE documents SET document = $0 WHERE id = $1", json, id);
            update.ExecuteNonQuery();
        }
    }

    private static object? QueryValue(SqliteConnection file, string sql)
    {
        using SqliteCommand command = Command(file, sql);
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
    private bool Replace(string reason)
    {
        string other = FreePath();
        if (File.Exists(_journal)) File.Move(_journal, other + "-journal"); // needed to repair the file
        File.Move(path, other);
        bool hasCopy = File.Exists(_copy);
        // Moved, not copied: a damaged copy would otherwise be restored again and again.
        if (hasCopy) File.Move(_copy, path);
        log.Warning($"{path} is damaged and was moved to {other}. {(hasCopy ? "Its backup" : "A new file")} replaces it. {reason}");
        return ReadState().Length > 0 && IsSound(); // to SQLite, an empty file is valid
    }

    /// <summary>Whether the restored copy can be read. If not, it is moved aside, too.</summary>
    private bool IsSound()
    {
        try
        {
            Check();
            return true;
        }
        catch (Exception error) when (IsDamage(error))
        {
            return Replace(error.Message);
        }
    }

    private string FreePath()
    {
        string other = Path.ChangeExtension(path, ".damaged.db");
        for (int copy = 2; File.Exists(other); copy++) other = Path.ChangeExtension(path, $".damaged {copy}.db");
        return other;
    }

    private void UpdateCopy()
    {
        try
        {
            byte[] file = File.ReadAllBytes(path);
            AtomicFile.Write(_copy, file);
            AtomicFile.Write(_checksum, SHA256.HashData(file));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"Cannot back up {path}: {error.Message}"); // the save itself was successful
        }
    }
}
