using System.Security.Cryptography;
using System.Text.Json;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace online;

/// <summary>
/// The file of the <see cref="DocumentStore"/>, with its last good copy beside it. It is checked when the game opens it,
/// unless nobody has touched it since. One that cannot be read is put aside, never overwritten, and the copy takes its
/// place, or a new file.
/// </summary>
internal sealed class DocumentFile(string path, Log log)
{
    // Closed after each request, the store is one file that she can copy or move at any time. Another program that holds it
    // is waited for three seconds: whoever asks gives up after five.
    private readonly SqliteConnectionStringBuilder _connection = new() { DataSource = path, Pooling = false, DefaultTimeout = 3 };
    private readonly string _copy = Path.ChangeExtension(path, ".copy.db");
    private readonly string _sum = Path.ChangeExtension(path, ".copy.sum");
    private readonly string _journal = path + "-journal";
    private readonly Lock _access = new();
    private (long Length, DateTime Written)? _known;

    /// <summary>Whether anything has ever been saved. A first save that found no room leaves an empty file behind.</summary>
    public bool IsBegun => Look().Length > 0 || File.Exists(_copy);

    /// <exception cref="DamagedFileException">It was damaged, and the work has not been done.</exception>
    public T Read<T>(Func<SqliteConnection, T> work)
    {
        lock (_access) return Use(work);
    }

    /// <inheritdoc cref="Read"/>
    public T Change<T>(Func<SqliteConnection, T> work)
    {
        lock (_access)
        {
            (T result, bool isWritten) = Use(file => (work(file), Ask(file, "SELECT total_changes()") is not 0L));
            _known = Look();
            if (isWritten) KeepCopy(); // a file that can only be read must not take the place of its good copy
            return result;
        }
    }

    /// <summary>The text names the values $0, $1 and so on.</summary>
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
            if (_known != Look()) Check();
            // Made here, so that it is closed also when its file cannot be opened: Windows moves no file that is in use.
            using var file = new SqliteConnection($"{_connection}");
            Open(file);
            return work(file);
        }
        catch (Exception error) when (IsDamage(error))
        {
            throw new DamagedFileException(error.Message, hasCopy: Replace(error.Message));
        }
    }

    // A rollback journal and not a write-ahead log, since that would be a second file with part of her saves in it.
    // EXTRA also waits until the end of the journal has reached the disk: with less, the power could take back a save that
    // she was told of. Only with fullfsync does a Mac empty the cache of the disk itself.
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
        if (HasLostBit()) throw new JsonException("One of its bits has changed by itself.");
        using (var file = new SqliteConnection($"{_connection}"))
        {
            Open(file);
            if (Ask(file, "PRAGMA page_count") is 0L) Begin(file);
            else if (Ask(file, "PRAGMA quick_check(1)") is not "ok" and var fault) throw new JsonException($"{fault}");
            else Mend(file);
        }
        _known = Look();
        if (!File.Exists(_copy)) KeepCopy();
    }

    /// <summary>
    /// Whether the disk has changed a single byte: no write does, since each also counts itself. To SQLite the file may be sound
    /// all the same, while a save is hidden behind a misspelt name. The sum tells whether it was here or in the copy.
    /// </summary>
    private bool HasLostBit()
    {
        if (File.Exists(_journal) || !File.Exists(_copy) || !File.Exists(_sum)) return false;

        try
        {
            byte[] file = File.ReadAllBytes(path), copy = File.ReadAllBytes(_copy), sum = File.ReadAllBytes(_sum);
            if (file.Length != copy.Length || IsSumOf(file, sum) || !IsSumOf(copy, sum)) return false;

            int odd = file.AsSpan().CommonPrefixLength(copy);
            return file.AsSpan(odd + 1).SequenceEqual(copy.AsSpan(odd + 1));
        }
        catch (IOException)
        {
            return false; // it is gone, or another program holds it: SQLite knows what to do then
        }
    }

    private static bool IsSumOf(byte[] bytes, byte[] sum) => SHA256.HashData(bytes).AsSpan().SequenceEqual(sum);

    private (long Length, DateTime Written) Look() =>
        new FileInfo(path) is { Exists: true } file ? (file.Length, file.LastWriteTimeUtc) : default;

    private void Begin(SqliteConnection file)
    {
        if (File.Exists(_copy)) throw new JsonException("It is empty, but its copy is not.");
        Ask(file, """
            CREATE TABLE documents (id INTEGER PRIMARY KEY, database TEXT NOT NULL, collection TEXT NOT NULL, document TEXT NOT NULL)
            """);
    }

    /// <summary>Documents that only need a little help cost nothing but a copy of the file as it was.</summary>
    private void Mend(SqliteConnection file)
    {
        var mended = new List<(long Id, string Json)>();
        using (SqliteCommand select = Command(file, "SELECT id, document FROM documents"))
        using (SqliteDataReader rows = select.ExecuteReader())
        {
            while (rows.Read())
            {
                long id = rows.GetInt64(0);
                string json = rows.GetString(1);
                if (DocumentText.Mend(json) is var better && better != json) mended.Add((id, better));
            }
        }
        if (mended.Count == 0) return;

        string original = FreePath();
        File.Copy(path, original);
        log.Warning($"Documents in {path} had to be mended. What it held is kept as {original}.");
        foreach ((long id, string json) in mended)
        {
            using SqliteCommand update = Command(file, "UPDATE documents SET document = $0 WHERE id = $1", json, id);
            update.ExecuteNonQuery();
        }
    }

    private static object? Ask(SqliteConnection file, string sql)
    {
        using SqliteCommand command = Command(file, sql);
        return command.ExecuteScalar();
    }

    /// <summary>Not when the disk is full, the folder locked or the file in use: that passes.</summary>
    private bool IsDamage(Exception error) => error switch
    {
        JsonException => true,
        SqliteException { SqliteErrorCode: raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB or raw.SQLITE_ERROR } => true,
        SqliteException { SqliteExtendedErrorCode: raw.SQLITE_IOERR_SHORT_READ or raw.SQLITE_IOERR_READ } => true,
        // Its own first bytes can forbid it, not only the system.
        SqliteException { SqliteErrorCode: raw.SQLITE_READONLY } => !new FileInfo(path).IsReadOnly,
        // What it says about its own columns no longer fits what they hold.
        InvalidOperationException or InvalidCastException => true,
        _ => false,
    };

    /// <summary>Puts it aside. False when there was no sound copy to take its place.</summary>
    private bool Replace(string reason)
    {
        string other = FreePath();
        if (File.Exists(_journal)) File.Move(_journal, other + "-journal"); // whoever repairs the file needs both
        File.Move(path, other);
        bool hasCopy = File.Exists(_copy);
        if (hasCopy) File.Move(_copy, path); // and not copied: should it be damaged as well, it must not come back for ever
        log.Warning($"{path} is damaged and kept as {other}. {(hasCopy ? "Its last copy" : "A new file")} takes its place. {reason}");
        return Look().Length > 0 && IsSound(); // to SQLite an empty one is sound, too
    }

    /// <summary>Whether the copy that has taken its place can be read. If not, it is put aside as well.</summary>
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

    private void KeepCopy()
    {
        try
        {
            byte[] file = File.ReadAllBytes(path);
            WholeFile.Write(_copy, file);
            WholeFile.Write(_sum, SHA256.HashData(file));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"There is no copy of {path}: {error.Message}"); // what she has saved is saved
        }
    }
}
